/*
 * Runs a level as a series of questions about whether the board has come to rest. They enter
 * through OnCallCheckGameProgress, which lets pieces fall first and otherwise passes on to
 * CheckGameEnd. There the level waits for quiet, resolves a match that still stands, gives the
 * board back to the player, or takes the passed or the failed road. HasInstanceCompleted keeps the
 * last two shut until Complete sets it. The calls come in the order Init, Prepare, Start; before
 * GameStart and after GameExit, progress questions are ignored.
 */
#include "match/MatchOperationController.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/TutorialSource.h"
#include "core/ui/LevelTutorial.h"
#include "engine/base/Clock.h"
#include "match/MatchInput.h"
#include "match/MatchProxy.h"
#include "match/board/Enchantment.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/board/MatchDropController.h"
#include "match/board/PassRoad.h"
#include "match/board/SelectedComponent.h"
#include "match/effects/MatchObjectPoolManager.h"
#include "match/specials/MatchBombController.h"
#include "match/specials/boosters/MatchPropController.h"
#include "match/specials/hints/MatchHintController.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/UserDataManager.h"

// The flow of a level. The player's moves are in MatchOperationControllerMoves.cpp.
namespace Game {
namespace {

/// The items chosen for the level that begins next.
struct BroughtAlong {
    std::vector<int> itemIds;
};

/// Guided moves come at every try, a mere remark once in a save.
bool IsTutorialDue(int id) {
    if (GestureType{GuideCfgManager::Instance().GetConfigByID(id)->type} != GestureType::None) return true;
    if (BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(id)) return false;
    // Marked and saved before the remark is shown, so leaving the level early does not bring it
    // back at the next try.
    BeginnerTutorialDataInfo::AddIdToHadOpenList(id);
    UserDataManager::Instance().SerializeBeginnerTutorialData();
    return true;
}

/// False when the level has no tutorial, and when none has come of asking.
bool OpenTutorial(int levelFileNumber) {
    const auto id = TutorialOfLevel(BeginnerTutorialType::MatchInstanceTutorialType, levelFileNumber);
    if (!id || !IsTutorialDue(*id)) return false;
    Raise(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, *id);
    // The event gives no answer, so the overlay is looked for right after it. This relies on the
    // overlay being built within the Raise call.
    return TutorialOverlay::Find() != nullptr;
}

/// Has the first match that stands resolved, if one does.
bool StartCascade() {
    for (const Piece& piece : MatchContext::Instance().Pieces()) {
        if (!MatchCombineController::CheckExistCombineElements(piece)) continue;
        MatchCombineController::Instance().GetMovedElementsCombine(piece);
        // One match per call. The list of pieces is not walked any further once a match has begun
        // to change the board; others that stand are found at the next quiet check.
        return true;
    }
    return false;
}

/// What keeps both a booster and the end of the level waiting.
bool ArePiecesUnderWay() {
    const MatchDestroyController& destruction = MatchDestroyController::Instance();
    return MatchDropController::Instance().IsChessboardDropping ||
           MatchCombineController::Instance().CombineWaitingTaskNum > 0 || destruction.GetCollectionCount() > 0 ||
           destruction.GetDestroyingCount() > 0;
}

}  // namespace

MatchOperationController::MatchOperationController() = default;
MatchOperationController::~MatchOperationController() = default;

void MatchOperationController::PreInitGameController(const std::vector<int>& selectedBombPropIDs, bool isGuideUsed) {
    PerRun<BroughtAlong>().itemIds = selectedBombPropIDs;
    if (isGuideUsed) return;
    // Each entry costs one item, so an id that is listed twice costs two.
    for (const int itemId : selectedBombPropIDs) {
        Raise(GameEventType::User_ReducePackageItem, itemId, 1);
    }
}

void MatchOperationController::InitGameController(const Ref<SceneObject>& matchNode, const Ref<Camera>& effectCamera) {
    // Taking the items out of the store keeps them from turning up again in a later level that was
    // begun without a new choice.
    _selectedBombPropIDs = std::exchange(PerRun<BroughtAlong>().itemIds, {});
    if (!matchNode || !effectCamera) return Console::Error("The match scene lacks its board or its effect camera");
    TopCamera = effectCamera;
    if (const auto pool = matchNode->Child("ObjectPool")) MatchObjectPoolManager::Instance().InitMatchObjectPool(pool);
    subscriptions_.Add(GameEventType::BeginnerTutorial_AllTutorialHaveFinished,
                       Bind(this, &MatchOperationController::OnTutorialFinished));
    subscriptions_.Add(GameEventType::Match_HideAllNodeExceptBackground,
                       Bind(&MatchContext::Instance(), &MatchContext::HideAllNodeExceptBackground));
}

void MatchOperationController::GamePrepare() {
    // Without a board nothing is set up here, and GameStart stops at the same test, so IsGameStart
    // stays false and moves and progress questions are ignored.
    if (!MatchContext::Instance().MatchRootNode) return;
    _elementSwapTime = Tuning(SysStuffIdDefine::MATCH_BASE).config7;
    _elementSwapBackTime = Tuning(SysStuffIdDefine::MATCH_BASE4).config10;
    _selectedShow = MakeOwn<SelectedComponent>();
    MatchHintController::Instance().InitController();
    MatchDestroyController::Instance().InitMatchController();
}

void MatchOperationController::GameStart() {
    const MatchContext& board = MatchContext::Instance();
    if (IsGameStart || !board.MatchRootNode) return;
    // Asked before IsGameStart is set, so a progress question raised while the tutorial opens does
    // nothing yet.
    IsOpenBeginnerTutorial = OpenTutorial(board.Level()->LevelFileNumber());
    IsGameStart = true;
    _matchRecordTime = Clock::DeviceTime();
    // With a tutorial open the specials stay in _selectedBombPropIDs, and PlayOn places them after
    // the last tutorial has finished.
    if (!IsOpenBeginnerTutorial) PlacePreLevelSpecials();
    OnCallCheckGameProgress();
    AudioManager::Instance().Play(AudioRes::MatchBGM, /*loop=*/true);
}

void MatchOperationController::OnTutorialFinished() {
    _isAllTutorialFinished = true;
    OnCallCheckGameProgress();
}

void MatchOperationController::PlacePreLevelSpecials() {
    // The list is emptied as it is handed over, so a second call places nothing twice.
    if (!_selectedBombPropIDs.empty())
        LevelScope::Start(ChangeElementWithBombProp(std::exchange(_selectedBombPropIDs, {})));
}

// Neither this test nor CheckTriggerGameEndEnable includes the other. This one minds stars in
// flight and swaps; that one minds waiting explosions, cranes, butterflies and coins.
bool MatchOperationController::IsChessboardIdle() const {
    return !ArePiecesUnderWay() && !PassRoad::Instance().HasStarsInFlight() &&
           !MatchContext::Instance().CheckIfElementsSwapping();
}

bool MatchOperationController::CheckTriggerGameEndEnable() const {
    const MatchBombController& bombs = MatchBombController::Instance();
    return !ArePiecesUnderWay() && bombs.BombExplodesWaitingTaskNum == 0 && bombs.CraneFlyingNum == 0 &&
           bombs.ButterflyFlyingNum == 0 && MatchPropController::Instance().FlyingCoinNum == 0;
}

bool MatchOperationController::IsBoardQuiet() const {
    return CheckTriggerGameEndEnable() && !MatchDropController::Instance().IsAnythingHeldBack() &&
           MatchContext::Instance().AreAllElementsIdle();
}

void MatchOperationController::OnCallCheckGameProgress() {
    if (!IsUnderWay()) return;
    MatchDropController& drop = MatchDropController::Instance();
    // Falling comes before judging. While a drop runs, or when CheckElementDropDown returns true,
    // the end is not looked at, and the question has to be asked again once the drop is over.
    if (!drop.IsChessboardDropping && !drop.CheckElementDropDown()) CheckGameEnd();
}

void MatchOperationController::CheckGameEnd() {
    if (!IsUnderWay()) return;
    if (!IsBoardQuiet()) {
        // One watch at a time: several early questions lead to a single later one.
        if (!quietWatch_.IsRunning()) quietWatch_ = LevelScope::Start(AwaitQuietBoard());
        return;
    }
    quietWatch_.Stop();
    // Standing matches come before the verdict, so a cascade after the last move still counts
    // towards the targets.
    if (StartCascade()) return;
    // Not every match or blast has turned the snails for its move. They are busy now, so this is asked again.
    if (MatchContext::Instance().ChangeSnailState()) return CheckGameEnd();
    if (!HasInstanceCompleted) return PlayOn();

    // HasInstanceCompleted says that play has stopped, not how it went. If the last move is used
    // and its cascade then meets the final target, the level is passed although GamePause was what
    // ended it.
    HasPassedInstance = MatchContext::Instance().Level()->IsPassCurrentInstance();
    if (HasPassedInstance) {
        // Taken again at each quiet board for as long as the level counts as passed, whereas the
        // failed road runs once until GameResume clears its flag.
        PassRoad::Instance().PassInstanceHandler();
    } else if (!std::exchange(_isTriggeredCompleteHandler, true)) {
        DontPassInstanceHandler();
    }
}

// A question that comes too early is kept, not dropped: no level hangs because the last thing to end did not ask.
Task MatchOperationController::AwaitQuietBoard() {
    while (!IsBoardQuiet()) co_await NextFrame();
    // The handle is let go first. The next call may reach CheckGameEnd, which would otherwise stop
    // the very task that is calling it, or find it running and start no new watch.
    quietWatch_ = {};
    OnCallCheckGameProgress();
}

void MatchOperationController::PlayOn() {
    MatchCombineController::Instance().ResetCombineController();
    // The order of the two conditions matters: IsOpenBeginnerTutorial is cleared only when all
    // tutorials have finished, and the specials are placed on that one occasion.
    if (_isAllTutorialFinished && std::exchange(IsOpenBeginnerTutorial, false)) PlacePreLevelSpecials();
    MatchHintController::Instance().StartCheckPotentialMatches();
}

void MatchOperationController::GamePause() {
    Complete();
}

void MatchOperationController::GameOver() {
    Complete();
    UserDataManager::Instance().SerializeMatchUserData();
    EndPlayPeriod();
}

void MatchOperationController::Complete() {
    HasInstanceCompleted = true;
    // The controller holds this lock in its own name, and GameResume lets go of it.
    SetLockPlayerInputState(this, true);
    // Not at once: the caller may be in the middle of a move or a hit.
    LevelScope::After(0, Bind(this, &MatchOperationController::OnCallCheckGameProgress));
}

void MatchOperationController::DontPassInstanceHandler() {
    // The clock stands still while moves are on offer; GameResume begins a new period.
    EndPlayPeriod();
    EventCenter& events = EventCenter::Instance();
    events.TriggerEvent(GameEventType::Match_BuildMatchBuyStepsMediator);
    events.TriggerEvent(GameEventType::Match_CloseMatchExitMediator);
    events.TriggerEvent(GameEventType::Match_PlayYurbelImmortalAnim, ImmortalAnimState::StepOver);
    StopChessboardHinting();
}

void MatchOperationController::GameResume() {
    _matchRecordTime = Clock::DeviceTime();
    SetLockPlayerInputState(this, false);
    // All three have to be cleared before play goes on. With HasInstanceCompleted left on, the
    // next quiet board would be judged as the end, and with _isTriggeredCompleteHandler left on,
    // running out of moves a second time would get no answer.
    HasPassedInstance = HasInstanceCompleted = _isTriggeredCompleteHandler = false;
    PlayOn();
}

void MatchOperationController::PlayPassInstanceAnimation() {
    if (!HasPassedInstance || PassInstanceAnimationState != PassAnimationState::DontPlayAnimation) return;
    PassInstanceAnimationState = PassAnimationState::PlayingAnimation;
    // The board may be at rest with nothing left to ask, so the question is put here, with the new
    // state already set.
    CheckGameEnd();
}

void MatchOperationController::KillPassInstanceAnimation() {
    PassRoad::Instance().Skip();
}

void MatchOperationController::GameExit(bool bMidway) {
    EndPlayPeriod();
    // Set before the events, so moves and progress questions are ignored from here on.
    IsExitingMatchInstance = true;
    Raise(GameEventType::Match_ExitCurrentInstance, bMidway);
    Raise(GameEventType::Match_BuildMatchLoadingMediator, LoadingPanelType::FromMatchToMain);
    // Has to come before the save below, or the level would still be stored as entered.
    PlayerMatchInfo::SetInstanceEnteredState(false);
    UserDataManager::Instance().SerializeMatchUserData();
}

void MatchOperationController::DestroyGameController() {
    IsGameStart = false;
    StopChessboardHinting();
    subscriptions_.RemoveAll();
    _selectedShow.Reset();
    // Comes last: this controller is itself PerLevel, so none of its members are touched once the
    // scope has ended.
    LevelScope::End();
}

void MatchOperationController::EndPlayPeriod() {
    // Taking the start away makes a second call add nothing, so GameOver followed by GameExit
    // counts one period. Each period is cut to whole seconds by itself: 12.9 and 7.8 give 12 + 7 =
    // 19.
    if (const auto start = std::exchange(_matchRecordTime, {}))
        MatchCostTime += static_cast<int>(Clock::DeviceTime() - *start);
}

void MatchOperationController::SetLockPlayerInputState(const Ref<Object>& owner, bool bLock) {
    auto entry = std::ranges::find_if(lockOwners_, [&](const auto& it) { return it.first == owner; });
    // The entry stays after unlocking, so an owner has one token however often it locks. The
    // iterator is taken anew from insert, because growing the vector may make the old one invalid.
    if (entry == lockOwners_.end()) entry = lockOwners_.insert(entry, {owner, {}});
    inputLock_.Set(entry->second, owner, bLock);
}

void MatchOperationController::StopChessboardHinting() const {
    MatchHintController::Instance().StopCheckPotentialMatches();
}

void MatchOperationController::CombineElementBomb(const Piece& piece, ElementType extraEffectType,
                                                  bool bPlayerOperated) const {
    MatchBombController::Instance().Bomb(piece, extraEffectType, bPlayerOperated);
}

int MatchOperationController::GetInstanceBombAmount() const {
    return static_cast<int>(std::ranges::count_if(MatchContext::Instance().Pieces(), [](const Piece& piece) {
        return piece->IsCombineElement && !piece->IsCovered && !piece->IsPreBombing;
    }));
}

std::vector<ElementType> MatchOperationController::GetNormalColorListInCurrentBoard() const {
    std::vector<ElementType> colours;
    for (const Piece& piece : MatchContext::Instance().Pieces()) {
        // A colour found only on pieces that are leaving, locked or falling is left out, so the
        // result can be empty. Pieces of colours A, B (falling), A and C give A, C.
        if (!piece->IsNormalElement || piece->IsLeaving() || piece->IsLockedByColorBomb || piece->IsDropping) continue;
        if (std::ranges::find(colours, piece->ElementType) == colours.end()) colours.push_back(piece->ElementType);
    }
    return colours;
}

void MatchOperationController::SetLayersToTopExceptBackground(bool bSet) const {
    MatchContext::Instance().SetLayersToTopExceptBackground(bSet);
}

}  // namespace Game

#include "match/MatchInput.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/TutorialSource.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/Box.h"
#include "engine/tween/PathTweens.h"
#include "engine/ui/Root.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/specials/boosters/MatchPropController.h"
#include "match/specials/hints/MatchHintController.h"

namespace Game {
namespace {

constexpr float HalfCell = 0.45f;
/// How far the finger of a tap may drift: a third of a cell.
constexpr float TapDrift = MatchUtils::HeightOfGrid / 3;
/// How many seconds a swipe waits for its pieces. A landing takes about as long.
constexpr double SwipeMemory = 0.6;

/// The tutorial, if it is showing a step that waits for this gesture.
TutorialOverlay* TutorialWaitingFor(GestureType gesture) {
    TutorialOverlay* tutorial = TutorialOverlay::Find();
    return tutorial && tutorial->IsShowingTutorial() && tutorial->CurrentGestureType() == gesture ? tutorial : nullptr;
}

/// Whether a press reaches the board. The one that ends a remark does, so the move that it speaks of can be made at
/// once.
bool CheckBeginnerTutorialPress() {
    const TutorialOverlay* remark = TutorialWaitingFor(GestureType::None);
    if (!remark) return true;
    if (!remark->EndsAtAnyPress()) return false;
    Raise(GameEventType::BeginnerTutorial_PlayNextBeginnerTutorial);
    return true;
}

void CheckBeginnerTutorialClick(Cell cell) {
    if (auto* tutorial = TutorialWaitingFor(GestureType::SingleClick)) {
        tutorial->CheckClickHighlightLoader(cell.row, cell.col);
    }
}

// While a tutorial is open, these two moves are possible only where it asks for them.

bool CheckBeginnerTutorialSlide(Cell from, Cell to) {
    if (!TutorialOverlay::Find()) return true;
    auto* tutorial = TutorialWaitingFor(GestureType::FingerSlide);
    return tutorial && tutorial->CheckSlideHighlightLoader(from.row, from.col, to.row, to.col);
}

bool CheckBeginnerTutorialDouble(Cell cell) {
    if (!TutorialOverlay::Find()) return true;
    auto* tutorial = TutorialWaitingFor(GestureType::DoubleClick);
    return tutorial && tutorial->CheckClickHighlightLoader(cell.row, cell.col);
}

bool IsReal(const Piece& piece) {
    return piece && piece->ElementType != ElementType::Empty;
}

/// A piece on the rim bounces towards a finger that has left the board.
void MoveSelectedElementToBorderSpring(const Piece& piece, Vec3 pointer) {
    const auto [row, col] = piece->GetCell();
    if (row != 0 && row != MAX_ROW - 1 && col != 0 && col != MAX_COL - 1) return;
    const Vec3 way = pointer - piece->Position();
    if (way.y >= HalfCell || way.y < -HalfCell) {
        piece->OnElementBorderSpring(way.y > 0 ? -1 : 1, /*bUpDown=*/true);
    } else if (way.x >= HalfCell || way.x < -HalfCell) {
        piece->OnElementBorderSpring(way.x > 0 ? 1 : -1, /*bUpDown=*/false);
    }
}

}  // namespace

void MatchInput::OnCreated() {
    SceneSingleton::OnCreated();
    _orginalPosition = Owner().Position();
    if (const auto camera = Owner().Find<Camera>()) authoredHalfHeight_ = camera->HalfHeight();
    Screen::OnResize().Add(Bind(this, &MatchInput::OnScreenResize));
    OnScreenResize();
}

void MatchInput::OnFrame() {
    if (Input::PointerWentDown()) {
        _currentHitElement = nullptr;
        swipe_.reset();
        _clickMousePosition = Input::PointerPosition();
    }
    FollowFinger();
    MakeSwipe();
}

void MatchInput::FollowFinger() {
    if (IsLockMatchCamera || Input::Touches().size() != 1) return;
    if (Input::PointerWentDown() && !CheckBeginnerTutorialPress()) return;
    if (UI::IsPointerOverUI(Input::Touches().front().finger)) return;
    if (MatchOperationController::Instance().IsLockPlayerInput()) return;

    if (Input::PointerWentDown()) Press();
    Drag();  // also in the last frame: a flick may reach the neighbour only there
    if (Input::PointerWentUp()) Release();
}

Vec3 MatchInput::InWorld(Vec2 onScreen) const {
    return Owner().Find<Camera>()->ScreenToWorld(onScreen);
}

Ref<Square> MatchInput::SquareAt(Vec2 onScreen) const {
    const Ref<SceneObject> hit = Picking::FlatAt(InWorld(onScreen).XY());
    return hit && (hit->Tag() == "Element" || hit->Tag() == "Grid") ? hit->Find<Square>() : nullptr;
}

Ref<Square> MatchInput::SquareUnderPointer() const {
    return SquareAt(Input::PointerPosition());
}

void MatchInput::Press() {
    const Piece piece = SquareUnderPointer().As<ElementComponent>();
    // From the selected piece, a press beside it leads into an empty cell as well.
    _currentHitElement = IsReal(piece) ? piece : MatchOperationController::Instance().SelectedElement;
    _clickTime = Clock::DeviceTime();
    isTap_ = IsReal(piece);
}

void MatchInput::Drag() {
    const Vec3 way = InWorld(Input::PointerPosition()) - InWorld(_clickMousePosition);
    if (way.XY().Length() > TapDrift) isTap_ = false;
    Ref<Square> target = SquareUnderPointer();
    const bool hasComeIn = std::exchange(below_, target) != target || Input::PointerWentDown();
    if (target && !target.As<ElementComponent>()) {
        if (const Piece onTheMove = MatchContext::Instance().ElementContext(target->GetCell())) {
            target = onTheMove;
        } else if (hasComeIn) {
            AudioManager::Instance().Play(AudioRes::MatchClick);
        }
    }
    if (!_currentHitElement || isTap_) return;
    if (!target)
        return MoveSelectedElementToBorderSpring(std::exchange(_currentHitElement, nullptr),
                                                 InWorld(Input::PointerPosition()));
    Wish(_currentHitElement, target);
}

void MatchInput::Release() {
    const Piece piece = std::exchange(_currentHitElement, nullptr);
    const Vec2 place = isTap_ ? _clickMousePosition : Input::PointerPosition();  // a tap may drift over the edge
    if (!MatchUtils::CanBeSelected(piece) || SquareAt(place) != piece) return;
    if (!isTap_) return swipe_.reset();  // it has come back
    const float _clickJudgeThreshold = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE5).config10;
    if (Clock::DeviceTime() - _clickTime > _clickJudgeThreshold) return;
    CheckBeginnerTutorialClick(piece->GetCell());
    if (piece) Tap(piece);
}

void MatchInput::Wish(const Piece& piece, const Ref<Square>& target) {
    if (!MatchUtils::AreNeighbours(piece->GetCell(), target->GetCell())) return;
    swipe_ = {piece, target, piece->GetCell(), target->GetCell(), Clock::DeviceTime()};
}

bool MatchInput::CanStillBeMade(const Swipe& swipe) const {
    const auto& [piece, target, from, to, time] = swipe;
    if (!piece || !target || piece->GetCell() != from || target->GetCell() != to) return false;
    if (!target.As<ElementComponent>() && MatchContext::Instance().ElementContext(to)) return false;
    if (Clock::DeviceTime() - time > SwipeMemory) return false;
    if (IsLockMatchCamera || MatchOperationController::Instance().IsLockPlayerInput()) return false;
    const Vec2 onScreen = Owner().Find<Camera>()->WorldToScreen(piece->Position());
    return !UI::Root::Instance().ObjectAt(UI::ScreenToGlobal(onScreen));  // no popup has opened over it
}

void MatchInput::MakeSwipe() {
    if (swipe_ && !CanStillBeMade(*swipe_)) swipe_.reset();
    if (!swipe_) return;
    const Piece piece = swipe_->piece, entered = swipe_->target.As<ElementComponent>();
    if (!MatchUtils::IsIdle(piece) || !MatchUtils::IsIdle(entered)) return;

    const Swipe swipe = *std::exchange(swipe_, {});
    _currentHitElement = nullptr;
    MatchOperationController& flow = MatchOperationController::Instance();
    if (entered && !IsReal(entered)) return flow.OnElementRebound(piece, swipe.to);
    if (CheckBeginnerTutorialSlide(swipe.from, swipe.to)) flow.SwapOperation(piece, swipe.target);
}

void MatchInput::Tap(const Piece& piece) {
    MatchOperationController& flow = MatchOperationController::Instance();
    const Piece selected = flow.SelectedElement;
    if (selected == piece) {
        if (piece->IsNormalElement) return flow.SingleClickOperation(piece);
        if (!piece->IsCombineElement || !piece->CanSwap || !CheckBeginnerTutorialDouble(piece->GetCell())) return;
        flow.DoubleClickOperation(piece);
    } else if (selected && MatchUtils::AreNeighbours(piece->GetCell(), selected->GetCell()) &&
               !TutorialOverlay::Find()) {
        Wish(piece, selected);
    } else if (selected || !flow.IsLockPlayerInput()) {  // a tutorial may have locked it over this very tap
        flow.SingleClickOperation(piece);
    }
}

void MatchInput::ClickElementInHelpfulPropMediator(int usedPropID) {
    if (IsLockMatchCamera) return;
    const Piece piece = SquareAt(_clickMousePosition).As<ElementComponent>();
    if (!IsReal(piece)) {
        Raise(GameEventType::Match_CloseMatchPropMediator);
        return MatchHintController::Instance().StartCheckPotentialMatches();
    }
    if (MatchUtils::IsFree(piece)) CheckBeginnerTutorialClick(piece->GetCell());
    MatchPropController::Instance().UseHelpfulPropOnChessboard(usedPropID, piece);
}

void MatchInput::SetEffectCamera(Ref<Camera> camera) {
    _matchTopCamera = std::move(camera);
    OnScreenResize();
    ResetCameraPosition();
}

void MatchInput::OnScreenResize() {
    const Vec2 size = Screen::Size();
    const float halfHeight = std::max(authoredHalfHeight_, GRID_WIDTH / 2 * size.y / size.x);
    for (const auto& camera : {Owner().Find<Camera>(), _matchTopCamera}) {
        if (camera) camera->SetHalfHeight(halfHeight);
    }
}

void MatchInput::AddCameraOffsetToTop() {
    _orginalPosition.y += HalfCell;
    ResetCameraPosition();
}

void MatchInput::ResetCameraPosition() {
    _shakeStrengthType = ShakeStrengthType::None;
    Owner().SetPosition(_orginalPosition);
    if (_matchTopCamera) _matchTopCamera->Owner().SetPosition(_orginalPosition);
}

void MatchInput::ShakeCamera(ShakeStrengthType strengthType) {
    if (strengthType >= _shakeStrengthType) {  // a weaker one goes on top of what runs
        KillTweens(PlacementOf(&Owner()));
        ResetCameraPosition();
    }
    const StuffConfig& row = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE3);
    const float strengths[] = {0, row.config6, row.config7, row.config8};
    _shakeStrengthType = strengthType;
    const Shake shake{.strength = strengths[static_cast<int>(strengthType)], .vibrato = 100, .randomness = 90};
    LevelScope::Keep(TweenShake(&Owner(), shake, 0.6)).OnComplete(Bind(this, &MatchInput::ResetCameraPosition));
}

}  // namespace Game

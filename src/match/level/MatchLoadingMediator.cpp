/*
 * Runs the gate as a chain of phases: closing, shut, opening, open. Each slide or transition
 * starts the next step from its completion callback, so control runs from InitComplete through the
 * outer and inner leaves to Shut, where the scene switch is asked for. From there two events drive
 * it: one tells that the new scene is loaded and settles the panels, the other opens the doors.
 * phase_ changes in SetPhase alone, and the loading type kept by SetData decides the branches on
 * the way. Meanwhile a task brings in the textures of the scene to come.
 */
#include "match/level/MatchLoadingMediator.h"

#include <algorithm>
#include <limits>

#include "core/audio/AudioManager.h"
#include "core/events/RaiseGuarded.h"
#include "core/resources/ResourceManager.h"
#include "core/scenes/SceneController.h"
#include "economy/AfterPrize.h"
#include "engine/anim/Skeleton.h"
#include "engine/app/Dissolve.h"
#include "engine/assets/Atlas.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Guard.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "userdata/PlayerMatchInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

// Negative, so that the leading edge of an open left leaf rests 30 units outside the screen; the
// right leaves mirror it at viewWidth + 30.
constexpr float LEFT_MARGIN = -30;
constexpr const char* ANIMATION_IDLE_NAME = "idle";
constexpr const char* PendantPath = "Assets/Res/UI/MatchLoading/Knocker.skel";
constexpr const char* LeftPendant = "m_leftPendantSkeletonLoader";
constexpr const char* RightPendant = "m_rightPendantSkeletonLoader";
/// The bundles of what every level shows: its meadow, pieces and panels, and Puff.
constexpr const char* LevelPictures[] = {"scenes_meadow", "res_atlas_match", "match_res", "res_characters"};
constexpr float LeafHeightByWidth = 2.103158f;
/// From the leading edge of an inner leaf, on a screen of the design width.
constexpr float PendantInset = 82;
constexpr double SlideSeconds = 0.5;
constexpr int AboveAll = std::numeric_limits<int>::max();

// All slides take the same time, so callers move a pair of leaves at once and hang the next step
// on one of the two.
Tween Slide(const Ref<UI::Widget>& leaf, float x) {
    return UI::TweenX(leaf, x, SlideSeconds).WithEase(Ease::SineOut);
}

/// Merely hidden, a window would count as open for good. The game's own are closed; those above them, such as an ad's,
/// wait behind the doors for their end.
void SettleHiddenWindows() {
    for (const auto& view : UI::Root::Instance().Children()) {
        const Ref<UI::Window> window = view.As<UI::Window>();
        if (!window) continue;
        // Only windows strictly above the default order are shown again; a modal one at or below
        // it is closed instead.
        if (window->SortingOrder() > UI::Window::DefaultSortingOrder) {
            window->SetVisible(true);
        } else if (window->IsModal()) {
            Guard([&] { window->HideImmediately(); });
        }
    }
}

}  // namespace

void MatchLoadingMediator::SetData(LoadingPanelType loadPanelType) {
    // Later steps branch on the loading type, so it must not change between the start of closing
    // and the opening.
    if (phase_ == Phase::Closing || phase_ == Phase::Shut) return;
    _loadingPanelType = loadPanelType;
    SetDataComplete();
}

void MatchLoadingMediator::AddEventListener() {
    subscriptions_.Add(GameEventType::SwitchScene_LoadSceneAndDataCompleted,
                       Bind(this, &MatchLoadingMediator::OnLoadingNewSceneFinished));
    subscriptions_.Add(GameEventType::MatchLoading_ShowDoorOpenAnimation,
                       Bind(this, &MatchLoadingMediator::OnShowDoorOpenAnimation));
}

void MatchLoadingMediator::GetUIElement() {
    _doorLeft1 = Child("door_left1");
    _doorLeft2 = Child("door_left2");
    _doorRight1 = Child("door_right1");
    _doorRight2 = Child("door_right2");
    _frameTrans = PanelView->GetTransition("frameAnima");
    // One load serves both pendants, and the single release in OnDestoryView balances it.
    pendant_ = ResourceManager::Instance().LoadResource<Skeleton>(PendantPath);
    for (const char* name : {LeftPendant, RightPendant}) {
        const auto loader = Child<UI::SkeletonLoader>(name);
        loader->SetSkeleton(pendant_);
        if (loader->Player()) loader->Player()->Play(0, ANIMATION_IDLE_NAME, true);
    }
}

void MatchLoadingMediator::OnDestoryView() {
    if (pendant_) ResourceManager::Instance().ReleaseResource(pendant_);
}

void MatchLoadingMediator::InitComplete() {
    // The phase has to be set first: BringInNextScene loops only while it is Closing or Shut, and
    // the callback below needs the scope that SetPhase has just begun.
    SetPhase(Phase::Closing);
    StartTask(this, BringInNextScene());
    FitToScreen();
    // Held across the whole passage and ended in ShowDoorOpenAnimationComplete. A passage that
    // begins before the last one let go keeps the lock it has.
    if (!cameraLock_.IsHeld()) cameraLock_ = CameraController::Lock(this);
    ChangeVisible(true);
    UI::Play(_frameTrans, Bind(phaseScope_, [this] { ShowDoorCloseAnimation(); }));
}

// Besides storing the phase, this cuts off the old one: its scope ends and the leaves' tweens are
// killed. Callers must therefore start their slides after this call, or they would be killed at
// once.
void MatchLoadingMediator::SetPhase(Phase phase) {
    // Tested before phase_ is overwritten, so that both entering and leaving Shut count.
    if (phase_ == Phase::Shut || phase == Phase::Shut) Dissolve::Spare();  // the gate hides every cut
    phase_ = phase;
    Child("backing")->SetVisible(phase == Phase::Shut);
    phaseScope_.End();
    phaseScope_.Begin();
    for (const auto& leaf : {_doorLeft1, _doorLeft2, _doorRight1, _doorRight2}) KillTweens(leaf);
    PanelView->SetTouchable(phase != Phase::Open);
    // Out of sight by their places alone, the leaves would show in a window that grows during the level.
    PanelView->SetAlpha(phase == Phase::Open ? 0 : 1);
}

// Gathers the textures of the coming scene once, then hands the whole list to Upcoming::BringIn
// every frame until the doors begin to open. The garden's list is taken on the way into a level
// and used on the way home, which works because the same mediator stays registered in between.
Task MatchLoadingMediator::BringInNextScene() {
    if (_loadingPanelType == LoadingPanelType::FromMainToMatch) garden_ = Upcoming::InSight();
    Upcoming::Textures next;
    // These live in the coroutine's frame, so the bundles and pages stay referenced until the loop
    // at the end is over.
    std::vector<std::shared_ptr<Bundle>> bundles;
    std::vector<std::shared_ptr<TexturePage>> pages;  // the level finds them loaded
    if (_loadingPanelType == LoadingPanelType::FromMatchToMain) {
        next = garden_;
    } else {
        for (const char* name : LevelPictures) {
            const auto bundle = bundles.emplace_back(Bundle::Open(name));
            // A bundle that could not be opened counts as one without pages, and a page that fails
            // to load is left out of the list.
            for (const std::string& path : bundle ? bundle->Paths(TexturePage::Kind) : std::vector<std::string>()) {
                const auto page = pages.emplace_back(bundle->Load<TexturePage>(path));
                if (page) next.push_back(page->GetTexture());
            }
        }
    }
    for (; phase_ == Phase::Closing || phase_ == Phase::Shut; co_await NextFrame()) Upcoming::BringIn(next);
}

// Before every passage, as the window may have changed since the last one.
void MatchLoadingMediator::FitToScreen() {
    constexpr Vec2 design = UI::Root::DesignSize;
    viewWidth = PanelView->Width();
    const float width = viewWidth / 4;
    const bool isWide = viewWidth / PanelView->Height() >= design.x / design.y;
    // On a wide view the leaf grows with the width: 1600 units give a leaf of 400 by about 841. On
    // a narrower one the height stays that of the design width, so the leaves get slimmer but not
    // shorter.
    const float height = isWide ? width * LeafHeightByWidth : design.x / 4 * LeafHeightByWidth;
    for (const auto& outer : {_doorLeft1, _doorRight1}) outer->SetSize({width, height});
    // The extra 10 hides the joint between the leaves. At a width of 1600 the closed outer left
    // leaf covers 0 to 400 and the inner one 391 to 801.
    for (const auto& inner : {_doorLeft2, _doorRight2}) inner->SetSize({width + 10, height});
    for (const auto& left : {_doorLeft1, _doorLeft2}) left->SetX(LEFT_MARGIN);
    for (const auto& right : {_doorRight1, _doorRight2}) right->SetX(viewWidth - LEFT_MARGIN);

    // The inset scales with the view's width. It is measured from the inner leaves, so their
    // places must be set before this.
    const float inset = PendantInset * viewWidth / design.x;
    Child(LeftPendant)->SetX(_doorLeft2->X() - inset);
    Child(RightPendant)->SetX(_doorRight2->X() + inset);
}

// The outer leaves go first, each to a quarter of the width from its side. The sorting order is
// raised before they move, to keep the gate above other windows.
void MatchLoadingMediator::ShowDoorCloseAnimation() {
    PanelView->SetSortingOrder(AboveAll);
    Slide(_doorRight1, viewWidth * 3 / 4);
    Slide(_doorLeft1, viewWidth / 4).OnComplete(Bind(this, &MatchLoadingMediator::CloseInnerDoors));
}

void MatchLoadingMediator::CloseInnerDoors() {
    AudioManager::Instance().Play(AudioRes::Match_Loading_DoorClose);
    // The inner leaves jump from the margin to the outer ones, so that they seem to come out of
    // them.
    _doorLeft2->SetX(_doorLeft1->X());
    _doorRight2->SetX(_doorRight1->X());
    // Each goes 1 unit past the middle, which leaves an overlap of 2 and no slit between the
    // doors.
    Slide(_doorLeft2, viewWidth / 2 + 1);
    Slide(_doorRight2, viewWidth / 2 - 1).OnComplete(Bind(this, &MatchLoadingMediator::ShowDoorCloseAnimationComplete));
}

void MatchLoadingMediator::ShowDoorCloseAnimationComplete() {
    // Must come before the switch is asked for, as OnLoadingNewSceneFinished ignores a scene that
    // arrives in any other phase.
    SetPhase(Phase::Shut);
    // Closing comes first, since a panel that closes shows those below it again.
    if (_loadingPanelType == LoadingPanelType::FromMainToMatch) ClosePanelsLeftOpen();
    if (_loadingPanelType == LoadingPanelType::FromMatchToMatch) RaiseGuarded(GameEventType::Match_CloseMatchMediator);
    HideAllOtherPanels();
    SettleHiddenWindows();
    // Asked for last, when the old panels are out of the way. With LoadingPanelType::None no
    // switch is requested, and the gate waits shut for the event that opens it.
    if (_loadingPanelType == LoadingPanelType::FromMatchToMain) {
        RaiseGuarded(GameEventType::SwitchScene_SwitchToMainScene);
    } else if (_loadingPanelType != LoadingPanelType::None) {
        RaiseGuarded(GameEventType::SwitchScene_SwitchToMatchScene);
    }
}

// The resource bar can start a level over any panel, and open the shop over the result, but the player comes home to
// the main view alone. That one is closed by its scene, and the tutorial goes on through the doors.
void MatchLoadingMediator::ClosePanelsLeftOpen() const {
    std::vector<std::string> names;
    // The names are copied first because removing a mediator can change the list of children.
    // Inserting at the front turns the order round, so the last child is closed first.
    for (const auto& view : UI::Root::Instance().Children()) names.insert(names.begin(), view->Name());
    for (const std::string& name : names) {
        if (name == NAME || name == "MainViewMediator" || name == "BeginnerTutorialMediator") continue;
        // Checked for each name just before its removal, since a child of the root need not be a
        // mediator.
        if (Facade::Instance().HasMediator(name)) Guard([&] { Facade::Instance().RemoveMediator(name); });
    }
}

// Prepares the new scene behind the shut doors but does not open them; that waits for
// MatchLoading_ShowDoorOpenAnimation. On the way home the level's panels are closed before the
// main view is built.
void MatchLoadingMediator::OnLoadingNewSceneFinished() {
    if (phase_ != Phase::Shut || _loadingPanelType == LoadingPanelType::None) return;
    const std::string& scene = SceneController::Instance()->CurrentSceneName;
    if (_loadingPanelType == LoadingPanelType::FromMatchToMain) {
        if (scene != "Main") return;
        RaiseGuarded(GameEventType::Match_CloseMatchMediator);
        RaiseGuarded(GameEventType::Match_CloseMatchResultMediator);
        RaiseGuarded(GameEventType::Match_CloseMatchBuyStepsMediator);
        RaiseGuarded(GameEventType::Match_CloseMatchExitMediator);
        ClosePanelsLeftOpen();
        RaiseGuarded(GameEventType::MainView_BuildMainViewMediator);
    } else if (scene == "Match") {
        const Ref<MatchProxy> level = MatchProxy::Find();
        std::vector<int> bombs;
        // Each kind of bomb is passed on once, in the order of first choice: 5, 5, 7 becomes 5, 7.
        // With none chosen, nothing is set up in advance.
        for (const int id : level->GetSelectedBombPropItems()) {
            if (std::ranges::count(bombs, id) == 0) bombs.push_back(id);
        }
        if (!bombs.empty()) MatchOperationController::PreInitGameController(bombs, level->IsUserPropWithGuide());
    }
}

void MatchLoadingMediator::OnShowDoorOpenAnimation() {
    // A repeated event, or one that comes before the doors have met, does nothing.
    if (phase_ != Phase::Shut) return;
    SetPhase(Phase::Opening);
    AudioManager::Instance().Play(AudioRes::Match_Loading_DoorOpen);
    // The closing in reverse: the inner leaves first go back to the outer ones, then all four
    // leave together.
    Slide(_doorRight2, viewWidth * 3 / 4);
    Slide(_doorLeft2, viewWidth / 4).OnComplete(Bind(this, &MatchLoadingMediator::OpenOuterDoors));
}

void MatchLoadingMediator::OpenOuterDoors() {
    Slide(_doorRight1, viewWidth - LEFT_MARGIN);
    Slide(_doorRight2, viewWidth - LEFT_MARGIN);
    Slide(_doorLeft1, LEFT_MARGIN);
    Slide(_doorLeft2, LEFT_MARGIN).OnComplete(Bind(this, &MatchLoadingMediator::LiftFrame));
    // Raised while the leaves are still on their way out, not after the frame has lifted.
    OnCheckFirstRewardAndEvaluated();
}

// A waiting reward is announced after any kind of passage and takes precedence over the rating
// window, which is considered only on the way home.
void MatchLoadingMediator::OnCheckFirstRewardAndEvaluated() const {
    if (PlayerMatchInfo::ClothRewardID() > 0) return RaiseGuarded(GameEventType::Match_GetFirstPassReward);
    if (_loadingPanelType == LoadingPanelType::FromMatchToMain &&
        MayAskForRating(MatchProxy::Find()->CurrentLevelId())) {
        RaiseGuarded(GameEventType::MainView_BuildEvaluateWindow);
    }
}

void MatchLoadingMediator::LiftFrame() {
    // The transition that opened the passage in InitComplete, played backwards.
    UI::Play(_frameTrans, Bind(phaseScope_, [this] { ShowDoorOpenAnimationComplete(); }), {.reversed = true});
}

void MatchLoadingMediator::ShowDoorOpenAnimationComplete() {
    // Before the events, so that their listeners find the gate open and letting touches through.
    SetPhase(Phase::Open);
    RaiseGuarded(GameEventType::Match_DoorAnimationOpenCompleted);
    cameraLock_.End();
    // Going into a level the mediator stays, and with it garden_ for the way back. At home it asks
    // to be closed, and no member is used after that event.
    if (_loadingPanelType != LoadingPanelType::FromMatchToMain) return;
    RaiseGuarded(GameEventType::Match_CloseMatchLoadingMediator);
    RaiseGuarded(GameEventType::MainView_ClearMouseClickTime);
}

}  // namespace Game

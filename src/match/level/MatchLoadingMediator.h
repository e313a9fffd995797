#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "engine/app/Upcoming.h"
#include "engine/base/Hold.h"
#include "engine/base/Task.h"

namespace Engine {
class Skeleton;
}

namespace Game {

/// The garden gate that hides every change of scene into a level and out of it: it closes, asks for the switch, and
/// opens when the new scene is shown. It stays registered, open, through the level, and goes when the player is home.
class MatchLoadingMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MatchLoadingMediator";

    MatchLoadingMediator() : FairyBase(NAME) {}

    /// Begins a passage. While the doors are closing or shut, the one under way holds.
    void SetData(LoadingPanelType loadPanelType);

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    std::string SetPackageName() const override { return "Panel_MatchLoading"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    enum class Phase { Open, Closing, Shut, Opening };

    void SetPhase(Phase phase);
    Task BringInNextScene();
    void FitToScreen();

    void ShowDoorCloseAnimation();
    void CloseInnerDoors();
    void ShowDoorCloseAnimationComplete();
    void ClosePanelsLeftOpen() const;
    void OnLoadingNewSceneFinished();

    void OnShowDoorOpenAnimation();
    void OpenOuterDoors();
    void OnCheckFirstRewardAndEvaluated() const;
    void LiftFrame();
    void ShowDoorOpenAnimationComplete();

    // 1 is the outer leaf, 2 the inner one.
    Ref<UI::Widget> _doorLeft1, _doorLeft2, _doorRight1, _doorRight2;
    Ref<UI::Transition> _frameTrans;
    std::shared_ptr<Skeleton> pendant_;
    /// What the garden showed when the doors began to close.
    Upcoming::Textures garden_;
    float viewWidth = 0;
    LoadingPanelType _loadingPanelType = LoadingPanelType::None;
    Phase phase_ = Phase::Open;
    /// Ends with each phase, and silences what that has left under way.
    Scope phaseScope_;
    Hold::Token cameraLock_;
    Subscriptions subscriptions_;
};

}  // namespace Game

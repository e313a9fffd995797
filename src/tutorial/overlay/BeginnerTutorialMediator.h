#pragma once

#include "config/SystemTables.h"
#include "core/events/Subscriptions.h"
#include "core/types/TutorialSource.h"
#include "core/ui/FairyBase.h"
#include "tutorial/overlay/StepTarget.h"

namespace Game {

class BeginnerTutorialProxy;
class FingerHint;
class TutorialDialog;

/// The overlay that shows one step: it takes every touch but those in a hole round the target, hears when the player
/// has done what the finger shows, and asks for the next step after the row's wait. It is also the bare finger with
/// which a room prompts an idle player. One lasts for a whole chain.
class BeginnerTutorialMediator final : public FairyBase, public TutorialOverlay {
public:
    static constexpr const char* NAME = "BeginnerTutorialMediator";

    BeginnerTutorialMediator();
    ~BeginnerTutorialMediator() override;

    void SetMediatorData(const GuideConfig& step);
    /// The prompt, at a point of the UI root.
    void SetMediatorData(Vec3 Pos);

    bool IsShowingTutorial() const override { return isShowingTutorial_; }
    bool DarkensScreen() const override { return CurrentTutorialType() > TutorialType::NoMask; }
    GestureType CurrentGestureType() const override { return GestureType{step_.type}; }
    bool EndsAtAnyPress() const override;
    int GetTypeParam() const override { return IsClickOnWorldObject() ? step_.groupId : 0; }
    bool IsClickOnWorldObject() const override { return CurrentGestureType() == GestureType::ClickSolidArea; }
    bool CheckClickHighlightLoader(int elementRow, int elementCol) override;
    bool CheckSlideHighlightLoader(int firstElementRow, int firstElementCol, int secondElementRow,
                                   int secondElementCol) override;

    int ConfigId() const override { return 8010010; }
    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    enum class TutorialModule { Config = 0, Parameter = 1 };
    enum class Phase {
        Aside,  ///< the target cannot be touched now: nothing shows, and touches pass
        Shown,
        Done,  ///< the wait for the next step
    };

    TutorialType CurrentTutorialType() const { return TutorialType{step_.highlightType}; }
    void ForgetStep();
    void FollowTarget();
    void ShowStep();
    void StepAside();
    StepTarget::Aim Aim();
    void ShowHighLightMask();
    void ShowPrompt();
    void Conceal();

    void OnCurrentUIWidgetClicked();
    void OnWorldObjectClicked();
    void OnAllTutorialHaveFinished() { isShowingTutorial_ = false; }
    /// False when it was complete already.
    bool Complete();
    void SetLocked(bool locked);

    Ref<BeginnerTutorialProxy> _beginnerTutorialProxy;
    TutorialModule CurrentTutorialModule = TutorialModule::Config;
    bool isShowingTutorial_ = false;
    GuideConfig step_;  ///< empty for the prompt
    StepTarget target_;
    Vec2 promptPosition_;
    Phase phase_ = Phase::Aside;
    double shownSince_ = 0;
    double missingSeconds_ = 0;
    int waitTimer_ = 0;
    Hold::Token cameraLock_;
    Own<TutorialDialog> dialog_;
    Own<FingerHint> finger_;
    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "engine/base/Math.h"
#include "engine/base/Task.h"

namespace Game {

class FunctionRow;
class MagicMeter;
class Mascot;
class MatchHelpfulPropItem;
class MatchTargetItem;
class StepCounter;

/// The screen round the board: level, steps, targets, boosters, the mascot with its meter, and the cheer for a pass.
/// The match module makes a new one for each attempt.
class MatchMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MatchMediator";

    MatchMediator();
    ~MatchMediator() override;
    /// None while it is not open.
    static Ref<MatchMediator> Find();

    /// The cheer, at whose end the level flow turns the steps that are left into specials.
    Task PlayPassCurrentInstanceAnimation();

    // Where things fly from and to, in screen pixels from the bottom left.
    /// The origin for what is no target.
    Vec3 GetCollectionWorldPosition(int collectionID) const;
    Vec3 GetCollectedCoinPosition() const;
    Vec3 GetLeftStepsPosition() const;
    Vec3 GetImmortalMagicHolderPosition() const;

    /// "HelpfulPropItem_2" is the third booster.
    Ref<UI::Widget> GetUIWidgetByName(std::string_view widgetName) const override;

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override;
    std::string SetPackageName() const override;
    std::string GetViewComponentName() const override { return NAME; }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    Ref<MatchTargetItem> AddTargetItem();
    void OnDoorAnimationOpenCompleted();
    void OnShowMediatorLeftPin(bool bShow);
    void OnUpdateHelpfulPropAmount(int helpfulPropID);
    void OnPlayComboAnimation(ComboType comboType);
    void OnShowInstanceEndingCheck();
    void OnBackKey();
    void OnClickContinueButton();
    void ShowContinueHint(bool bShow);

    // MatchMediatorPass.cpp
    Ref<SceneObject> ShowLargeMascot();
    void DismissLargeMascot(const Ref<SceneObject>& mascot);
    Ref<MatchTargetItem> TurnTargetsIntoGold();
    void SetMediatorMaskShow(bool bShow);
    void ShowMatchResult();

    /// The player has put the buy-steps popup aside to look at the board.
    bool IsShowEndingCheck = false;
    bool _isClickContinueBtn = false;

    Own<StepCounter> stepCounter_;
    Own<FunctionRow> functionRow_;
    Own<Mascot> mascot_;
    Own<MagicMeter> meter_;
    std::vector<Own<MatchTargetItem>> _matchTargetItems;
    std::vector<Own<MatchHelpfulPropItem>> _helpfulPropItems;
    Subscriptions subscriptions_;
};

}  // namespace Game

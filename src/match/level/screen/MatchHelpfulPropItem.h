#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyItemBase.h"
#include "formats/BoardTypes.h"

namespace Game {

/// A booster's button: one of the four in the bar, which the in-level screen owns, or the copy that the targeting popup
/// shows in its place.
class MatchHelpfulPropItem final : public FairyItemBase {
public:
    enum class PropState { None = 0, Locked = 1, CannotUse = 2, CanBeUsed = 3 };

    /// For the bar.
    void SetData(int propIndex, int currentInstanceID, MatchBaseType matchBaseType);
    /// For the copy; the position is one on the UI's root.
    void SetData(int propItemID, Vec2 position);
    /// Follows the backpack.
    void SetHelpfulPropState();
    int PropItemID() const { return _propItemID; }

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;

private:
    void ShowIcon() const;
    void OnClickHelpfulProp();
    void UseHelpfulProp();
    void OnCloseMatchPropMediator();

    bool _belongToMain = false;
    bool _isInUsing = false;
    int _propItemID = 0;
    int _currentAmount = 0;
    int _currentInstanceID = 0;
    int _propUnlockInstanceID = 0;
    PropState _currentPropState = PropState::None;
    Ref<SceneObject> _propUsingParticleObject;
    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyItemBase.h"
#include "match/level/LevelTuning.h"

namespace Game {

/// One of the three helpers that can be taken into a level. The level-info popup owns it, and hears of the choice by
/// `Match_UseBombPropItem`.
class MatchBombPropItem final : public FairyItemBase {
public:
    /// Also the pages of "m_propState".
    enum class PropState { Locked = 0, CannontUse = 1, CanBeUsed = 2 };

    /// `instanceID` is the level's file number.
    void SetData(int instanceID, int propIndex);
    int PropItemID() const { return prop_.itemId; }
    /// Only the look: nobody is told.
    void SetSelected(bool selected);
    void PlayDestroyAnimation() const;

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;

private:
    void OnUpdatePropItem(int propID);
    void OnClickCurrentPropItem();
    void OnUseCurrentPropItem(bool bGuideUse);

    LevelTuning::Prop prop_;
    int _propIndex = 0;
    int _instanceID = 0;
    PropState _propState = PropState::Locked;
    bool _isSelected = false;
    Ref<SceneObject> _clickParticleObject;
    Subscriptions subscriptions_;
};

}  // namespace Game

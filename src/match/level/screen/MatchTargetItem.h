#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyItemBase.h"
#include "engine/base/Task.h"

namespace Game {

/// One target beside the board, with what is left of it and then a tick; after a pass, the gold. The in-level screen
/// owns it.
class MatchTargetItem final : public FairyItemBase {
public:
    void SetData(int targetConfigID, int targetCollectNum, bool isCoin);
    int TargetID() const { return _targetID; }
    Ref<UI::Component> View() const { return _viewItem; }
    Vec3 GetShowIconPosition() const;
    void DestroyTickParticleObjects();

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;

private:
    void OnUpdateTargetLeft(int targetConfigID, int collectLeftNum);
    void OnUpdatePassMatchCoin(int goldAmount);
    void ShowCount(int count);
    void Pulse();
    Task ShowTick();

    Ref<UI::Widget> _targetItemLoader;
    Vec2 _originalScale;
    Ref<SceneObject> _tickTopParticleObject, _tickBottomParticleObject;
    TaskHandle tick_;
    int _targetID = 0;
    int _targetNum = 0;
    bool _isCoin = false;
    bool _hasShowedTick = false;
    Subscriptions subscriptions_;
};

}  // namespace Game

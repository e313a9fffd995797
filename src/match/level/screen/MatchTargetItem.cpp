/*
 * Shows a target's icon with the number still to collect, and swaps the number for a tick when it
 * reaches zero. Updates reach all items through events, and each item picks out its own by the
 * target's id, or by being the coin item. The tick runs as a task whose handle is kept, so that it
 * can be cut short when the effects are put away.
 */
#include "match/level/screen/MatchTargetItem.h"

#include "engine/ui/Ui.h"
#include "match/LevelScope.h"
#include "match/level/screen/ScreenParts.h"

namespace Game {

void MatchTargetItem::SetData(int targetConfigID, int targetCollectNum, bool isCoin) {
    _targetID = targetConfigID;
    _targetNum = targetCollectNum;
    _isCoin = isCoin;
    SetDataComplete();
}

Vec3 MatchTargetItem::GetShowIconPosition() const {
    return ScreenParts::ScreenPosition(_targetItemLoader);
}

void MatchTargetItem::DestroyTickParticleObjects() {
    // The task is stopped first, or its second half could still appear after the effects were
    // switched off.
    tick_.Stop();
    ScreenParts::SetActive(_tickTopParticleObject, false);
    ScreenParts::SetActive(_tickBottomParticleObject, false);
}

void MatchTargetItem::AddEventListener() {
    subscriptions_.Add(GameEventType::Match_UpdateTargetLeft, Bind(this, &MatchTargetItem::OnUpdateTargetLeft));
    subscriptions_.Add(GameEventType::Match_UpdateInstanceCoin, Bind(this, &MatchTargetItem::OnUpdatePassMatchCoin));
}

void MatchTargetItem::GetUIElement() {
    _targetItemLoader = Child("m_targetItemLoader");
    // Taken once, before any pulse, so that pulses which interrupt each other go back to the true
    // size and don't add up.
    _originalScale = _targetItemLoader->Scale();
}

void MatchTargetItem::InitComplete() {
    _targetItemLoader.As<UI::Loader>()->SetAddress(_isCoin ? ScreenParts::ResourceIcon(_targetID)
                                                           : ScreenParts::ElementIcon(_targetID));
    // The number may have been hidden by a tick, and the gold needs it.
    if (_isCoin) Child("m_leftNum")->SetVisible(true);
    ShowCount(_targetNum);
}

void MatchTargetItem::OnUpdateTargetLeft(int targetConfigID, int collectLeftNum) {
    if (targetConfigID != _targetID) return;
    Pulse();
    ShowCount(collectLeftNum);
    // The flag is touched only when nothing is left. An update to 3 changes the number, the first
    // one to 0 starts the tick, and another 0 merely pulses.
    if (collectLeftNum > 0 || std::exchange(_hasShowedTick, true)) return;
    Child("m_leftNum")->SetVisible(false);
    tick_ = LevelScope::Start(ShowTick());
}

void MatchTargetItem::OnUpdatePassMatchCoin(int goldAmount) {
    if (_isCoin) ShowCount(goldAmount);
}

void MatchTargetItem::ShowCount(int count) {
    Child<UI::Text>("m_leftNum")->SetText(std::to_string(count));
}

void MatchTargetItem::Pulse() {
    // A pulse still running would otherwise pull the scale against the new one.
    KillTweens(_targetItemLoader);
    UI::TweenScale(_targetItemLoader, _originalScale * 1.05f, 0.05).OnComplete(Bind(this, [this] {
        UI::TweenScale(_targetItemLoader, _originalScale, 0.1);
    }));
}

Task MatchTargetItem::ShowTick() {
    _tickTopParticleObject = ScreenParts::ShowEffect("UI_queren_Top", Child<UI::Graph>("m_tickHolder"));
    // The lower half of the tick follows the upper one after half a second.
    co_await Seconds{0.5};
    _tickBottomParticleObject = ScreenParts::ShowEffect("UI_queren_Bottom", Child<UI::Graph>("m_tick2Holder"));
}

}  // namespace Game

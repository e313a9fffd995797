/*
 * Runs one helper's row, from its state to the player's choice. SetData stores the level and the
 * helper, and InitComplete derives the state from the unlock level and the amount owned. A click
 * then toggles the choice and announces it by event, or opens the quick-buy window if there is
 * nothing to use. News of a changed amount marks the data as complete again, so that the row can
 * be refreshed.
 */
#include "match/level/popups/MatchBombPropItem.h"

#include "core/services/FirebasePoint.h"
#include "core/types/TutorialSource.h"
#include "engine/ui/Ui.h"
#include "match/level/screen/ScreenParts.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {
namespace {

constexpr double SecondsBetweenRows = 0.07;

}  // namespace

void MatchBombPropItem::SetData(int instanceID, int propIndex) {
    _instanceID = instanceID;
    _propIndex = propIndex;
    // `propIndex` has to lie within the list of helpers.
    prop_ = LevelTuning::PreLevelBombs().at(propIndex);
    SetDataComplete();
}

void MatchBombPropItem::AddEventListener() {
    subscriptions_.Add(GameEventType::User_UpdatePropItem, Bind(this, &MatchBombPropItem::OnUpdatePropItem));
}

void MatchBombPropItem::GetUIElement() {
    _viewItem->OnClick().Set(Bind(this, &MatchBombPropItem::OnClickCurrentPropItem));
}

void MatchBombPropItem::InitComplete() {
    const int amount = PlayerPackageInfo::GetItemCount(prop_.itemId);
    const bool isLocked = _instanceID < prop_.unlockInstanceID;
    // The lock outranks the stock: with an unlock level of 10, a helper the player owns is still
    // locked in level 9 and opens in 10.
    _propState = isLocked ? PropState::Locked : amount > 0 ? PropState::CanBeUsed : PropState::CannontUse;

    _viewItem->GetController("m_propState")->SetPage(static_cast<int>(_propState));
    Child<UI::Loader>("m_iconILoader")->SetAddress(ScreenParts::ItemIcon(prop_.itemId));
    Child<UI::Text>("m_propNumTxt")->SetText(std::to_string(amount));
    Child<UI::Text>("m_tipsunlock")->Format(ScreenParts::UnlockHint(prop_.unlockInstanceID));
    // The rows start one after another: the third, with index 2, waits 0.14 seconds.
    UI::Play(_viewItem->GetTransition(isLocked ? "m_lockPropAnim" : "m_unlockPropAnim"), {},
             {.delay = _propIndex * SecondsBetweenRows});
}

void MatchBombPropItem::PlayDestroyAnimation() const {
    UI::Play(_viewItem->GetTransition("m_lockPropOutAnim"));
}

void MatchBombPropItem::OnUpdatePropItem(int propID) {
    if (propID == prop_.itemId) SetDataComplete();
}

// A locked helper ignores the click even in a tutorial. An unlocked one that is out of stock
// offers a purchase of one piece.
void MatchBombPropItem::OnClickCurrentPropItem() {
    if (_propState == PropState::Locked) return;
    // The tutorial lends what the player does not have.
    const bool isTutorial = TutorialSource::GetCurrentTutorialID() > 0;
    if (_propState == PropState::CanBeUsed || isTutorial) return OnUseCurrentPropItem(isTutorial);
    Raise(GameEventType::UICommon_ShowQuickBuyWindow, prop_.itemId, 1);
    FirebasePoint::PurchaseShopItems("match", prop_.itemId, 1);
}

void MatchBombPropItem::OnUseCurrentPropItem(bool bGuideUse) {
    SetSelected(!_isSelected);
    const EventCenter& events = EventCenter::Instance();
    if (_isSelected) events.TriggerEvent(GameEventType::BeginnerTutorial_SetCurrentUIWidgetClicked);
    // The last argument marks a helper chosen during a tutorial, and is false again when the
    // choice is taken back.
    events.TriggerEvent(GameEventType::Match_UseBombPropItem, prop_.itemId, _isSelected, _isSelected && bGuideUse);
}

void MatchBombPropItem::SetSelected(bool selected) {
    _isSelected = selected;
    _viewItem->GetController("m_selectedCtrl")->SetPage(selected ? 1 : 0);
    // The effect is made at the first choice and from then on only switched on and off, so a row
    // that was never chosen has none.
    if (selected && !_clickParticleObject) {
        _clickParticleObject =
            ScreenParts::ShowEffect("BombPropClickParticle", Child<UI::Graph>("m_clickParticleHolder"));
    }
    ScreenParts::SetActive(_clickParticleObject, selected);
}

}  // namespace Game

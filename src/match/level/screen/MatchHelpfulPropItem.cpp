/*
 * Works out from the level and the backpack whether a booster is locked, used up or usable, shows
 * that on the button, and answers a click by starting the aiming or by offering a purchase. One
 * overload of SetData fills a button of the bar, the other the copy in the popup, which ignores
 * clicks. A bar button that is used hides itself, raises the event that builds the popup, and
 * comes back when the closing event arrives.
 */
#include "match/level/screen/MatchHelpfulPropItem.h"

#include "core/defines/SysConfigDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/types/TutorialSource.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/level/LevelTuning.h"
#include "match/level/screen/ScreenParts.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {

void MatchHelpfulPropItem::SetData(int propIndex, int currentInstanceID, MatchBaseType matchBaseType) {
    const LevelTuning::Prop booster = LevelTuning::Boosters().at(propIndex);
    _belongToMain = true;
    _propItemID = booster.itemId;
    _propUnlockInstanceID = booster.unlockInstanceID;
    // Main levels are shifted by the base so that they count in the same numbers as the unlock
    // level: main level 12 becomes the base plus 12. Other levels keep their number.
    _currentInstanceID =
        currentInstanceID + (matchBaseType == MatchBaseType::Main ? SysConfigDefine::MATCH_INSTANCE_ID_BASE : 0);
    // The state is worked out from the item and both level numbers, so these must be set first.
    SetHelpfulPropState();
    ShowIcon();
}

// It leaves _belongToMain false, which is what makes the copy deaf to clicks, and it never works
// out a state.
void MatchHelpfulPropItem::SetData(int propItemID, Vec2 position) {
    _propItemID = propItemID;
    ShowIcon();
    _viewItem->SetPosition(position);
    _viewItem->GetController("helpfulPropUseCtrl")->SetPage(1);
    // The effect is made once and kept when the data is set again.
    if (!_propUsingParticleObject) {
        _propUsingParticleObject =
            ScreenParts::ShowEffect("HelpfulSelectedParticleShow", Child<UI::Graph>("m_propUsingParticleHolder"));
    }
    UI::Play(_viewItem->GetTransition("m_breatheAnim"), {}, {.times = ForEver});
}

void MatchHelpfulPropItem::SetHelpfulPropState() {
    _currentAmount = PlayerPackageInfo::GetItemCount(_propItemID);
    // The lock is tested before the amount, so a booster that is owned but not yet unlocked counts
    // as locked.
    _currentPropState = _currentInstanceID < _propUnlockInstanceID ? PropState::Locked
                        : _currentAmount <= 0                      ? PropState::CannotUse
                                                                   : PropState::CanBeUsed;
    SetDataComplete();
}

void MatchHelpfulPropItem::AddEventListener() {
    subscriptions_.Add(GameEventType::Match_CloseMatchPropMediator,
                       Bind(this, &MatchHelpfulPropItem::OnCloseMatchPropMediator));
}

// A click on the icon reaches the button too, and so does one on its rim or its badge.
void MatchHelpfulPropItem::GetUIElement() {
    _viewItem->OnClick().Set(Bind(this, &MatchHelpfulPropItem::OnClickHelpfulProp));
}

void MatchHelpfulPropItem::InitComplete() {
    const bool isUsable = _currentPropState == PropState::CanBeUsed, isLocked = _currentPropState == PropState::Locked;
    // Page 0 is usable, page 1 is locked, and page 2 is for a booster that has run out.
    _viewItem->GetController("helpfulPropCtrl")->SetPage(isUsable ? 0 : isLocked ? 1 : 2);
    if (isUsable) Child<UI::Text>("m_helpfulPropNum")->SetText(std::to_string(_currentAmount));
    // The hint is looked up separately and tested, since a view may lack it.
    if (const auto hint = _viewItem->Child<UI::Text>("m_tipsunlock"); hint && isLocked) {
        hint->Format(ScreenParts::UnlockHint(_propUnlockInstanceID));
    }
}

void MatchHelpfulPropItem::ShowIcon() const {
    Child<UI::Loader>("m_helpfulPropLoader")->SetAddress(ScreenParts::ItemIcon(_propItemID));
}

void MatchHelpfulPropItem::OnClickHelpfulProp() {
    const Ref<MatchProxy> level = MatchProxy::Find();
    if (!_belongToMain || _currentPropState == PropState::Locked) return;
    // With the level passed or no steps left, a booster can neither be used nor bought from here.
    if (level->IsPassCurrentInstance() || level->IsDownTo(0)) return;
    // The board must be at rest before a booster may be aimed or the shop offered.
    if (!MatchOperationController::Instance().IsChessboardIdle()) return;

    // The tutorial lends what the player does not have.
    if (_currentPropState == PropState::CanBeUsed || TutorialSource::GetCurrentTutorialID() > 0)
        return UseHelpfulProp();
    Raise(GameEventType::UICommon_ShowQuickBuyWindow, _propItemID, 1);
    FirebasePoint::PurchaseShopItems("match", _propItemID, 1);
}

void MatchHelpfulPropItem::UseHelpfulProp() {
    // Set before the popup is asked for, so that its closing event finds the mark and brings this
    // button back.
    _isInUsing = true;
    SetActive(false);
    const Vec2 position = _viewItem->LocalToRoot({});
    Raise(GameEventType::BeginnerTutorial_SetCurrentUIWidgetClicked);
    Raise(GameEventType::Match_BuildMatchPropMediator, _propItemID, position);
}

void MatchHelpfulPropItem::OnCloseMatchPropMediator() {
    // Every button that listens hears the closing event, but only the one in use may react.
    // Clearing the mark in the same step keeps a second event from doing anything.
    if (std::exchange(_isInUsing, false)) SetActive(true);
}

}  // namespace Game

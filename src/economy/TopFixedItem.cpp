/*
 * Moves one shared resource bar between panels and keeps its four counters up to date. Panels hand
 * in records, which form a stack: the last record's view holds the bar, and removing it gives the
 * bar to the one before or parks it hidden on the root. Balances arrive by events and are ignored
 * until the first full set has come. Power has two displays, the amount with a recovery countdown
 * or an unlimited time kept fresh by a timer, and OnUnLimitPowerStateChange switches between them.
 */
#include "economy/TopFixedItem.h"

#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/ResourceEffectManager.h"
#include "core/ui/UIManager.h"
#include "economy/MainViewProxy.h"
#include "economy/TimeText.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using Event = GameEventType;
using enum ResourceType;

constexpr int PowerFullText = 7010226;
/// Recovery times from here on are no countdown.
constexpr std::int64_t NoCountdown = PlayerResourceInfo::NoRecovery - 2000;

// Ties a resource to the names of its label and plus button in the view; GetUIElement looks both
// up once and keeps them in counters_.
struct CounterNames {
    ResourceType type;
    const char *label, *plus;
};
constexpr CounterNames Counters[] = {
    {Diamond, "m_resJadeLabel", "m_resJadeBtn"},
    {Gold, "m_resGoldLabel", "m_resGoldBtn"},
    {Power, "m_resPowerLabel", "m_resPowerBtn"},
    {Yurbel, "m_resYurbelLabel", "m_resYurbelBtn"},
};

// Counts from Diamond, so the four ids must follow one another without a gap. An id below Diamond
// wraps to a huge index, which the checked access in CounterOf refuses.
std::size_t IndexOf(ResourceType type) {
    return static_cast<int>(type) - static_cast<int>(Diamond);
}

// SetTo dereferences the view, its PanelView and the marker, so a record lacking one of them can
// no longer hold the bar.
bool IsGone(const TopFixedItemRecord& record) {
    return !record.View || !record.View->PanelView || !record.PosCom;
}

}  // namespace

TopFixedItem::TopFixedItem() {
    SetComponent(UIManager::Instance().CreateUIPanel("TopFixedItem", "Item_Component"));
    // A host may go without a word; every removal drops those too.
    TimeHelper::AddFramer(Bind(this, &TopFixedItem::RemoveFormView, nullptr), 1, -1);
}

void TopFixedItem::AddEventListener() {
    subscriptions_.Add(Event::MainView_UpdatePlayerResourceInfo, Bind(this, &TopFixedItem::OnUpdatePlayerResourceInfo));
    subscriptions_.Add(Event::MainView_UpdateSingleResource, Bind(this, &TopFixedItem::OnUpdateSingleResource));
    subscriptions_.Add(Event::User_UpadatePowerTime, Bind(this, &TopFixedItem::OnUpdatePowerTime));
    subscriptions_.Add(Event::MainView_UnLimitPowerStateChange, Bind(this, &TopFixedItem::OnUnLimitPowerStateChange));
}

void TopFixedItem::GetUIElement() {
    // The bar is a child of whichever panel borrows it, and must survive when that panel's view is
    // destroyed.
    _viewItem->OrphanFlag = true;
    _viewItem->outlivesParent = true;
    _viewItem->SetVisible(false);
    for (const auto& [type, label, plus] : Counters) {
        Counter& counter = counters_[IndexOf(type)];
        counter.label = Child<UI::Label>(label);
        counter.icon = RequireChild(counter.label, "icon");
        counter.plus = Child(plus);
        counter.label->OnClick().Set(Bind(this, &TopFixedItem::OnCounterClicked, type));
        counter.plus->OnClick().Set(Bind(this, &TopFixedItem::OnCounterClicked, type));
    }
    // Power has a separate text for its amount because the title of its label shows the time.
    _resPowerNum = RequireChild<UI::Text>(CounterOf(Power).label, "PoweNum");
    ShowAddBtn(false, false, false);
    // Asked for only after the counters are filled, since OnUpdatePlayerResourceInfo writes to all
    // four.
    Raise(Event::MainView_GetPlayerResourceInfo);
    AddToResourcesLocationDic();
}

void TopFixedItem::AddToResourcesLocationDic() {
    for (const CounterNames& counter : Counters) {
        ResourceEffectManager::Instance().SetObjToResourcesLocationDic(ResourcesLocationType::MainViewMediator,
                                                                       counter.type, CounterOf(counter.type).icon);
    }
}

const TopFixedItem::Counter& TopFixedItem::CounterOf(ResourceType type) const {
    return counters_.at(IndexOf(type));
}

void TopFixedItem::ShowAddBtn(bool res, bool gold, bool yurbel) {
    if (!_viewItem) return;
    CounterOf(Power).plus->SetVisible(res);
    CounterOf(Gold).plus->SetVisible(gold);
    CounterOf(Yurbel).plus->SetVisible(yurbel);
}

// Without a view, or for a type that has no counter, the result is the global origin converted to
// the root's coordinates.
Vec3 TopFixedItem::GetResourceItemPosition(ResourceType resourceType) const {
    const bool hasCounter = _viewItem && IsResourceId(static_cast<int>(resourceType));
    const Vec2 onRoot =
        UI::Root::Instance().GlobalToLocal(hasCounter ? CounterOf(resourceType).icon->LocalToGlobal({}) : Vec2());
    return {onRoot.x, onRoot.y, 0};
}

void TopFixedItem::OnCounterClicked(ResourceType type) {
    Raise(Event::UICommon_ShowUserResourceWindow, type);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
}

void TopFixedItem::OnUpdatePlayerResourceInfo(int power, int gold, int diamond, int yurbel) {
    if (!_viewItem) return;
    // Has to come before the four calls below, which return at once while it is false.
    initComplete = true;
    OnUpdateSingleResource(Power, power);
    OnUpdateSingleResource(Gold, gold);
    OnUpdateSingleResource(Diamond, diamond);
    OnUpdateSingleResource(Yurbel, yurbel);
    CounterOf(Power).label->GetController("c1")->SetPage(1);
    // Comes last because the choice between countdown and text compares the new _powerNum with the
    // limit.
    OnUnLimitPowerStateChange();
}

void TopFixedItem::OnUpdateSingleResource(ResourceType type, int amount) {
    if (!_viewItem || !initComplete || !IsResourceId(static_cast<int>(type))) return;
    if (type != Power) return CounterOf(type).label->SetTitle(std::to_string(amount));
    // Kept as a number too, since OnUpdatePowerTime needs it to tell whether power is below its
    // limit.
    _powerNum = amount;
    _resPowerNum->SetText(std::to_string(amount));
}

// Leaves the title alone during unlimited power, when ShowUnLimitPowerTime writes it. Otherwise
// 125 seconds with 3 power of a limit of 5 shows "02:05", while 5 of 5 shows the PowerFullText
// string.
void TopFixedItem::OnUpdatePowerTime(std::int64_t seconds) {
    if (!_viewItem || PlayerResourceInfo::UnLimitPowerTime() > 0) return;
    const auto balances = MainViewProxy::Find();
    const bool countsDown =
        PlayerResourceInfo::LeftPowerRecoveryTime() < NoCountdown && balances && _powerNum < balances->PowerLimit();
    CounterOf(Power).label->SetTitle(countsDown ? MinutesAndSeconds(seconds)
                                                : CommonMethods::ClientString(PowerFullText));
}

void TopFixedItem::OnUnLimitPowerStateChange() {
    if (!_viewItem) return;
    const bool isUnlimited = PlayerResourceInfo::UnLimitPowerTime() > 0;
    CounterOf(Power).label->SetIcon(isUnlimited ? "ui://Item_Component/res_UnlimitPower"
                                                : GetCommonResIcon(Power, true));
    _resPowerNum->SetVisible(!isUnlimited);
    if (!isUnlimited) {
        // The id goes back to 0 so that the next unlimited spell starts a timer of its own.
        TimeHelper::CancelTimer(std::exchange(unlimitPowerTimerId, 0));
        return OnUpdatePowerTime(PlayerResourceInfo::LeftPowerRecoveryTime());
    }
    ShowUnLimitPowerTime();
    // The event can come again while the timer runs. A second timer would overwrite the id of the
    // first, which could then no longer be cancelled.
    if (!TimeHelper::ContainTimer(unlimitPowerTimerId)) {
        unlimitPowerTimerId =
            TimeHelper::AddTimer(Bind(this, &TopFixedItem::ShowUnLimitPowerTime), 0.5, TimeUnit::Second, -1);
    }
}

// Only rewrites the time; going back to the normal display takes another call of
// OnUnLimitPowerStateChange.
void TopFixedItem::ShowUnLimitPowerTime() {
    if (_viewItem) CounterOf(Power).label->SetTitle(MinutesAndSeconds(PlayerResourceInfo::UnLimitPowerTime()));
}

void TopFixedItem::AttachToView(TopFixedItemRecord record) {
    if (!_viewItem || IsGone(record)) return;
    // A panel that attaches again loses its old place and moves to the top, so it never has two
    // records.
    std::erase_if(_attachViews, [&](const TopFixedItemRecord& earlier) { return earlier.View == record.View; });
    SetTo(_attachViews.emplace_back(std::move(record)));
}

// With records A, B and C, closing C gives the bar to B and runs B's OnBack, while closing A
// leaves the bar with C. Records that are gone leave in the same pass, so a null view serves to
// drop just those.
void TopFixedItem::RemoveFormView(const Ref<FairyBase>& view) {
    if (!_viewItem || _attachViews.empty()) return;
    const auto leaves = [&](const TopFixedItemRecord& record) { return record.View == view || IsGone(record); };
    // Must be worked out before the erase, after which the last record may be another one.
    const bool topLeaves = leaves(_attachViews.back());
    std::erase_if(_attachViews, leaves);
    if (!topLeaves) return;

    if (_attachViews.empty()) {
        // Drops the ties to the old marker and takes the bar out of the leaving panel's view.
        _viewItem->GetRelations().Clear();
        UI::Root::Instance().AddChild(_viewItem);
        _viewItem->SetVisible(false);
        _viewItem->SetAlpha(0);
    } else {
        SetTo(_attachViews.back());
        _attachViews.back().OnBack();
    }
}

// The record must not be gone: AttachToView checks that, and RemoveFormView has just erased such
// records.
void TopFixedItem::SetTo(const TopFixedItemRecord& record) {
    record.View->PanelView->AddChild(_viewItem);
    // Ties to the previous host's marker would otherwise go on moving the bar.
    _viewItem->GetRelations().Clear();
    _viewItem->SetPosition(record.PosCom->Position());
    _viewItem->GetRelations().Keep(UI::Edge::Left, *record.PosCom, UI::Edge::Left);
    _viewItem->GetRelations().Keep(UI::Edge::Top, *record.PosCom, UI::Edge::Top);
    _viewItem->SetVisible(true);
    _viewItem->SetAlpha(1);
}

}  // namespace Game

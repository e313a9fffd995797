/*
 * Explains one resource and lists the ways to get it. OnInit picks the ways by _targetType; only
 * the power page changes while the window is open, so only it subscribes to events and may run a
 * timer. Cards are kept by component name and filled again on each redraw. Ways that lead to
 * another panel go through MakeWay, which hides the window without announcing the main view as the
 * top one.
 */
#include "economy/shortage/UserAssetsInfoWindow.h"

#include <algorithm>
#include <array>

#include "config/EconomyTables.h"
#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/MainViewProxy.h"
#include "economy/ResourceTexts.h"
#include "economy/TimeText.h"
#include "economy/shortage/Offers.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = UserAssetsInfoWindow;
using enum ResourceType;

constexpr int EventsText = 7010033;
constexpr int ShopText = 7010037;
constexpr int TasksText = 7010043;
constexpr int HowToGetText = 7010105;
constexpr int AboutText = 7010106;
constexpr int FullText = 7010226;
constexpr int FullHeadingText = 7010229;
constexpr int FullHintText = 7010230;
constexpr int UnlimitedHeadingText = 7010235;
constexpr int UnlimitedHintText = 7010236;

/// The bar is also shown where no task may start. A level and a room have no main view, and the task of a gift
/// that is still flying could be started again.
bool MayOpenTasks() {
    const auto isOpen = [](const char* panel) { return Facade::Instance().HasMediator(panel); };
    // Panels are found by name, so one of these strings that no longer matched its mediator would
    // count as closed.
    return PlayerTaskInfo::AllowOpenTaskWindow() && isOpen("MainViewMediator") &&
           std::ranges::none_of(
               std::array{"BuildingMediator", "ScenePackageMediator", "TaskChooseMediator", "MatchInfoMediator"},
               isOpen);
}

}  // namespace

UserAssetsInfoWindow::UserAssetsInfoWindow(ResourceType targetType) : _targetType(targetType) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
}

void UserAssetsInfoWindow::OnInit() {
    SetCloseButton(RequireChild(Content(), "closeButton"));
    // Pages follow the order of the enum from Diamond on, which is page 0. Reordering the enum
    // would show the wrong page.
    Content()->GetController("m_type")->SetPage(static_cast<int>(_targetType) - static_cast<int>(Diamond));
    SetText("m_title", AboutText);
    SetText("m_AcquireTitle", HowToGetText);
    if (const auto row = UserResourceCfgManager::Instance().GetConfigByID(static_cast<int>(_targetType))) {
        RequireChild<UI::Text>(Content(), "item_intro")->SetText(row->desc);
        RequireChild<UI::Loader>(Content(), "item_icon")->SetAddress(AssetsAcquireItem::IconRootPath + row->iconBig);
    }

    if (_targetType == Diamond) ShowDiamondWays();
    if (_targetType == Gold) ShowGoldWays();
    if (_targetType == Yurbel) ShowYurbelWays();
    if (_targetType == Power) {
        // Taken before the first ShowPowerWays, which may move the card; read later, it could be
        // the moved position.
        firstPowerCardPlace_ = RequireChild(Content(), "Acquire6")->Position();
        ShowPowerWays();
        // ShowPowerWays runs again whenever this event arrives, so it has to set everything it
        // touches in each of its states.
        subscriptions_.Add(Event::MainView_UnLimitPowerStateChange, Bind(this, &Self::ShowPowerWays));
        subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &Self::OnADPlayComplete));
    }
}

void UserAssetsInfoWindow::OnDestroy() {
    // Events and the timer both lead to methods that use the content, so they are stopped before
    // the cards are taken down.
    subscriptions_.RemoveAll();
    TimeHelper::CancelTimer(_upcTimerId);
    // The exchange empties the member first; the cards live on in the temporary map until the loop
    // has ended.
    for (const auto& [name, card] : std::exchange(_acquireComViewList, {})) card->OnDestoryComponent();
}

void UserAssetsInfoWindow::DoHideAnimation() {
    // The tap on the counter has switched the idle watch off.
    if (!opensPanel_) Raise(Event::MainView_MainViewMediatorTheTop);
    ZoomingWindow::DoHideAnimation();
}

void UserAssetsInfoWindow::OnGone() {
    Raise(Event::UICommon_CloseWindowPanel, NAME);
}

AssetsAcquireItem& UserAssetsInfoWindow::Card(const std::string& name) {
    // The first call for a name creates an empty slot and fills it. Later calls return the same
    // card, so a redraw does not wrap the component twice.
    Own<AssetsAcquireItem>& card = _acquireComViewList[name];
    if (!card) {
        card = MakeOwn<AssetsAcquireItem>();
        card->SetComponent(RequireChild<UI::Component>(Content(), name));
    }
    return *card;
}

void UserAssetsInfoWindow::SetText(std::string_view child, int clientString) {
    // Each text gets the name of the resource as its format argument, so one client string can
    // serve several resources.
    RequireChild<UI::Text>(Content(), child)
        ->SetText(Format(CommonMethods::ClientString(clientString), ResourceName(_targetType)));
}

void UserAssetsInfoWindow::ShowDiamondWays() {
    Card("Acquire1")
        .SetData({._acquireName = CommonMethods::ClientString(TasksText),
                  ._resName = "diamond_icon_task",
                  .isUnlocked = MayOpenTasks(),
                  .action = Bind(this, &Self::GoToTasks)});
    // Locked in every case and without an action.
    Card("Acquire2")
        .SetData({._acquireName = CommonMethods::ClientString(EventsText),
                  ._resName = "power_icon_hd",
                  .isUnlocked = false});
    Card("Acquire5")
        .SetData({._acquireName = CommonMethods::ClientString(ShopText),
                  ._resName = "diamond_icon_shop",
                  .action = Bind(this, &Self::GoToShop)});
}

void UserAssetsInfoWindow::ShowGoldWays() {
    Card("Acquire8")
        .SetData({._acquireName = CommonMethods::ClientString(ShopText),
                  ._resName1 = "gold_icon_exchange",
                  .action = Bind(this, &Self::GoToShop)});
    // The true makes GoToMatch report the click.
    Card("Acquire5")
        .SetData({._acquireName = CommonMethods::ClientString(Offers::GoToMatchText),
                  ._resName = "gold_icon_goMatch",
                  .action = Bind(this, &Self::GoToMatch, true)});
}

void UserAssetsInfoWindow::ShowYurbelWays() {
    const auto play = RequireChild<UI::Button>(Content(), "btn_getYurbel");
    play->SetTitle(CommonMethods::ClientString(Offers::GoToMatchText));
    play->OnClick().Set(Bind(this, &Self::GoToMatch, true));
    Offers::ShowYurbelAd(RequireChild<UI::Button>(Content(), "btn_yurbelAD"), Bind(this, &Self::Hide));
    // The button is set up in both cases; this page depends on the Yurbels still to come, not on
    // the ad views left.
    Content()->GetController("yurbelAd")->SetPage(StillToCome::Yurbels() > 0 ? "offered" : "gone");
}

// Draws one of three states. Unlimited time wins over any balance; otherwise 3 power with a limit
// of 5 is short, and 5 of 5 is full. Short offers the refill and the ad, the other two a single
// card that leads to a match.
void UserAssetsInfoWindow::ShowPowerWays() {
    const bool isUnlimited = PlayerResourceInfo::UnLimitPowerTime() > 0;
    const bool isShort = !isUnlimited && PlayerResourceInfo::GetResource(Power) < MainViewProxy::Find()->PowerLimit();

    const auto first = RequireChild<UI::Component>(Content(), "Acquire6");
    // A card that stands alone moves to the place of m_Pos; with the ad card beside it, it returns
    // to its authored place.
    first->SetPosition(isShort ? firstPowerCardPlace_ : RequireChild(Content(), "m_Pos")->Position());
    // Set before the card gets its data, because the card looks at this text to decide whether its
    // caption is shown.
    RequireChild(first, "m_MidTxt")->SetVisible(isUnlimited);
    RequireChild(Content(), "Acquire7")->SetVisible(isShort);
    // An earlier run may have left the countdown going. It is stopped in every state, and the id
    // is cleared so that it does not name a dead timer.
    TimeHelper::CancelTimer(std::exchange(_upcTimerId, 0));

    if (isShort) {
        SetText("m_AcquireTitle", Offers::LowOnPowerText);
        SetText("Txt_Decs", Offers::TryTheseText);
        Offers::ShowRefill(Card("Acquire6"), Bind(this, &Self::Refill));
        return Offers::ShowPowerAd(Card("Acquire7"));
    }
    SetText("m_AcquireTitle", isUnlimited ? UnlimitedHeadingText : FullHeadingText);
    SetText("Txt_Decs", isUnlimited ? UnlimitedHintText : FullHintText);
    // With unlimited power the empty _nbrStr and a count of 0 hide the number, so that only the
    // countdown remains.
    Card("Acquire6")
        .SetData({._acquireName = CommonMethods::ClientString(Offers::GoToMatchText),
                  ._resName = isUnlimited ? "res_UnlimitPower" : "res_power_big",
                  ._nbrStr = isUnlimited ? "" : CommonMethods::ClientString(FullText),
                  .action = Bind(this, &Self::GoToMatch, false)});
    if (isUnlimited) {
        // Drawn once by hand, so that the text is right before the timer first fires.
        ShowUnLimitPowerTime();
        _upcTimerId = TimeHelper::AddTimer(Bind(this, &Self::ShowUnLimitPowerTime), 0.5, TimeUnit::Second, -1);
    }
}

void UserAssetsInfoWindow::ShowUnLimitPowerTime() {
    RequireChild<UI::Text>(RequireChild<UI::Component>(Content(), "Acquire6"), "m_MidTxt")
        ->SetText(MinutesAndSeconds(PlayerResourceInfo::UnLimitPowerTime()));
}

void UserAssetsInfoWindow::OnADPlayComplete(ADType type, int /*argument*/) {
    if (type == ADType::RewardPower) Hide();  // every one of them pays
}

void UserAssetsInfoWindow::MakeWay() {
    // Has to be set before Hide, because DoHideAnimation reads it to decide whether to announce
    // the main view.
    opensPanel_ = true;
    Hide();
}

void UserAssetsInfoWindow::GoToTasks() {
    MakeWay();
    Raise(Event::Task_BuildTaskMediator);
}

void UserAssetsInfoWindow::GoToShop() {
    MakeWay();
    // Both resources open the same shop page, but only the way from diamonds sends this extra
    // report.
    if (_targetType == Diamond) {
        FirebasePoint::ShopGoShop("guide");
    }
    Raise(Event::Shop_BuildShopMediator, GoodsType::RechargeGoods);
    FirebasePoint::ShowShopGold("guide");
}

void UserAssetsInfoWindow::GoToMatch(bool reportsClick) {
    MakeWay();
    // The power card passes false, so its click goes unreported.
    if (reportsClick) FirebasePoint::LogEventClickMatch("not_main");
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
}

void UserAssetsInfoWindow::Refill() {
    // Plain Hide instead of MakeWay: no other panel opens here, so the main view has to be
    // announced as the top one again.
    Hide();
    Raise(Event::MainView_AddPowerToMax);
}

}  // namespace Game

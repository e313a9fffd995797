/*
 * Offers ways out of a shortage of power or Yurbels. OnInit wires what both have in common, then
 * SetWindowData picks the page and fills either two power cards or the Yurbel button. It expects
 * to be called once per window, as each power call appends new cards.
 */
#include "economy/shortage/PowerAlertWindow.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "economy/shortage/Offers.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int LowOnYurbelText = 7010185;

}  // namespace

void PowerAlertWindow::OnInit() {
    AlertWindow::OnInit();
    RequireChild<UI::Text>(Content(), "m_continue")->SetText(CommonMethods::ClientString(Offers::TryTheseText));
    const auto play = RequireChild<UI::Button>(Content(), "btn_clevel");
    play->SetTitle(CommonMethods::ClientString(Offers::GoToMatchText));
    play->OnClick().Set(Bind(this, &PowerAlertWindow::GoToMatch));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &PowerAlertWindow::OnADPlayComplete));
}

void PowerAlertWindow::SetWindowData(ResourceType type) {
    const bool isPower = type == ResourceType::Power;
    // Page 2 of this controller belongs to DiamondAlertWindow, which shares the component.
    Content()->GetController("m_resType")->SetPage(isPower ? 0 : 1);
    if (isPower) {
        Offers::ShowRefill(AddCard("m_getMethod1"), Bind(this, &PowerAlertWindow::Refill));
        Offers::ShowPowerAd(AddCard("m_getMethod2"));
    } else {
        ShowYurbelAd();
    }
    _windowFrame->SetData(CommonMethods::ClientString(isPower ? Offers::LowOnPowerText : LowOnYurbelText), false);
}

void PowerAlertWindow::OnDestroy() {
    // Unsubscribing comes first, so that no ad result arrives while the cards are being cleared.
    subscriptions_.RemoveAll();
    CommonMethods::ClearViewList(_acquireComViewList);
    AlertWindow::OnDestroy();
}

void PowerAlertWindow::DoHideAnimation() {
    HideMask();
    ZoomingWindow::DoHideAnimation();
}

void PowerAlertWindow::OnGone() {
    Raise(Event::UICommon_CloseWindowPanel, NAME);
}

AssetsAcquireItem& PowerAlertWindow::AddCard(std::string_view name) {
    // The vector holds owning pointers, so the returned reference stays valid when the vector
    // grows.
    AssetsAcquireItem& card = *_acquireComViewList.emplace_back(MakeOwn<AssetsAcquireItem>());
    card.SetComponent(RequireChild<UI::Component>(Content(), name));
    return card;
}

void PowerAlertWindow::ShowYurbelAd() {
    // Hide runs right after the ad is requested, so this window does not wait for the ad to end.
    Offers::ShowYurbelAd(RequireChild<UI::Button>(Content(), "btn_adGetYurbel"), Bind(this, &PowerAlertWindow::Hide));
}

void PowerAlertWindow::OnADPlayComplete(ADType type, int /*argument*/) {
    // Drawing the button again brings the remaining views up to date.
    if (type == ADType::RewardYurbel) ShowYurbelAd();
    if (type == ADType::RewardPower) Hide();  // every one of them pays
}

void PowerAlertWindow::Refill() {
    // Only asks for the refill; the card is locked when it can't be paid, and no payment is made
    // here.
    Hide();
    Raise(Event::MainView_AddPowerToMax);
}

void PowerAlertWindow::GoToMatch() {
    Hide();
    FirebasePoint::LogEventClickMatch("not_main");
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Normal);
    Raise(Event::Task_CloseTaskMediator);
}

}  // namespace Game

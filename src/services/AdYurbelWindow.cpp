/*
 * Fills a popup whose button asks for a rewarded ad by raising an event, and closes itself first.
 * `OnInit` finds the button that `SetData` draws on, so it must have run before.
 */
#include "services/AdYurbelWindow.h"

#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Text.h"
#include "services/AdOffer.h"

namespace Game {
namespace {

constexpr int WatchText = 7010152;
constexpr int DescriptionText = 7010233;
constexpr int TitleText = 7010234;

}  // namespace

AdYurbelWindow::AdYurbelWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
}

void AdYurbelWindow::OnInit() {
    RequireChild<UI::Text>(Content(), "m_tips")->SetText(CommonMethods::ClientString(TitleText));
    RequireChild<UI::Text>(Content(), "m_desc")->SetText(CommonMethods::ClientString(DescriptionText));
    _adBtn = RequireChild<UI::Button>(Content(), "btn_yurbelAD");
    _adBtn->SetTitle(CommonMethods::ClientString(WatchText));
    _adBtn->OnClick().Set(Bind(this, &AdYurbelWindow::OnAdBtnClick));
    Raise(GameEventType::MainView_MainViewMediatorNoTheTop);
}

void AdYurbelWindow::SetData() {
    // The item calls back only once, so each run of `SetData` builds a new offer and thereby
    // registers again for the next renewal.
    const AdOffer ad(ADType::RewardYurbel, Bind(this, &AdYurbelWindow::SetData));
    ad.ShowOn(*_adBtn, "state");
    RequireChild<UI::Text>(_adBtn, "m_count")->Format(ad ? ad->Times() : 0, ad ? ad->MaxTimes() : 0);
}

void AdYurbelWindow::OnAdBtnClick() {
    Hide();
    // The resource type is the request's argument, which the requester gets back with
    // `Ad_OnADPlayComplete`.
    Raise(GameEventType::Ad_StartToWatchADs, ADType::RewardYurbel, static_cast<int>(ResourceType::Yurbel));
}

void AdYurbelWindow::OnDestroy() {
    if (_adBtn) _adBtn->OnClick().Clear();
    Raise(GameEventType::MainView_MainViewMediatorTheTop);
}

}  // namespace Game

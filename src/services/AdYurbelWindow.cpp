#include "services/AdYurbelWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Text.h"
#include "services/ADItem.h"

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
    subscriptions_.Add(GameEventType::AD_UpdateADInfo, Bind(this, &AdYurbelWindow::OnGetADDataInfo));
    Raise(GameEventType::MainView_MainViewMediatorNoTheTop);
}

void AdYurbelWindow::SetData() {
    Raise(GameEventType::AD_GetADData, ADType::RewardYurbel);
}

void AdYurbelWindow::OnGetADDataInfo(const std::shared_ptr<ADItem>& item) {
    if (item && item->Type() == ADType::RewardYurbel) _adItem = item;
    ShowAdInfo();
}

void AdYurbelWindow::ShowAdInfo() {
    const int leftTimes = _adItem ? _adItem->Times() : 0;
    _adBtn->GetController("state")->SetPage(leftTimes > 0 ? "available" : "exhausted");
    _adBtn->SetEnabled(leftTimes > 0);
    RequireChild<UI::Text>(_adBtn, "m_count")->Format(leftTimes, _adItem ? _adItem->MaxTimes() : 0);
}

void AdYurbelWindow::OnAdBtnClick() {
    Hide();
    Raise(GameEventType::Ad_StartToWatchADs, ADType::RewardYurbel, static_cast<int>(ResourceType::Yurbel));
}

void AdYurbelWindow::OnDestroy() {
    if (_adBtn) _adBtn->OnClick().Clear();
    subscriptions_.RemoveAll();
    Raise(GameEventType::MainView_MainViewMediatorTheTop);
}

}  // namespace Game

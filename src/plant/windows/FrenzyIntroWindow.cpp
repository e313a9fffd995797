/*
 * Offers a frenzy for watching an ad. OnInit sets the texts and listens for changes of mode, and
 * SetData refreshes the button. A press raises the request and hides the window; the outcome of
 * the ad is not handled here.
 */
#include "plant/windows/FrenzyIntroWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"
#include "plant/PlantPackage.h"
#include "plant/PlantProxy.h"
#include "services/AdOffer.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int TitleText = 7010251, DescriptionText = 7010252, WatchText = 7010253;

}  // namespace

FrenzyIntroWindow::FrenzyIntroWindow() {
    SetContent(UIManager::Instance().CreateUIPanel("FrenzyIntroWindow", PlantPackage));
}

void FrenzyIntroWindow::OnInit() {
    RequireChild<UI::Text>(Content(), "m_title")->SetText(CommonMethods::ClientString(TitleText));
    RequireChild<UI::Text>(Content(), "m_desc")->SetText(CommonMethods::ClientString(DescriptionText));
    const auto button = RequireChild<UI::Button>(Content(), "m_adFrenzy");
    button->SetTitle(CommonMethods::ClientString(WatchText));
    button->OnClick().Set(Bind(this, &FrenzyIntroWindow::OnAdBtnClick));
    // A frenzy may start or end while the window is open, and the button has to follow.
    subscriptions_.Add(Event::Plant_SwitchPlantModel, Bind(this, [this](PlantModel) { SetStartFrenzyBtnState(); }));
}

void FrenzyIntroWindow::OnDestroying() {
    subscriptions_.RemoveAll();
    ZoomingWindow::OnDestroying();
}

void FrenzyIntroWindow::SetData() {
    SetStartFrenzyBtnState();
}

void FrenzyIntroWindow::SetStartFrenzyBtnState() {
    const auto button = RequireChild<UI::Button>(Content(), "m_adFrenzy");
    // The method hands itself over as the callback, so the offer can have the button drawn again.
    // During a frenzy the last argument is false.
    AdOffer(ADType::PlantFrenzy, Bind(this, &FrenzyIntroWindow::SetStartFrenzyBtnState))
        .ShowOn(*button, "state", !PlantProxy::Find()->BFrenzyModle());
}

void FrenzyIntroWindow::OnAdBtnClick() {
    // The ad service passes the second argument on unchanged when it announces the finished view.
    Raise(Event::Ad_StartToWatchADs, ADType::PlantFrenzy, static_cast<int>(ResourceType::Diamond));
    Hide();
}

}  // namespace Game

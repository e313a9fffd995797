/*
 * Explains the nursery and offers the way there or an ad. `OnInit` sets what stays the same, the
 * texts and the click handlers, while `SetData` sets the page and the state of the ad button.
 * `SetData` is also the offer's callback, bound with the same flag, so a repeat keeps the page.
 */
#include "furnish/windows/PlantIntroWindow.h"

#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "services/AdOffer.h"

namespace Game {
namespace {

constexpr int TitleText = 7010244;
constexpr int WatchText = 7010152;
constexpr std::pair<const char*, int> Steps[] = {{"m_step1", 7010245}, {"m_step2", 7010246}, {"m_step3", 7010247}};

}  // namespace

void PlantIntroWindow::OnInit() {
    Part<UI::Text>("m_title")->SetText(CommonMethods::ClientString(TitleText));
    for (const auto& [name, text] : Steps) Part<UI::Text>(name)->SetText(CommonMethods::ClientString(text));
    const auto adButton = Part<UI::Button>("m_adbtn");
    // This title is looked up inside the button, since the window has an `m_title` of its own.
    RequireChild<UI::Text>(adButton, "m_title")->SetText(CommonMethods::ClientString(WatchText));
    adButton->OnClick().Set(
        Bind(this, &PlantIntroWindow::WatchAd, ADType::RewardDiamond, static_cast<int>(ResourceType::Diamond)));
    Part("m_enterBtn")->OnClick().Set(Bind(this, &PlantIntroWindow::OnEnterBtnClick));
}

void PlantIntroWindow::SetData(bool showEntrance) {
    Content()->GetController("type")->SetPage(showEntrance ? "entrance" : "plain");
    const AdOffer ad(ADType::RewardDiamond, Bind(this, &PlantIntroWindow::SetData, showEntrance));
    const auto adButton = Part<UI::Button>("m_adbtn");
    ad.ShowOn(*adButton, "state");
    // Only an offer that holds has amounts to show; without one the button keeps its earlier
    // title.
    if (ad) adButton->SetTitle(Format("x{0}", ad->AdValues()));
}

void PlantIntroWindow::OnEnterBtnClick() {
    Hide();
    Raise(GameEventType::Plant_BuildPlantMediator);
}

}  // namespace Game

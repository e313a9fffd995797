/*
 * Offers an ad for diamonds or for gold and starts it on a tap. `SetData` stores the resource and
 * derives the ad type from it; the click handler reads both later, so a tap acts on what was set
 * last. `SetData` also gives itself to the offer as a callback with the same resource, so it can
 * run again on an open window, and each step below it has to bear repetition.
 */
#include "furnish/windows/FreeVoucherWindow.h"

#include "config/LanguageSetting.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int WatchText = 7010152;
constexpr int GoText = 7010064;
constexpr int PlantingText = 7010070;
constexpr int DiamondTip = 7010279;
constexpr int GoldTip = 7010335;

// Both buttons get the same title, handler and offer state, whichever page of `m_type` is showing.
constexpr const char* AdButtons[] = {"btn_ad", "btn_goldAd"};

}  // namespace

void FreeVoucherWindow::OnInit() {
    for (const char* name : AdButtons) {
        const auto button = Part<UI::Button>(name);
        button->SetTitle(CommonMethods::ClientString(WatchText));
        button->OnClick().Set(Bind(this, &FreeVoucherWindow::OnAdBtnClick));
    }
    const auto goPlant = Part<UI::Button>("btn_goPlant");
    goPlant->SetTitle(CommonMethods::ClientString(GoText) + CommonMethods::ClientString(PlantingText));
    goPlant->OnClick().Set(Bind(this, &FreeVoucherWindow::OnGoPlantBtnClick));
    FirebasePoint::ShowSkinCoinPanel();
}

void FreeVoucherWindow::SetData(ResourceType resourceType) {
    const bool isDiamond = resourceType == ResourceType::Diamond, isGold = resourceType == ResourceType::Gold;
    _resourceType = resourceType;
    _adType = isGold ? ADType::RewardGold : ADType::RewardDiamond;
    Content()->GetController("m_type")->SetPage(isDiamond ? "diamonds" : "gold");
    ShowAdInfo(isDiamond || isGold ? AdOffer(_adType, Bind(this, &FreeVoucherWindow::SetData, resourceType))
                                   : AdOffer());

    const auto tips = Part<UI::Text>("m_tips");
    tips->SetFontSize(LanguageSetting::Current() == LanguageType::English ? 18 : 38);
    tips->SetText(CommonMethods::ClientString(isDiamond ? DiamondTip : isGold ? GoldTip : 0));
}

void FreeVoucherWindow::ShowAdInfo(const AdOffer& ad) {
    // This stands ahead of the early return, so that an empty offer shows on the buttons too.
    for (const char* name : AdButtons) ad.ShowOn(*Part<UI::Button>(name), "m_gray");
    const std::string icon = FairyItemBase::GetCommonResIcon(_resourceType, true);
    const auto adButton = Part<UI::Button>("btn_ad");
    Part<UI::Loader>("diamond_icon")->SetAddress(icon);
    adButton->SetIcon(icon);
    // An empty offer has no amounts to read. The number and the gold list then keep what they
    // held.
    if (!ad) return;
    RequireChild<UI::Text>(adButton, "m_num")->SetText(Format("x{0}", ad->AdValues()));
    if (_resourceType == ResourceType::Gold) ShowGoldList(ad);
}

void FreeVoucherWindow::ShowGoldList(const AdOffer& ad) {
    const auto list = Part<UI::List>("m_goldList");
    // Rows of an earlier call go back first; otherwise a second `SetData` would append the amounts
    // again.
    list->ReturnAllRows();
    for (const int amount : ad->ADCfgParamNum()) {
        const auto row = list->AddRow().As<UI::Label>();
        // The picture is chosen by the row's item in the list and not by the amount: item 2 takes
        // `gold_icon_2`, whatever it pays.
        row->SetIcon(FurnishPicture(Format("gold_icon_{0}", list->ItemOf(row))));
        row->Format(amount);
    }
}

void FreeVoucherWindow::OnAdBtnClick() {
    // The resource travels along as the ad's argument.
    WatchAd(_adType, static_cast<int>(_resourceType));
}

void FreeVoucherWindow::OnGoPlantBtnClick() {
    Hide();
    Raise(GameEventType::Plant_BuildPlantMediator);
}

}  // namespace Game

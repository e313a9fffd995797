/*
 * Shows one look with its price, or with the ad that unlocks it, and carries out the purchase.
 * `SetData` splits the two: for an ad it wires the ad button and returns, otherwise it shows
 * balance and price and wires the panel's confirm button. It keeps id, resource and price in
 * fields, and `ToBuy` charges from these without reading the table again.
 */
#include "furnish/windows/FurnishBuyTipWindow.h"

#include "config/FurnishTables.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "services/AdOffer.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int TitleText = 7010008;
constexpr int AdText = 7010343;
constexpr int AdButtonText = 7010344;

}  // namespace

void FurnishBuyTipWindow::OnInit() {
    Part<UI::Text>("m_ad_props_desc")->SetText(CommonMethods::ClientString(AdText));
    Part<UI::Button>("m_adGetFurniture")->SetTitle(CommonMethods::ClientString(AdButtonText));
    // The panel is made without a component, so it gets one before it is asked for its close
    // button.
    _panelBase->SetComponent(Part<UI::Component>("_baseWindow"));
    SetCloseButton(_panelBase->CloseButton());
}

void FurnishBuyTipWindow::SetData(int id, FurnitureGetType getType) {
    const auto look = FurnitureChooseCfgManager::Instance().GetConfigByID(id);
    // Without a row there is neither price nor picture. The window goes at once, and the fields
    // stay as they were.
    if (!look) {
        Console::Error("The look {} has no row in the FurnitureChoose table", id);
        return HideImmediately();
    }
    _id = id;
    _costType = static_cast<ResourceType>(look->costType);
    _num = look->num;
    const bool isAd = getType == FurnitureGetType::Ad;
    // The page is picked by the enum's number, so the order of `FurnitureGetType` and that of the
    // controller's pages must agree.
    Content()->GetController("m_type")->SetPage(static_cast<int>(getType));
    Part<UI::Loader>("icon")->SetAddress(FurnishPicture(look->smallPic));
    _panelBase->SetData(TitleText, _num, _costType, /*showBtn=*/!isAd);

    // A look for an ad has no resource, and asking for that balance would enter it in the save.
    if (isAd) {
        Part("m_adGetFurniture")->OnClick().Set(Bind(this, &FurnishBuyTipWindow::WatchAd, ADType::RewardFurniture, id));
        return Part("m_adGetFurniture")->SetEnabled(AdOffer(ADType::RewardFurniture).HasViewsLeft());
    }
    for (const char* name : {"m_ricon", "m_goldIcon"}) {
        Part<UI::Loader>(name)->SetAddress(FairyItemBase::GetCommonResIcon(_costType, true));
    }
    Part<UI::Text>("title")->SetText(Format("x{0}", PlayerResourceInfo::GetResource(_costType)));
    Part<UI::Text>("m_goldNum")->SetText(Format("x{0}", _num));
    _panelBase->ConfirmActionButton()->OnClick().Set(Bind(this, &FurnishBuyTipWindow::OnConfirmButtonClick));
}

// The window hides after either outcome, also when the balance was too low and nothing was bought.
void FurnishBuyTipWindow::OnConfirmButtonClick() {
    ToBuy();
    Hide();
}

void FurnishBuyTipWindow::ToBuy() {
    // A balance equal to the price is enough: with a price of 50, 50 buys the look, while 49
    // raises the alert and takes nothing.
    if (PlayerResourceInfo::GetResource(_costType) < _num) {
        Raise(Event::UICommon_ShowDiamondsLackAlertWinodw, OpenAlertWindowType::FurnishBuyFurniture);
        return FirebasePoint::ShowPurchaseGold("guide");
    }
    Raise(Event::MainView_ReduceUserResource, _costType, _num);
    // The look is recorded before the purchase is announced, so a listener that looks it up finds
    // it.
    PlayerFurnishInfo::AddPaidItem(_id);
    Raise(Event::Furnish_FurnishBuyComplete, _id);
}

void FurnishBuyTipWindow::OnDestroy() {
    _panelBase->OnDestoryComponent();
    FurnishWindow::OnDestroy();
}

}  // namespace Game

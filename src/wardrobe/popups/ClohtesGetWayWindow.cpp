#include "wardrobe/popups/ClohtesGetWayWindow.h"

#include "config/EconomyTables.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "userdata/RoomStoreInfo.h"
#include "wardrobe/ClothesChangeHelper.h"
#include "wardrobe/ClothesNames.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = ClohtesGetWayWindow;

constexpr int QuestionText = 7010289;
constexpr int NotOnSaleText = 7010316;
constexpr float NotOnSaleSeconds = 2;

int NameOf(ClotheGetType way) {
    switch (way) {
        case ClotheGetType::Pass: return 7010315;
        case ClotheGetType::RaffleReward: return 7010345;
        case ClotheGetType::Gold: return 7010455;
        case ClotheGetType::Buy: return 7010453;
        case ClotheGetType::BrandReward: return 7010287;
        default: return 7010290;  // the treasure shop
    }
}

bool IsOnSale(int clotheId) {
    return std::ranges::any_of(RoomStoreInfo::CurRoomStoreGoods(), [&](const auto& good) {
        const auto row = RoomstoreCfgManager::Instance().GetConfigByID(good->Id);
        return row && row->itemId == clotheId;
    });
}

}  // namespace

ClohtesGetWayWindow::ClohtesGetWayWindow(int clotheId) : _clotheId(clotheId) {
    SetName(NAME);
    SetContent(UIManager::Instance().CreateUIPanel(NAME, ClothesPackage));
}

void ClohtesGetWayWindow::OnInit() {
    SetCloseButton(RequireChild(Content(), "btn_close"));
    RequireChild<UI::Text>(Content(), "txt_decs")->SetText(CommonMethods::ClientString(QuestionText));
    const auto piece = ClothesCfgManager::Instance().GetConfigByID(_clotheId);
    if (piece) {
        RequireChild<UI::Loader>(Content(), "icon")->SetAddress(IconOf(*piece));
        way_ = ClothesChangeHelper::OpenWayTo(*piece);
    }
    const auto go = RequireChild<UI::Button>(Content(), "btn_go");
    go->SetTitle(CommonMethods::ClientString(NameOf(way_)));
    go->OnClick().Set(Bind(this, &Self::Go));
}

void ClohtesGetWayWindow::Go() {
    Raise(Event::UI_CloseClothesChangeView);
    switch (way_) {
        case ClotheGetType::Pass: GoToLevels(); break;
        case ClotheGetType::RaffleReward: Raise(Event::Raffle_BuildRaffleMediator); break;
        case ClotheGetType::Gold: Raise(Event::Raffle_BuildRaffleGoldMediator); break;
        case ClotheGetType::Buy: Raise(Event::Shop_BuildGiftBagMediator); break;
        case ClotheGetType::BrandReward: Raise(Event::UI_ShowClothesCollectView); break;
        default: GoToRoomStore();
    }
    Hide();
}

void ClohtesGetWayWindow::GoToLevels() {
    Raise(Event::MainView_Back2MainView, /*resetCount=*/true);  // or closing the room might bring the wish panel
    Raise(Event::Furnish_CloseFurnishMediator);
    Raise(Event::ClothesChaneg_GoPlay);
}

void ClohtesGetWayWindow::GoToRoomStore() const {
    Raise(Event::UI_ShowRoomStoreView, /*isMain=*/false);
    if (!IsOnSale(_clotheId)) {
        const auto later = ClothesChangeHelper::SaleToCome(_clotheId);
        PopupManager::Instance().ShowMiddleAlertTip(later.value_or(CommonMethods::ClientString(NotOnSaleText)),
                                                    NotOnSaleSeconds);
    }
    FirebasePoint::GoPreciousByclothesroom();
}

}  // namespace Game

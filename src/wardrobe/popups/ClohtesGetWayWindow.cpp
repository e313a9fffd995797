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
#include "wardrobe/ClothesNames.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = ClohtesGetWayWindow;

constexpr int QuestionText = 7010289;
constexpr int RoomStoreText = 7010290;
constexpr int LevelsText = 7010315;
constexpr int NotOnSaleText = 7010316;
constexpr float NotOnSaleSeconds = 2;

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
    if (piece) RequireChild<UI::Loader>(Content(), "icon")->SetAddress(IconOf(*piece));

    const bool isPrize = piece && ClotheGetType(piece->geType) == ClotheGetType::Pass;
    const auto go = RequireChild<UI::Button>(Content(), "btn_go");
    go->SetTitle(CommonMethods::ClientString(isPrize ? LevelsText : RoomStoreText));
    go->OnClick().Set(Bind(this, isPrize ? &Self::GoToLevels : &Self::GoToRoomStore));
}

void ClohtesGetWayWindow::GoToLevels() {
    Raise(Event::UI_CloseClothesChangeView);
    Raise(Event::MainView_Back2MainView, /*resetCount=*/true);  // or closing the room might bring the wish panel
    Raise(Event::Furnish_CloseFurnishMediator);
    Raise(Event::ClothesChaneg_GoPlay);
    Hide();
}

void ClohtesGetWayWindow::GoToRoomStore() {
    Raise(Event::UI_CloseClothesChangeView);
    Raise(Event::UI_ShowRoomStoreView, /*isMain=*/false);
    if (!IsOnSale(_clotheId)) {
        PopupManager::Instance().ShowMiddleAlertTip(CommonMethods::ClientString(NotOnSaleText), NotOnSaleSeconds);
    }
    FirebasePoint::GoPreciousByclothesroom();
    Hide();
}

}  // namespace Game

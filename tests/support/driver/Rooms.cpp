#include "support/driver/Rooms.h"

#include <algorithm>

#include "config/FurnishTables.h"
#include "core/module/Facade.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/List.h"
#include "engine/ui/Root.h"
#include "furnish/FurnishProxy.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/StandIns.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game::Rooms {
namespace {

constexpr int CottageCleaned = 3020105, CottageStory = 1051;

Ref<FurnishProxy> Furnishing() {
    return MediatorFacadeHelper::GetProxy<FurnishProxy>(FurnishProxy::NAME);
}

Vec2 MiddleOf(const Ref<UI::Widget>& widget) {
    return widget->LocalToGlobal(widget->Size() / 2);
}

void Place(int roomId, int pieces, int style, int but = 0) {
    const auto room = Model(roomId);
    for (int placed = 0; placed < pieces; ++placed) {
        const auto next = std::ranges::find_if(*room->CurrentBatchFurnitrues, [=](int id) { return id != but; });
        if (next == room->CurrentBatchFurnitrues->end()) break;
        const auto piece = RoomFurnitureCfgManager::Instance().GetConfigByID(*next);
        const int look = piece->resId.at(std::min<size_t>(style, piece->resId.size()) - 1);
        Raise(GameEventType::Furnish_StartPlaceFurniture, roomId, piece->id, look);
    }
    if (room->FurnishComplete) room->GetReward();
}

}  // namespace

void StartInGarden(int diamonds) {
    Play::StartGame();
    Garden::PrepareSave(CottageCleaned);
    PlayerTaskInfo::AddFinishedStoryId(CottageStory);
    PlayerResourceInfo::AddResource(ResourceType::Diamond,
                                    diamonds - PlayerResourceInfo::GetResource(ResourceType::Diamond));
    Travel::ThroughLogin();
}

void Prepare(int roomId, int pieces, int style) {
    for (int earlier = Furnishing()->CurrentRoomtId; earlier < roomId; ++earlier) Place(earlier, INT_MAX, 1);
    Place(roomId, pieces, style);
    PlayerFurnishInfo::SetRoomToAnnounce(0);
}

void PrepareAll(int roomId, int style, int but) {
    Prepare(roomId, 0);
    Place(roomId, Model(roomId)->RoomTotalFurnitrueNum - (but != 0), style, but);
}

void Enter() {
    Play::WaitFor("btn_furnish");
    Play::Wait(0.3);
    Play::Press("btn_furnish");
    Play::WaitFor("FurnishMediator");
}

void EnterToFurnish() {
    Enter();
    Play::Press("m_btnfurnish");
    Play::Wait(0.4);
}

void OpenCard(int furnitureId) {
    const std::string brush = Marker(furnitureId) + "/m_btnbrush";
    Play::WaitFor(brush);
    Play::Wait(0.4);
    Play::WaitUntil("the progress bar has gone", [] { return !Play::Find("m_proBarMask"); });
    if (Play::Find(Marker(furnitureId) + "/m_infoBtn")) return;
    if (Play::Find("m_infoBtn")) {  // another card, which may lie over the brush
        Play::Tap(Play::Find("m_clickMask")->LocalToGlobal({600, 8}));
        Play::Wait(0.25);
    }
    Play::Press(brush);
    Play::Wait(0.4);  // for the card to hear
}

void Pay(int furnitureId) {
    OpenCard(furnitureId);
    Play::Press(Marker(furnitureId) + "/m_infoBtn");
}

void Select(int style) {
    const auto list = Play::WaitFor("m_optionList").As<UI::List>();
    Play::Wait(0.6);
    Play::Tap(MiddleOf(list->RowOf(style - 1)));
    Play::Wait(0.25);
}

void Choose(int style) {
    Select(style);
    Play::Press("m_btnSubmit");
    if (!Play::Find("BuyFurnitureWindow")) return;
    Play::Wait(0.3);
    if (Play::Find("m_adGetFurniture")) {
        Play::Press("m_adGetFurniture");
        Play::WatchAd();
    } else {
        Play::Press("btn_BuySingle");
    }
    Play::Wait(0.3);
    Play::Press("m_btnSubmit");
}

void Buy(int furnitureId, int style) {
    Pay(furnitureId);
    if (IsFurnitureOfType(furnitureId, FurnitrueType::Option)) Choose(style);
    Play::WaitUntil("the piece is placed", [=] { return Furnishing()->HadPalaceFurniture(furnitureId); }, 2);
    Play::Wait(0.6);  // the progress bar is on its way
}

void LongPress(int furnitureId) {
    const Vec3 middle = Piece(furnitureId)->Position();
    Play::LongPress(UI::ScreenToGlobal(CameraStack::UICamera()->WorldToScreen(middle)), 1.6);
}

std::shared_ptr<Room> Model(int roomId) {
    return Furnishing()->FindRoom(roomId);
}

Ref<SceneObject> Piece(int furnitureId) {
    return Play::Find("m_roomHolder")->Node()->Descendant(std::to_string(furnitureId));
}

std::string Marker(int furnitureId) {
    return "FurnishItem_" + std::to_string(furnitureId);
}

}  // namespace Game::Rooms

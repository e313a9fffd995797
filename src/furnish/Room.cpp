/*
 * Carries out the rules of one room: which pieces belong to it, which batch is on offer, what is
 * placed or paid, and when the next room may follow. Init reads the tables and, for a saved room,
 * then puts the record's state in place of the fresh one. PalaceAFurnitrue moves a piece from the
 * offered lists to the placed ones and steps the batch. It saves nothing itself; its caller does
 * that.
 */
#include "furnish/Room.h"

#include <algorithm>

#include "config/FurnishTables.h"
#include "config/WorldTables.h"
#include "core/events/EventCenter.h"
#include "core/types/Pictures.h"
#include "engine/base/Console.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {

bool IsFurnitureOfType(int furnitureId, FurnitrueType type) {
    const auto piece = RoomFurnitureCfgManager::Instance().GetConfigByID(furnitureId);
    return piece && static_cast<FurnitrueType>(piece->type) == type;
}

bool Room::Init(int roomId) {
    RoomId = roomId;
    RoomCfg = RoomCfgManager::Instance().GetConfigByID(roomId);
    if (!RoomCfg) {
        Console::Error("The room {} has no row in the Room table", roomId);
        return false;
    }
    // Collects the pieces that InitBatchFurnitrus then picks from, so the order matters. Both
    // append to lists, so Init is meant for a new Room.
    InitRoomFurnitrues();
    InitBatchFurnitrus();
    return true;
}

bool Room::Init(const RoomData& roomData) {
    if (!Init(roomData.RoomId)) return false;
    // Set before the batch may be filled again below, as InitBatchFurnitrus goes by this number.
    CurrentFurnishBatch = roomData.Batch;
    FurnishComplete = roomData.Complete;
    ReceivedRewad = roomData.ReceiveReward;
    Options = roomData.Options;
    RoomFurnitrues = roomData.Furnitrues;
    AdditionFurnitrues = roomData.AdditionFurnitrues;
    CurrentBatchFurnitrues = roomData.BatchFurnitrues;
    // After the last batch the list is empty and the number points past it. If the table has since
    // gained pieces in that group, they are offered now.
    if (CurrentBatchFurnitrues->empty()) InitBatchFurnitrus();
    return true;
}

void Room::InitRoomFurnitrues() {
    for (const auto& [id, piece] : RoomFurnitureCfgManager::Instance().TableDataDict()) {
        // Pieces with a group of 0 or less belong to no batch and are left out altogether. Of five
        // rows, one with group 0 and one an addition, four are kept and RoomTotalFurnitrueNum
        // becomes 3.
        if (piece->room != RoomId || piece->group <= 0) continue;
        RoomFurnitureConfigs.push_back(piece);
        if (static_cast<FurnitrueType>(piece->type) == FurnitrueType::Addition) {
            AdditionFurnitrues->push_back(id);
        } else {
            ++RoomTotalFurnitrueNum;
        }
    }
}

void Room::InitBatchFurnitrus() {
    for (const auto& piece : RoomFurnitureConfigs) {
        if (piece->group == CurrentFurnishBatch) CurrentBatchFurnitrues->push_back(piece->id);
    }
}

// Read when it is asked for, as its name follows the language.
std::vector<RewardItem> Room::Rewards() const {
    // Another reward type, or a style without a row, gives an empty list and no error.
    if (RoomCfg->rewardType != FacilityReward) return {};
    const auto style = FacilityChangeCfgManager::Instance().GetConfigByID(RoomCfg->rewardId);
    if (!style) return {};
    return {RewardItem(style->id, 1, GamePicture(style->icon), style->name, RewardType::Facility)};
}

std::shared_ptr<RoomData> Room::Room2RoomData() const {
    // The lists are handed over as they are, shared with the record, while the numbers and flags
    // are copied and must be brought over again after a change.
    return std::make_shared<RoomData>(RoomData{.RoomId = RoomId,
                                               .Batch = CurrentFurnishBatch,
                                               .Complete = FurnishComplete,
                                               .ReceiveReward = ReceivedRewad,
                                               .BatchFurnitrues = CurrentBatchFurnitrues,
                                               .Furnitrues = RoomFurnitrues,
                                               .AdditionFurnitrues = AdditionFurnitrues,
                                               .Options = Options});
}

bool Room::PalaceAFurnitrue(int furnitureId, int id) {
    if (furnitureId == 0) return false;
    if (std::erase(*CurrentBatchFurnitrues, furnitureId) == 0) std::erase(*AdditionFurnitrues, furnitureId);
    // A restyled piece is already listed; adding it again would raise the count of placed pieces.
    if (!HadPalaceFurniture(furnitureId)) RoomFurnitrues->push_back(furnitureId);
    FurnitureOptions(furnitureId, id);

    const bool beginsBatch = CurrentBatchFurnitrues->empty();
    // When the only piece left of batch 2 is placed, the number becomes 3 and the pieces of group
    // 3 are listed. If there are none the list stays empty, and the answer is true all the same.
    if (beginsBatch) {
        ++CurrentFurnishBatch;
        InitBatchFurnitrus();
    }
    if (CurRoomFurnitureNum() == RoomTotalFurnitrueNum) FurnishComplete = true;

    // Sent for a restyling too, with an unchanged count, and before the FurnishProxy has saved.
    FurinshTaskProgressInfo progress;
    progress.id = progress.RoomId = RoomId;
    progress.Progress = CurRoomFurnitureNum();
    Raise(GameEventType::Task_TaskDataProgress, TaskType::Furnish, progress);
    return beginsBatch;
}

bool Room::HadPalaceFurniture(int furnitureTypeId) const {
    return std::ranges::count(*RoomFurnitrues, furnitureTypeId) > 0;
}

void Room::FurnitureOptions(int furnitureId, int id) {
    // Other kinds have no look to choose, so their `id` is not kept.
    if (!IsFurnitureOfType(furnitureId, FurnitrueType::Option)) return;
    FurnitureData& option = OptionFor(furnitureId);
    option.ResId = id;
    ++option.Count;
}

void Room::UnlockFurnish(int furnitureId) {
    // An id without a row is passed over, so that no entry for an unknown piece gets into the
    // save.
    if (RoomFurnitureCfgManager::Instance().GetConfigByID(furnitureId)) OptionFor(furnitureId).Paid = true;
}

bool Room::FurnitrueUnlock(int furnitureId) const {
    const auto option = OptionOf(furnitureId);
    return option && option->Paid;
}

std::shared_ptr<FurnitureData> Room::OptionOf(int furnitureId) const {
    const auto found = std::ranges::find(*Options, furnitureId, &FurnitureData::FurnitureId);
    return found == Options->end() ? nullptr : *found;
}

FurnitureData& Room::OptionFor(int furnitureId) {
    if (const auto option = OptionOf(furnitureId)) return *option;
    // A new entry starts as paid, so a piece that is given a style without a payment counts as
    // unlocked from then on. The reference stays valid when the list grows, because the list holds
    // pointers.
    return *Options->emplace_back(
        std::make_shared<FurnitureData>(FurnitureData{.FurnitureId = furnitureId, .Paid = true}));
}

void Room::GetReward() {
    // Only books the reward, and must be set before the record is updated from this room.
    ReceivedRewad = true;
    PlayerFurnishInfo::UpdateRoomData(*this);
    UserDataManager::Instance().SerializeFurnishData();
}

int Room::NextRoomId() const {
    const auto isPlaced = [this](const auto& piece) { return HadPalaceFurniture(piece->id); };
    // The pieces looked through include additions. With three normal pieces and one addition,
    // placing the three completes the room, but the answer stays 0 until the addition is placed
    // too.
    return FurnishComplete && std::ranges::all_of(RoomFurnitureConfigs, isPlaced) ? RoomCfg->nextRoom : 0;
}

}  // namespace Game

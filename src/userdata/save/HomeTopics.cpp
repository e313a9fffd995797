/*
 * Moves the furnishing and the planting topics between their stores and their save records. Each
 * Collect builds a whole record from the store, and the matching reader gets a record from
 * DeserializeData and passes it on through the setters. A member has to appear in both directions:
 * left out of Collect it is saved with its default, left out of the reader it is lost on loading.
 */
#include "userdata/PlantDataInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/save/Loading.h"

// From the stores to the records of HomeRecords.h, and back.
namespace Game::inline Module::inline UserSystem {
namespace {

/// The live room takes these lists over and appends to them.
template <class... Lists>
void MakeIfMissing(std::shared_ptr<Lists>&... lists) {
    ((lists = lists ? lists : std::make_shared<Lists>()), ...);
}

}  // namespace

UserFurnishData UserFurnishDataFactory::Collect() {
    // Designated initialisers have to follow the order in which the record declares its members.
    return {.CurrentRoomId = PlayerFurnishInfo::CurrentRoomId(),
            .RoomDatas = PlayerFurnishInfo::Rooms(),
            .PaidFurniures = PlayerFurnishInfo::PaidFurnitures(),
            .RaffleEndTime = PlayerFurnishInfo::RaffleEndTime(),
            .GoldRaffleEndTime = PlayerFurnishInfo::GoldRaffleEndTime(),
            .LastRaffleResetTime = PlayerFurnishInfo::LastRaffleResetTime(),
            .FreeRaffleCount = PlayerFurnishInfo::FreeRaffleCount(),
            .RoomToAnnounce = PlayerFurnishInfo::RoomToAnnounce()};
}

void UserDataManager::DeserializeFurnishData() {
    const auto record = DeserializeData<UserFurnishDataFactory>();
    // Without a record the store keeps what it starts with; DeserializeData has already set
    // loadChangedSave_.
    if (!record) return;

    PlayerFurnishInfo::SetCurrentRoomData(record->CurrentRoomId);
    PlayerFurnishInfo::SetRoomToAnnounce(record->RoomToAnnounce);
    for (const auto& room : record->RoomDatas) {
        // The record is const, but its rooms are reached through pointers, so their lists can
        // still be filled in. A room saved without Options gets an empty list here, while one that
        // has three options keeps that list.
        MakeIfMissing(room->BatchFurnitrues, room->Furnitrues, room->AdditionFurnitrues, room->Options);
        PlayerFurnishInfo::AddARoomData(room);
    }
    for (const int id : record->PaidFurniures) PlayerFurnishInfo::AddPaidItem(id);
    PlayerFurnishInfo::SetRaffleEndTime(record->RaffleEndTime);
    PlayerFurnishInfo::SetGoldRaffleEndTime(record->GoldRaffleEndTime);
    PlayerFurnishInfo::SetRaffleResetTime(record->LastRaffleResetTime);
    PlayerFurnishInfo::SetFreeRaffleCount(record->FreeRaffleCount);
}

UserPlantData PlantUserDataFactory::Collect() {
    return {.PlantSeedCount = PlantDataInfo::PlantSeedCount(),
            .PlantLevel = PlantDataInfo::PlantLevel(),
            .Fields = PlantDataInfo::Fields(),
            .SeedNumRecoveryTime = PlantDataInfo::SeedNumRecoveryTime(),
            .LastReceiveDiamondTime = PlantDataInfo::LastReceiveTime(),
            .FrenzyEndTime = PlantDataInfo::FrenzyEndTime()};
}

void UserDataManager::DeserializePlantData() {
    auto record = DeserializeData<PlantUserDataFactory>();
    if (!record) return;

    // Fields is moved out, so it must not be read from the record after this line; the other
    // members stay valid.
    PlantDataInfo::SetAllFields(std::move(record->Fields));
    PlantDataInfo::SetPlantSeedCount(record->PlantSeedCount);
    PlantDataInfo::SetPlantLevel(record->PlantLevel);
    // Two members go through setters of other names: SeedNumRecoveryTime here and
    // LastReceiveDiamondTime on the next line.
    PlantDataInfo::SetLastRecoveryTime(record->SeedNumRecoveryTime);
    PlantDataInfo::SetLast2ReceiveTime(record->LastReceiveDiamondTime);
    PlantDataInfo::SetFrenzyEndTime(record->FrenzyEndTime);
}

}  // namespace Game::inline Module::inline UserSystem

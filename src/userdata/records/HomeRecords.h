#pragma once

#include <cstdint>

#include "userdata/records/UserData.h"

// The rooms and the planting garden.
namespace Game::inline Module::inline UserSystem {

/// The look chosen for one piece of furniture.
struct FurnitureData {
    int FurnitureId = 0;
    int ResId = 0;
    bool Paid = false;
    int Count = 0;
    FIELDS(FurnitureData, FurnitureId, ResId, Paid, Count)
};

/// How far one room is furnished. The lists are those of the live room, so its changes are saved without a copy.
struct RoomData {
    int RoomId = 0;
    int Batch = 0;
    bool Complete = false;
    bool ReceiveReward = false;
    SharedList<int> BatchFurnitrues;
    SharedList<int> Furnitrues;
    SharedList<int> AdditionFurnitrues;
    std::shared_ptr<RecordList<FurnitureData>> Options;
    FIELDS(RoomData, RoomId, Batch, Complete, ReceiveReward, BatchFurnitrues, Furnitrues, AdditionFurnitrues, Options)
};

struct UserFurnishData : UserData {
    int CurrentRoomId = 0;
    RecordList<RoomData> RoomDatas;
    std::vector<int> PaidFurniures;
    int64_t RaffleEndTime = 0;
    int64_t GoldRaffleEndTime = 0;
    int64_t LastRaffleResetTime = 0;
    int FreeRaffleCount = 0;
    int RoomToAnnounce = 0;
    FIELDS(UserFurnishData, CurrentRoomId, REQUIRED(RoomDatas), PaidFurniures, RaffleEndTime, GoldRaffleEndTime,
           LastRaffleResetTime, FreeRaffleCount, LOCAL(RoomToAnnounce))
};

/// One field of the planting garden.
struct Field {
    int Id = 0;
    int Level = 0;  ///< of its crop, 0 when it is empty
    bool Unlock = false;
    FIELDS(Field, Id, Level, Unlock)
};

struct UserPlantData : UserData {
    int PlantSeedCount = 0;
    int PlantLevel = 0;
    std::vector<Field> Fields;
    int64_t SeedNumRecoveryTime = 0;
    int64_t LastReceiveDiamondTime = 0;
    int64_t FrenzyEndTime = 0;
    FIELDS(UserPlantData, PlantSeedCount, PlantLevel, Fields, SeedNumRecoveryTime, LastReceiveDiamondTime,
           FrenzyEndTime)
};

}  // namespace Game::inline Module::inline UserSystem

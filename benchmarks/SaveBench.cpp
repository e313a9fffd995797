/*
 * Times the saving and the loading of a very large player's progress. `PlayForAYear` fills the
 * user data through the same Player classes that hold it in the game, then saves it. `WholeSave`
 * goes on to serialize that data again and again, while `LoadSave` starts a new run each time and
 * reads it back.
 */
#include "Figure.h"
#include "config/TaskTables.h"
#include "core/resources/AssetBundleManager.h"
#include "engine/app/Frame.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/UserDataManager.h"
#include "userdata/WorldFacilityTemplate.h"

namespace Game {
namespace {

// How many facilities the year's world holds; `LoadSave` measures the template against the same
// number.
constexpr size_t Facilities = 300;

void FurnishRooms(int rooms, int piecesEach) {
    // Piece ids are built from the room's: room 101 holds 10100 to 10129 when it gets 30 pieces,
    // with options 101000 to 101290 in tens. More than 100 pieces would run into the ids of the
    // next room.
    for (int id = 101; id <= 100 + rooms; ++id) {
        const RoomProgress room{.RoomId = id};
        for (int piece = id * 100; piece < id * 100 + piecesEach; ++piece) {
            // The room is const, yet its lists can be filled because they are reached through
            // pointers.
            room.RoomFurnitrues->push_back(piece);
            room.Options->push_back(std::make_shared<FurnitureData>(FurnitureData{piece, piece * 10, true, 1}));
            PlayerFurnishInfo::AddPaidItem(piece * 10);
        }
        PlayerFurnishInfo::AddARoomData(std::make_shared<RoomData>(RoomData{.RoomId = id}));
        PlayerFurnishInfo::UpdateRoomData(room);
    }
}

/// A new player after a year of play, with far more tasks, levels and rooms than the game has so far.
void PlayForAYear() {
    AssetBundleManager::Instance().InitAssetBundleManager();
    UserDataManager::Instance().DeserializeAllUserDatas();

    for (int i = 1; i <= 2000; ++i) {
        PlayerTaskInfo::AddFinishedTaskId(3020000 + i);
        PlayerTaskInfo::AddFinishedStoryId(9000 + i);
        PlayerMatchInfo::AddEnteredInstanceID(i);
    }
    for (int i = 1; i <= 500; ++i) {
        PlayerPackageInfo::AddPackageItem(1020000 + i, i);
        PlayerBuildingInfo::AddAOptionId(4030000 + i);
        PlayerClothesInfo::ClothesData()->ClothesList.push_back(20000 + i);
    }
    // Runs until the world holds enough facilities instead of a fixed number of times, as the
    // loaded data may already contain some. A guid that is taken does not make the dictionary
    // grow, and the loop simply goes on to the next.
    for (int guid = 1; PlayerFacilityInfo::FacilityModelDict().size() < Facilities; ++guid) {
        PlayerFacilityInfo::AddWorldFacilityItem(guid,
                                                 std::make_shared<MapFacilityData>(MapFacilityData{.GUID = guid}));
        PlayerFacilityInfo::AddCurrentOptionForGroup(4030000 + guid, 4020000 + guid);
    }
    for (const auto& [id, row] : TaskDailyCfgManager::Instance().TableDataDict()) {
        PlayerTaskInfo::AddTaskDailyItem({.Id = id});
    }
    FurnishRooms(20, 30);
    // Puts the year on disk, where `LoadSave` reads it from.
    UserDataManager::Instance().SaveNow();
}

/// What the frame pays; the disk is the writer's business.
void WholeSave(benchmark::State& state) {
    const Sandbox sandbox;
    PlayForAYear();
    for (auto _ : state) {
        UserDataManager::Instance().SerializeAllUserDatas(false);
        Frame::Run();
    }
}
BENCHMARK(WholeSave);
const Figure saving("a frame that saves a year's progress", Milliseconds("WholeSave"), AtMost(8));

void LoadSave(benchmark::State& state) {
    Sandbox sandbox;
    PlayForAYear();
    // Has to be above zero, since it is also the step of the loop below. With 120 in the template,
    // that loop reads it twice more, at 120 and 240, and stops at 360.
    const size_t inTemplate = LoadWorldFacilityTemplate().size();
    for (auto _ : state) {
        state.PauseTiming();
        // A fresh run and its asset bundles come before each load, with the clock stopped, so that
        // only reading the progress is timed.
        sandbox.NewRun();
        AssetBundleManager::Instance().InitAssetBundleManager();
        state.ResumeTiming();

        UserDataManager::Instance().DeserializeAllUserDatas();
        // While the world is smaller than a year's, reading it again makes up the difference.
        for (size_t read = inTemplate; read < Facilities; read += inTemplate) LoadWorldFacilityTemplate();
    }
}
BENCHMARK(LoadSave);
const Figure loading("loading a year's progress", Milliseconds("LoadSave"), AtMost(100));

}  // namespace
}  // namespace Game

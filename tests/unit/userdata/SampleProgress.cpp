/*
 * Fills the stores with fixed sample values, one group of stores per helper, and then plays a
 * player who has paid for two things without finishing them. The values end up in the golden texts
 * of the save and the upload, so changing one here changes those texts too. Within a helper the
 * order matters where a later call works on a record that an earlier one has stored.
 * PayForUnfinishedThings builds on MakeSampleProgress, whose open task it pays for.
 */
#include "unit/userdata/SampleProgress.h"

#include "userdata/ADDataInfo.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/MemoryDataInfo.h"
#include "userdata/PlantDataInfo.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerCameraInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerCloudInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerSceneEffectInfo.h"
#include "userdata/PlayerSettingInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/RoomStoreInfo.h"
#include "userdata/ShopDataInfo.h"

namespace Game {
namespace {

// Moves a record into shared ownership, the form in which many of the stores take their records.
template <class T>
std::shared_ptr<T> Shared(T record) {
    return std::make_shared<T>(std::move(record));
}

void FillPlayer() {
    PlayerBaseInfo::SetUserID("user-7");
    PlayerBaseInfo::SetDeviceId("device-8");
    PlayerBaseInfo::SetClientVersion("1.2.3");
    PlayerBaseInfo::SetCacheFileCreateTime(1700000000123);
    PlayerBaseInfo::BindPhone("5550100");
    // The quotes have to be escaped in JSON, and the flower takes four bytes in UTF-8, so this
    // name also tests how text is written. Role 2 comes before role 1, so the ids do not arrive
    // sorted.
    PlayerBaseInfo::SetRoleName(2, "小\"花\"🌸");
    PlayerBaseInfo::SetRoleName(1, "Fern");
    PlayerBaseInfo::SetEnterGameNumber(9);
    PlayerBaseInfo::SetUserEvaluated(true);

    PlayerResourceInfo::AddResource(ResourceType::Gold, 1000);
    PlayerResourceInfo::SetUnLimitPowerStartTime(1800000001);
    // Too large for 32 bits, as is the creation time above: a member narrowed to int would show in
    // the golden file.
    PlayerResourceInfo::SetUnLimitPowerTime(5000000000);
    PlayerResourceInfo::SetPowerADPlayTimes(2);
    PlayerResourceInfo::SetPrePowerRecoveryTime(PlayerResourceInfo::NoRecovery);

    PlayerMatchInfo::SetInstanceLevelID(12);
    PlayerMatchInfo::SetClothRewardID(-1);
    PlayerMatchInfo::SetInstanceEnteredState(true);
    PlayerMatchInfo::SetWinTimes(3);
    PlayerMatchInfo::AddEnteredInstanceID(11);
    PlayerMatchInfo::Owed() = {.yurbel = 1, .gold = 90};

    PlayerSettingInfo::SetSoundMute(true);
    PlayerSettingInfo::SetLanguageType(LanguageType::Chinese);
    PlayerAvatarInfo::SetAvatarId(202);
    PlayerAvatarInfo::AddOrUnlockAnAvatarFrame(309);
    PlayerClothesInfo::ClothesData()->TakeBrandRewarLt = {1};
    PlayerClothesInfo::ClothesData()->SuitRedDotLt = {2};
    BeginnerTutorialDataInfo::Add2OpenedList("PlantMediator");
    BeginnerTutorialDataInfo::AddIdToHadOpenList(41);
}

void FillTasks() {
    auto open = std::make_shared<PlayerTaskInfo::TaskMap>();
    (*open)[3020005] = Shared(TaskData{3020005, 1, 2, 3, 9001, 9002, {3020006}, false, true, false, true});
    PlayerTaskInfo::SetUserTaskInfo(3010002, open);
    // The chapter has to be set first, since points for any chapter but the current one are
    // ignored.
    PlayerTaskInfo::AddChapterPoint(3010002, 4);
    PlayerTaskInfo::SetIsChapterStoryFinished(true);
    PlayerTaskInfo::AddFinishedTaskId(3020001);
    PlayerTaskInfo::AddFinishedStoryId(9000);
    PlayerTaskInfo::GotRewardIndexList().push_back(0);

    // Filled by hand and not with Init, which would take the count from the backpack. Item 501
    // gets there only later, in FillShops, and then with 4, not 6.
    TaskDaily collecting;
    collecting.Id = 1;
    collecting.Current = 6;
    collecting.HadReceiveReward = true;
    PlayerTaskInfo::AddTaskDailyItem(collecting);
    PlayerTaskInfo::SetTaskDailiesRefrenshTime(1800000002);
    PlayerTaskInfo::SetRoomTaskRefreshTime(1800000003);
    PlayerTaskInfo::SetRoomTaskDatas(Shared(RecordList<RoomTaskData>{
        Shared(RoomTaskData{7, 30, true, false, RoomtaskConfig{7, "Clear pears", 2, 5, 30, 1, 10}})}));
    PlayerTaskInfo::SetLastShowChapterData(Shared(ShowChapterData{3010001, 20, 19}));

    PlayerStoryInfo::SetUserAutoPlayBtnStatus(2);
    MemoryDataInfo::SetMemoryData({Shared(MemoryData{1, false}), Shared(MemoryData{2, false})});
    MemoryDataInfo::MemoryDataUnlock(2);
}

void FillWorld() {
    PlayerFacilityInfo::ChangeFacilityActive(1, true);
    PlayerFacilityInfo::ChangeFacilityActive(3, false);
    // Group 4020001 has 11 as its default option in the sample content, so 12 can only come from a
    // stored choice. The same option goes to the building store in the next line.
    PlayerFacilityInfo::AddCurrentOptionForGroup(12, 4020001);
    PlayerBuildingInfo::AddAOptionId(12);
    PlayerBuildingInfo::AddSpBuildingId(90);
    PlayerRoleAndNPCInfo::SetCharacterData(
        Shared(CharacterData{1, "Heroine", "Fern", {1.5f, -2, 0}, {0, 105, 0}, {1, 1, 1}}));
    // 0.1 has no exact binary form, unlike 1.5 or 2.25 in the records around it, so this value
    // shows how floats are rounded when written.
    PlayerCameraInfo::SetCameraPosition({0.1f, 7, -30});
    // Assigned as a whole, because what the accessor returns can also be empty: a test resets it
    // to imitate stores that are no longer filled.
    PlayerCloudInfo::CloudVisibleDic() = CloudVisibleMap{{"2", true}, {"1", false}};
    PlayerSceneEffectInfo::AddSceneEffectToModelDict(
        Shared(SceneEffectModel{5, "Fireflies", true, false, {1, 2.25f, 3}}));
}

void FillHome() {
    RoomProgress room{.RoomId = 101, .CurrentFurnishBatch = 2, .FurnishComplete = true};
    PlayerFurnishInfo::AddARoomData(Shared(RoomData{.RoomId = 101}));
    // RoomProgress makes its lists itself, as the initializer above names none, and holds them
    // through pointers. The stored room and this local one are to share them, so the pushes below
    // have to show up in the save. If storing copied the lists, 21, 22, 23 and the option would be
    // missing from the golden file.
    PlayerFurnishInfo::UpdateRoomData(room);
    // Only now, since what a room does to its lists must reach the save without another call.
    room.CurrentBatchFurnitrues->push_back(21);
    room.RoomFurnitrues->push_back(22);
    room.AdditionFurnitrues->push_back(23);
    room.Options->push_back(Shared(FurnitureData{22, 221, true, 1}));
    PlayerFurnishInfo::SetCurrentRoomData(101);
    PlayerFurnishInfo::AddPaidItem(221);
    PlayerFurnishInfo::SetRaffleEndTime(1800000004);
    PlayerFurnishInfo::SetGoldRaffleEndTime(1800000005);
    PlayerFurnishInfo::SetRaffleResetTime(1800000006);
    PlayerFurnishInfo::SetFreeRaffleCount(2);
    PlayerFurnishInfo::SetRoomToAnnounce(102);

    // Both fields have to exist before field 2 is unlocked and planted with crop 4. Field 1 stays
    // as it was made, so the save holds one field of each sort.
    PlantDataInfo::SetAllFields({{.Id = 1}, {.Id = 2}});
    PlantDataInfo::UnlockAField(2);
    PlantDataInfo::FieldPlantCrop(2, 4);
    PlantDataInfo::SetPlantSeedCount(17);
    PlantDataInfo::SetPlantLevel(5);
    PlantDataInfo::SetLastRecoveryTime(1800000007);
    PlantDataInfo::SetLast2ReceiveTime(1800000008);
    PlantDataInfo::SetFrenzyEndTime(1800000009);
}

void FillShops() {
    PlayerPackageInfo::AddPackageItem(501, 4);  // the fruit that the daily task collects

    ShopDataInfo::AddShopGoods(Shared(ShopData{10010001, 3, ChargeLimitType::EveryDay}));
    // Works on the goods just added, whose record was made with 3, so the two calls cannot change
    // places.
    ShopDataInfo::SetGoodsItemPurchasingCount(10010001, 2);
    const VipRights subscription{60, VipRightType::Composite, false, 29, 0, 1};
    const auto right = Shared(VipRights{61, VipRightType::FirstCharge_Add, true, 1, 20, 3});
    ShopDataInfo::SetVipShopData(Shared(ShopVip{subscription, 1800000010, 1800000011, {right}, VipPhaseState::Renew}));
    ShopDataInfo::AddATrial(60);
    ShopDataInfo::AddPurchasedGift(10010005);
    ShopDataInfo::SetFirstEnterTime(1700000000);
    ShopDataInfo::SetLastRefrenshGoodsTime(1800000012);
    ShopDataInfo::SetGiftBagEndTime(1800000013);
    ShopDataInfo::SetHadShowRedDotTips(true);
    ShopDataInfo::SetPurchaseOpen(true);
    ShopDataInfo::AddGrantedTransaction("order-1");

    // The same id goes in twice, so the golden file also pins what the store makes of a repeated
    // record.
    RoomStoreInfo::AddADRecord({.Id = 1002});
    RoomStoreInfo::AddADRecord({.Id = 1002});
    RoomStoreInfo::SetCurGoods({Shared(RoomStoreGoodData{.Id = 1001}), Shared(RoomStoreGoodData{.Id = 1002})});
    RoomStoreInfo::SetNextRefreshTime(1800000014);

    ADDataInfo::SetADList({{8010001, 5}});
    // Changes the entry that the list above has brought in with 5, so the list has to be set
    // first.
    ADDataInfo::SetAdTimes(8010001, 4);
    ADDataInfo::SetRefrenshTime(1800000015);
}

}  // namespace

// Meant for one call on a freshly started player. Gold and backpack items are added to what is
// already there, so a second call would give other amounts than the golden files hold.
void MakeSampleProgress() {
    FillPlayer();
    FillTasks();
    FillWorld();
    FillHome();
    FillShops();
}

// Each price is taken from the balance and noted for the refund with the same currency and amount,
// here 2 and 15. The two must agree, or the balance after a restart would differ and paying again
// would not give the same save. The player also has to own that much beforehand: spending stops at
// 0, while the refund returns the full price.
void PayForUnfinishedThings() {
    PlayerResourceInfo::ReduceResource(ResourceType::Yurbel, 2);
    PlayerTaskInfo::AddAHadPayTaskId({3020005, static_cast<int>(ResourceType::Yurbel), 2});

    PlayerResourceInfo::ReduceResource(ResourceType::Diamond, 15);
    // The default of group 4020002 is 21, so option 22 is a real choice for the next start to
    // revert.
    PlayerFacilityInfo::AddCurrentOptionForGroup(22, 4020002);
    PlayerBuildingInfo::AddAOptionId(22);
    PlayerStoryInfo::AddAUnfinishedStoryOption({9001, 4020002, static_cast<int>(ResourceType::Diamond), 15});
    PlayerStoryInfo::AddAFacilityGUID(3);
}

}  // namespace Game

/*
 * Books items gained and spent. Each handler looks up the item's type, changes the stored package,
 * saves it and only then raises User_UpdatePackageInfo, so listeners find the new state. Progress
 * reports to the tasks come last.
 */
#include "economy/BackpackProxy.h"

#include "config/EconomyTables.h"
#include "engine/base/Console.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

using Event = GameEventType;

// An unknown id gives nullopt, and both handlers then drop the change before anything is booked.
std::optional<PackageItemType> TypeOf(int id) {
    if (const auto item = ItemsCfgManager::Instance().GetConfigByID(id)) return PackageItemType{item->type};
    Console::Error("The backpack knows no item {}", id);
    return std::nullopt;
}

void ReportDaily(TaskDailyType type, int count) {
    Raise(Event::Task_UpdateTaskDailyProgress, type, count);
}

}  // namespace

void BackpackProxy::OnRegister() {
    subscriptions_.Add(Event::User_AddPackageItem, Bind(this, &BackpackProxy::OnAddPackageItem));
    subscriptions_.Add(Event::User_ReducePackageItem, Bind(this, &BackpackProxy::OnReducePackageItem));
}

void BackpackProxy::UseItem(int itemId, int num) {
    Raise(Event::MainView_UnLimitPowerItemUse, num, itemId);
}

void BackpackProxy::OnAddPackageItem(int id, int num) {
    const auto type = TypeOf(id);
    if (!type) return;
    // Auto items take effect on receipt: they skip the store, the save and the update event.
    if (type == PackageItemType::Auto) return UseItem(id, num);

    PlayerPackageInfo::AddPackageItem(id, num);
    UserDataManager::Instance().SerializePackageData();
    Raise(Event::User_UpdatePackageInfo, id, num);
    if (type == PackageItemType::Material) ReportDaily(TaskDailyType::CollectFruit, 0);
}

void BackpackProxy::OnReducePackageItem(int id, int num) {
    // These cases end before the type lookup, so they write no console error.
    if (id == 0 || num == 0 || !StoreHelpers::FindBy(PackageItems(), &PackageItem::ItemTypeID, id)) return;
    const auto type = TypeOf(id);
    if (!type) return;

    PlayerPackageInfo::UsePackageItem(id, num);
    UserDataManager::Instance().SerializePackageData();
    Raise(Event::User_UpdatePackageInfo, id, num);
    if (type == PackageItemType::EliminateProps_Active || type == PackageItemType::EliminateProps_Passive) {
        ReportDaily(TaskDailyType::UseProps, 1);
    }
    if (type == PackageItemType::Material) ReportDaily(TaskDailyType::CollectFruit, 0);

    // Room tasks hear of every type that gets this far, with the full num; the daily reports above
    // depend on the type.
    RTUseItem used;
    used.Id = id;
    used.Count = num;
    Raise(Event::Task_RoomTaskProgressUpdate, RoomTaskType::UseItem, used);
}

}  // namespace Game

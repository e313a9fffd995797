/*
 * Describes one reward, from its id and icon to its handing over. The constructors fill it from
 * the item tables, a room store row or ready-made values, and `Receive` announces it as an event
 * instead of changing any balance itself. A replacement icon can bring a UI package, which stays
 * loaded as long as a reward holds it.
 */
#include "core/types/RewardItem.h"

#include "config/EconomyTables.h"
#include "core/events/EventCenter.h"
#include "core/types/Pictures.h"
#include "core/ui/FairyItemBase.h"
#include "core/ui/UIManager.h"

namespace Game {
namespace {

constexpr int RoomstoreClothes = 2;

}  // namespace

/// One user of a UI package.
class RewardItem::PackageHold {
public:
    // Each load is matched by one removal in the destructor, which is why a hold cannot be copied.
    explicit PackageHold(std::string name) : name_(std::move(name)) { manager_->LoadPackageAsset(name_); }
    PackageHold(const PackageHold&) = delete;
    PackageHold& operator=(const PackageHold&) = delete;
    ~PackageHold() {
        // The reference may be empty by now if the manager went first.
        if (manager_) manager_->RemovePackageAssets(name_);
    }

private:
    Ref<UIManager> manager_ = &UIManager::Instance();
    std::string name_;
};

RewardItem::RewardItem(int id, int count) : Id(id), Count(count) {
    // Id 0 stands for no reward: it gets no icon, and `Receive` adds no package item for it.
    if (id == 0) return;
    if (IsUserResource()) {
        ItemIcon = FairyItemBase::GetCommonResIcon(static_cast<ResourceType>(id), true);
    } else if (const auto item = ItemsCfgManager::Instance().GetConfigByID(id)) {
        ItemIcon = GamePicture(item->icon);
        autoUse_ = static_cast<PackageItemType>(item->type) == PackageItemType::Auto;
        // The third parameter is read only if there is one: {5, 1, 30} gives 30, {5, 1} leaves
        // `Time` alone.
        if (autoUse_ && item->itemParams.size() > 2) Time = item->itemParams[2];
    }
}

RewardItem::RewardItem(const RoomstoreConfig& config, int count)
    : Id(config.itemId),
      ItemIcon(config.itemType == RoomstoreClothes ? SmallClothesPicture(config.picRes) : GamePicture(config.picRes)),
      Count(count) {}

RewardItem::RewardItem(int id, int count, std::string icon, std::string name, RewardType type)
    : Id(id), ItemIcon(std::move(icon)), Count(count), ItemName(std::move(name)), ItemType(type) {}

void RewardItem::SetReplaceAward(std::string icon, const std::string& iconPackage) {
    OriginIcon = std::move(icon);
    // The new package is loaded before the old hold is let go, so naming the same one again does
    // not unload it in between.
    if (!iconPackage.empty()) _iconPackage = std::make_shared<PackageHold>(iconPackage);
    NeedExchange = true;
}

void RewardItem::Receive() const {
    const EventCenter& events = EventCenter::Instance();
    if (IsUserResource()) {
        events.TriggerEvent(GameEventType::MainView_AddUserResource, static_cast<ResourceType>(Id), Count);
    } else if (Id != 0) {
        events.TriggerEvent(GameEventType::User_AddPackageItem, Id, Count);
    }
}

void RewardItem::Destroy() {
    Id = Count = 0;
    NeedExchange = false;
    ItemIcon.clear();
    // Gives up this reward's share; the package is released with the last holder.
    _iconPackage.reset();
}

}  // namespace Game

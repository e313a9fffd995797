#pragma once

#include <memory>
#include <string>

#include "core/types/ResourceType.h"
#include "core/types/RewardTypes.h"

namespace Game {

struct RoomstoreConfig;

/// One reward as it is granted and shown. Whoever grants builds these, calls `Receive` on each, and then usually raises
/// `UICommon_ShowRewardWindow` with the list. It is a value: lists of it are copied freely.
class RewardItem {
public:
    RewardItem() = default;
    /// A resource or an item, with its icon.
    RewardItem(int id, int count);
    RewardItem(ResourceType type, int count) : RewardItem(static_cast<int>(type), count) {}
    RewardItem(const RoomstoreConfig& config, int count);
    /// For what is only shown here and granted by its own module: clothes and facility options.
    RewardItem(int id, int count, std::string icon, std::string name, RewardType type);

    bool IsUserResource() const { return IsResourceId(Id); }
    bool AutoUse() const { return autoUse_; }

    /// The player first sees `icon`, which then turns into this reward. Its package, if one is named, stays loaded
    /// until the last copy of the record is gone or destroyed.
    void SetReplaceAward(std::string icon, const std::string& iconPackage);
    /// Books `Count` of `Id`: a resource to its balance, anything else to the backpack.
    void Receive() const;
    /// Leaves a record that grants and shows nothing.
    void Destroy();

    int Id = 0;  ///< of a resource, an item, a piece of clothing or a facility option; 0 for no reward
    std::string ItemIcon;
    int Count = 0;
    std::string ItemName;
    int Time = 0;  ///< for how many seconds an item that uses itself works
    RewardType ItemType = RewardType::UserResource;
    std::string OriginIcon;
    bool NeedExchange = false;

private:
    class PackageHold;

    std::shared_ptr<const PackageHold> _iconPackage;
    bool autoUse_ = false;
};

}  // namespace Game

#pragma once

#include <memory>

#include "core/ui/FairyItemBase.h"

namespace Game {

struct FurnitureChooseConfig;

/// How a look is obtained: it is free, bought with a resource, or unlocked by an ad.
enum class FurnitureItemType { Normal = 1, Gold = 2, AD = 3 };

/// One look in the option panel, which owns it: its icon, and what it asks for until the player owns it.
class FurnishOptionItemView final : public FairyItemBase {
public:
    void SetData(int id);
    void InitComplete() override;
    void UpdateState();

    int ItmeId() const { return _itemId; }
    bool IsSpecial() const { return ItemType != FurnitureItemType::Normal; }
    bool IsOwned() const;

    FurnitureItemType ItemType = FurnitureItemType::Normal;
    ResourceType CostType = ResourceType::None;
    int CostNum = 0;

private:
    int _itemId = 0;
    std::shared_ptr<const FurnitureChooseConfig> _config;
};

}  // namespace Game

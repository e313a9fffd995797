#pragma once

#include <algorithm>
#include <memory>

#include "config/EconomyTables.h"
#include "core/types/Pictures.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Label.h"

namespace Game {

/// One cell of the backpack: a pile of one item. The panel owns it.
class PackageItemView final : public FairyItemBase {
public:
    void SetData(std::shared_ptr<const ItemsConfig> item, int count) {
        item_ = std::move(item);
        count_ = count;
        SetDataComplete();
    }
    const ItemsConfig& Item() const { return *item_; }
    int Count() const { return count_; }
    /// An empty cell hides.
    void TakeOne() { SetData(item_, std::max(count_ - 1, 0)); }

    void InitComplete() override {
        const auto cell = _viewItem.As<UI::Label>();
        cell->SetIcon(GamePicture(item_->icon));
        cell->SetTitle(std::to_string(count_));
        cell->SetVisible(count_ > 0);
    }

private:
    std::shared_ptr<const ItemsConfig> item_;
    int count_ = 0;
};

}  // namespace Game

#pragma once

#include <memory>

#include "core/ui/FairyItemBase.h"
#include "core/ui/reddot/RedDotItem.h"

namespace Game {

class MemoriesProxy;
struct MemoryConfig;

/// One card of the gallery, whose panel owns it. A tap opens its picture, or says what unlocks it.
class MemoryItemView final : public FairyItemBase {
public:
    void SetData(int id, bool unlocked);

    void GetUIElement() override;
    void InitComplete() override;
    void OnDestory() override { redDot_->OnDestoryComponent(); }

private:
    void OnItemClick();

    int id_ = 0;
    bool unlocked_ = false;
    std::shared_ptr<const MemoryConfig> config_;
    Ref<MemoriesProxy> proxy_;
    Own<RedDotItem> redDot_ = MakeOwn<RedDotItem>();
};

}  // namespace Game

#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"

namespace Game {
struct RoomstoreConfig;
}

namespace Game::inline Module::inline SpecialShop {

/// The little shop with its five goods and the time until they change. `RoomStoreFaced` registers and removes it.
class RoomStoreMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "RoomStoreMediator";

    /// `isMain`: the main view has made way for it.
    explicit RoomStoreMediator(bool isMain) : FairyBase(NAME), isMain_(isMain) {}

    int ConfigId() const override { return 8010006; }
    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetMediatorData() override { SetDataComplete(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void ShowGoods();
    void GoodsRender(const Ref<UI::Component>& slot, const RoomstoreConfig& row, int adsWatched);
    void ShowTime() const;
    void OnClickBuyItem(int id);
    void OnClickBuyItemConfirm(int id);
    void OnClickClose();

    bool isMain_;
    Ref<UI::Component> view_;
    int timer_ = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline SpecialShop

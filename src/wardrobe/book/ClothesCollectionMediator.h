#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "userdata/BrandData.h"

namespace Engine::UI {
class List;
}

namespace Game {

/// The collection book: a tab for each brand, which glides aside and opens on the brand's suits. Progress, rewards and
/// red dots are the clothes model's. It lives from `UI_ShowClothesCollectView` to `UI_CloseClothesCollectView`.
class ClothesCollectionMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "ClothesCollectionMediator";

    ClothesCollectionMediator() : FairyBase(NAME) {}

    int ConfigId() const override { return 8010009; }

private:
    struct Tab {
        Ref<UI::Component> view;
        std::shared_ptr<BrandData> brand;  ///< none for a placeholder
    };

    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetMediatorData() override { SetDataComplete(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

    void InitBrandItemLt();
    void AddTab(const char* component, std::shared_ptr<BrandData> brand);
    void ShowBrandItem(int place);
    /// What changes when the reward is taken.
    static void ShowRewardState(const Tab& tab);
    Ref<UI::Widget> PlaceOf(int place) const;

    void OnClickBrand(int place);
    void OnTabOpened();
    void OnClickBackBtn();
    void OnBackBtnGone();
    void OnTabClosed();

    void OnClickBrandReward(int place);
    void OnTakeCollectRewardBack();
    void OnShowFirstBrand();

    std::vector<Tab> _allBrandCom;  ///< in the order of their places
    int _curClickIndex = 0;
    bool _showFlag = false;  ///< a tab is opening, open or closing
    bool isClosing_ = false;
    Ref<UI::List> suits_;
    Own<PanelCommonBase> frame_;
    Subscriptions subscriptions_;
};

}  // namespace Game

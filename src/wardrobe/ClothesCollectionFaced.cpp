#include "wardrobe/ClothesCollectionFaced.h"

#include "core/ui/MakeWindow.h"
#include "wardrobe/book/ClothesCollectRewarWindow.h"
#include "wardrobe/book/ClothesCollectionMediator.h"
#include "wardrobe/popups/ClohtesGetWayWindow.h"
#include "wardrobe/popups/ClothesGetWindow.h"

namespace Game {

using Event = GameEventType;

void ClothesCollectionFaced::OnRegister() {
    subscriptions_.Add(Event::UI_ShowClothesCollectView, Bind(this, &ClothesCollectionFaced::OnShowClothesCollectView));
    subscriptions_.Add(Event::UI_CloseClothesCollectView,
                       Bind(this, &ClothesCollectionFaced::OnCloseClothesCollectView));

    PopupManager& popups = PopupManager::Instance();
    popups.SetMaker(Popups::CollectReward, [](const std::shared_ptr<const BrandConfig>& brand) {
        return Popup{MakeWindow<ClothesCollectRewarWindow>(brand)};
    });
    popups.SetMaker(Popups::ClothesGetWay, [](int id) { return Popup{MakeWindow<ClohtesGetWayWindow>(id)}; });
    popups.SetMaker(Popups::ClothesGet, [](AddClothesWinodwFrom from, int id) {
        const auto window = MakeWindow<ClothesGetWindow>();
        return Popup{window, Bind(window, &ClothesGetWindow::SetData, from, id)};
    });
}

void ClothesCollectionFaced::OnShowClothesCollectView() {
    Open<ClothesCollectionMediator>();
    Raise(Event::MainView_MainViewMediatorNoTheTop);
}

void ClothesCollectionFaced::OnCloseClothesCollectView() {
    Close<ClothesCollectionMediator>();
    Raise(Event::MainView_MainViewMediatorTheTop);
}

}  // namespace Game

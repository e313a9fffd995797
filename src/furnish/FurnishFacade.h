#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

class FreeVoucherWindow;
class FurnishBuyTipWindow;
class FurnishProxy;
class FurnishRewardWindow;
class FurnishUnlockWindow;
class PlantIntroWindow;
class ScreenShotWindow;

/// The module of the rooms. It registers their model and that of the clothes, and opens the room, the choice of a
/// style, the room tasks, the wardrobe and the room's windows, of which each kind is open at most once.
class FurnishFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "FurnishFacade";

    FurnishFacade();
    ~FurnishFacade() override;

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildFurnishMediator(FurnishShowType type);
    void CloseFurnishMediator();
    void BuildFurnishOptionMediator(int furnishId, FurnishOpType type);
    void ShowClothesChangeView();
    void CloseClothesChangeView();

    Ref<FurnishProxy> _furnishProxy;
    Ref<FurnishRewardWindow> _rewardWindow;
    Ref<FurnishUnlockWindow> _tipsWindow;
    Ref<PlantIntroWindow> _introWindow;
    Ref<ScreenShotWindow> _screenShotWindow;
    Ref<FurnishBuyTipWindow> _furnishBuyTipsWnd;
    Ref<FreeVoucherWindow> _freeVoucherWindow;
    Subscriptions subscriptions_;
};

}  // namespace Game

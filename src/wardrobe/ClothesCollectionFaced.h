#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the book of collected clothes. It also supplies the three popups about clothes.
class ClothesCollectionFaced final : public ModuleFacade {
public:
    static constexpr const char* NAME = "ClothesCollectionFaced";

    ClothesCollectionFaced() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

private:
    void OnShowClothesCollectView();
    void OnCloseClothesCollectView();

    Subscriptions subscriptions_;
};

}  // namespace Game

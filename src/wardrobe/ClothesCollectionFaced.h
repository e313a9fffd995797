#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the book of collected clothes.
class ClothesCollectionFaced final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "ClothesCollectionFaced";

    ClothesCollectionFaced() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::UI_ShowClothesCollectView, GameEventType::UI_CloseClothesCollectView);
        HearWithoutAnswer(GameEventType::UI_CloseClothesCollectView);
    }
};

}  // namespace Game

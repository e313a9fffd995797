#pragma once

#include <array>
#include <cmath>
#include <compare>

#include "engine/scene/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// Where a renderer comes among those of its camera: the greater one is drawn later. Equal ones keep the scene's order.
/// Drawing and picking share it.
struct DrawOrder {
    enum Stage { Nowhere, World, WorldTop, OnTop };

    static DrawOrder Of(const Renderer& renderer, float z) {
        constexpr std::array<int, 6> RankOfLayer{2, 0, 1, 3, 4, 5};  // back to front, by the layer's id
        const bool isWorldTop = renderer.Owner().EngineLayer() == Layer::WorldTop;
        const Stage stage = isWorldTop ? WorldTop : World;
        return {renderer.IsAlwaysOnTop() ? OnTop : stage,
                RankOfLayer[static_cast<std::size_t>(renderer.GetSortingLayer())], renderer.SortingOrder(),
                std::isnan(z) ? 0 : -z};  // a sort needs real numbers
    }
    /// Behind all that is drawn.
    static DrawOrder Unseen() { return {}; }

    auto operator<=>(const DrawOrder&) const = default;

    Stage stage = Nowhere;
    int layer = 0;
    int order = 0;
    float nearness = 0;
};

}  // namespace Engine

#pragma once

#include <array>
#include <memory>

#include "engine/base/Math.h"
#include "engine/render/Texture.h"

namespace Engine {

/// A picture laid over a box in three by three cells, so that its borders need not stretch.
struct PictureGrid {
    std::shared_ptr<Texture> texture;  ///< none stands for plain white
    std::array<float, 4> xs{}, ys{};   ///< the lines between the cells
    std::array<float, 4> us{}, vs{};   ///< the same lines in the texture

    /// From 0 to 1; 0 outside the box. The texture keeps its pixels from then on.
    float AlphaAt(Vec2 point) const;
};

/// Lets through what lies on a shape, as far as that is opaque; reversed, all the rest.
struct Mask {
    PictureGrid shape;
    Affine windowToShape;
    bool reversed = false;
};

}  // namespace Engine

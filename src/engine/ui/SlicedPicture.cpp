#include "engine/ui/SlicedPicture.h"

#include <algorithm>
#include <array>

#include "engine/render/Batch.h"
#include "engine/ui/Widget.h"

namespace Engine::UI {
namespace {

/// The four lines that cut a stretch into its two borders and its middle.
std::array<float, 4> Cuts(float start, float length, float before, float after) {
    return {start, start + before, start + length - after, start + length};
}

}  // namespace

SlicedPicture SlicedPicture::Of(const Picture& picture) {
    const auto* sprite = dynamic_cast<const Sprite*>(&picture);
    return {picture.Region(), sprite ? sprite->Slices() : Borders()};
}

PictureGrid SlicedPicture::GridOver(const Rect& area) const {
    if (!region.texture || area.width <= 0 || area.height <= 0) return {};
    // An axis without borders is scaled as a whole, and the borders of the other go with it, so round ends stay round.
    const Vec2 both{borders.left + borders.right, borders.top + borders.bottom};
    float scale = both.y == 0 ? area.height / region.size.y : both.x == 0 ? area.width / region.size.x : 1;
    if (both.x > 0) scale = std::min(scale, area.width / both.x);
    if (both.y > 0) scale = std::min(scale, area.height / both.y);

    const Rect& uv = region.uv;
    const Vec2 toUv{uv.width / region.size.x, uv.height / region.size.y};
    return {region.texture, Cuts(area.x, area.width, borders.left * scale, borders.right * scale),
            Cuts(area.y, area.height, borders.top * scale, borders.bottom * scale),
            Cuts(uv.x, uv.width, borders.left * toUv.x, borders.right * toUv.x),
            Cuts(uv.y, uv.height, borders.top * toUv.y, borders.bottom * toUv.y)};
}

void SlicedPicture::Paint(const Painting& painting, const Rect& area, Color color) const {
    if (!region.texture || area.width <= 0 || area.height <= 0) return;
    const Engine::Paint paint = painting.With(color);
    if (borders.IsNone() || area.Size() == region.size) {
        return painting.batch.Add(region.texture, painting.toGlobal, area, region.uv, paint);
    }

    const auto [texture, xs, ys, us, vs] = GridOver(area);
    // Neighbouring cells share their corners exactly, so no seam shows at any scale.
    std::array<std::array<Vec2, 4>, 4> points;
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) points[row][column] = painting.toGlobal.Apply({xs[column], ys[row]});
    }
    for (int r = 0; r < 3; ++r) {
        for (int c = 0; c < 3; ++c) {
            if (ys[r + 1] <= ys[r] || xs[c + 1] <= xs[c]) continue;
            painting.batch.Add(texture, {points[r][c], points[r][c + 1], points[r + 1][c + 1], points[r + 1][c]},
                               {us[c], vs[r], us[c + 1] - us[c], vs[r + 1] - vs[r]}, paint);
        }
    }
}

}  // namespace Engine::UI

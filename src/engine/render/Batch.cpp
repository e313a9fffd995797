#include "engine/render/Batch.h"

#include <algorithm>

namespace Engine {
namespace {

constexpr float BrightnessSteps = 64;

/// Written so that what is not a number becomes 0.
std::uint8_t ToByte(float share) {
    return static_cast<std::uint8_t>((share > 0 ? (share < 1 ? share : 1) : 0) * 255 + 0.5f);
}

Batch::Bytes EffectsOf(const Paint& paint) {
    return {ToByte(paint.flash), ToByte(paint.brightness * (BrightnessSteps / 255)), ToByte(paint.grey),
            static_cast<std::uint8_t>(paint.additive ? 0 : 255)};
}

Corners<Vec2> CornersOf(const Affine& map, const Rect& area) {
    const Vec2 first = map.Apply(area.Position()), across = map.xAxis * area.width, down = map.yAxis * area.height;
    return {first, first + across, first + across + down, first + down};
}

Rect BoxAround(const Corners<Vec2>& c) {
    const float left = std::min(std::min(c[0].x, c[1].x), std::min(c[2].x, c[3].x));
    const float right = std::max(std::max(c[0].x, c[1].x), std::max(c[2].x, c[3].x));
    const float top = std::min(std::min(c[0].y, c[1].y), std::min(c[2].y, c[3].y));
    const float bottom = std::max(std::max(c[0].y, c[1].y), std::max(c[2].y, c[3].y));
    return {left, top, right - left, bottom - top};
}

Rect Intersect(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), top = std::max(a.y, b.y);
    const float right = std::min(a.x + a.width, b.x + b.width), bottom = std::min(a.y + a.height, b.y + b.height);
    return right > left && bottom > top ? Rect{left, top, right - left, bottom - top} : Rect{};
}

}  // namespace

Batch::Bytes Batch::Pack(Color color) {
    return {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)};
}

void Batch::Begin(Vec2 size) {
    size_ = size;
    background_ = {0, 0, 0, 1};
    used_ = 0;
    runs_.clear();
    clips_.clear();
    visible_ = {0, 0, size.x, size.y};
}

void Batch::Add(const TexturePointer& texture, const Affine& toWindow, const Rect& area, const Rect& uv,
                const Paint& paint) {
    Add(texture, CornersOf(toWindow, area), uv, paint);
}

void Batch::Add(const TexturePointer& texture, const Corners<Vec2>& corners, const Rect& uv, const Paint& paint) {
    Vertex* quad = IsVisible(corners) ? Append(texture, 1, paint) : nullptr;
    if (!quad) return;
    const Bytes tint = Pack(paint.tint), effects = EffectsOf(paint);
    const float right = uv.x + uv.width, bottom = uv.y + uv.height;
    quad[0] = {corners[0], {uv.x, uv.y}, tint, effects};
    quad[1] = {corners[1], {right, uv.y}, tint, effects};
    quad[2] = {corners[2], {right, bottom}, tint, effects};
    quad[3] = {corners[3], {uv.x, bottom}, tint, effects};
}

void Batch::Add(const TexturePointer& texture, const Corners<Vec2>& corners, const Corners<Vec2>& uvs,
                const Corners<Color>& tints, const Paint& paint) {
    Vertex* quad = IsVisible(corners) ? Append(texture, 1, paint) : nullptr;
    if (!quad) return;
    const Bytes effects = EffectsOf(paint);
    for (std::size_t i = 0; i < 4; ++i) quad[i] = {corners[i], uvs[i], Pack(tints[i] * paint.tint), effects};
}

void Batch::Add(const TexturePointer& texture, const Affine& toWindow, std::span<const Vertex> vertices,
                const Paint& paint) {
    const auto quads = static_cast<int>(vertices.size() / 4);
    Vertex* to = quads > 0 ? Append(texture, quads, paint) : nullptr;
    if (!to) return;
    const Bytes tint = Pack(paint.tint), effects = EffectsOf(paint);
    const bool tinted = paint.tint != Color();
    const Affine map = toWindow;  // a copy cannot overlap the vertices, so it stays in registers
    for (const Vertex& from : vertices.first(static_cast<std::size_t>(quads) * 4)) {
        *to = {map.Apply(from.position), from.uv, from.tint, effects};
        if (tinted) {
            for (std::size_t c = 0; c < 4; ++c) to->tint[c] = static_cast<std::uint8_t>(from.tint[c] * tint[c] / 255);
        }
        ++to;
    }
}

void Batch::Fill(const Affine& toWindow, const Rect& area, const Paint& paint) {
    const Corners<Vec2> corners = CornersOf(toWindow, area);
    const bool isOpaque = paint.tint.a >= 1 && EffectsOf(paint) == EffectsOf({});
    if (!isOpaque || !CoversAll(corners)) return Add(nullptr, corners, WholeTexture, paint);
    Begin(size_);
    background_ = paint.tint;
}

void Batch::PushClip(const Rect& windowArea) {
    visible_ = Intersect(visible_, windowArea);
    clips_.push_back(visible_);
    clipChanged_ = true;
}

void Batch::PushClip(const Affine& toWindow, const Rect& area) {
    PushClip(BoxAround(CornersOf(toWindow, area)));
}

void Batch::PopClip() {
    if (clips_.empty()) return;
    clips_.pop_back();
    visible_ = clips_.empty() ? Rect{0, 0, size_.x, size_.y} : clips_.back();
    clipChanged_ = true;
}

bool Batch::IsVisible(const Corners<Vec2>& corners) const {
    const Rect box = BoxAround(corners);
    return box.x < visible_.x + visible_.width && box.x + box.width > visible_.x &&
           box.y < visible_.y + visible_.height && box.y + box.height > visible_.y;
}

// A pixel belongs to a quad when its centre does, which leaves room for rounding.
bool Batch::CoversAll(const Corners<Vec2>& corners) const {
    const bool isUpright = corners[0].y == corners[1].y && corners[0].x == corners[3].x;
    const Rect box = BoxAround(corners);
    return clips_.empty() && isUpright && box.x < 0.5f && box.y < 0.5f && box.x + box.width > size_.x - 0.5f &&
           box.y + box.height > size_.y - 0.5f;
}

Batch::Vertex* Batch::Append(const TexturePointer& texture, int quads, const Paint& paint) {
    if (paint.tint.a <= 0 || (texture && texture->IsEmpty())) return nullptr;
    if (runs_.empty() || clipChanged_ || runs_.back().texture != texture) {
        runs_.push_back({texture, clips_.empty() ? std::nullopt : std::optional(visible_), QuadCount()});
        clipChanged_ = false;
    }
    Run& run = runs_.back();
    run.quadCount += quads;
    run.hasGrey |= paint.grey > 0;

    const std::size_t first = used_;
    used_ += static_cast<std::size_t>(quads) * 4;
    if (used_ > vertices_.size()) vertices_.resize(used_ * 2);
    return &vertices_[first];
}

}  // namespace Engine

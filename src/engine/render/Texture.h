#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>

#include "engine/base/Math.h"
#include "engine/render/Pixels.h"

namespace Engine {

/// A picture that can be drawn, shared by all who show it. It knows nothing of the graphics driver: the renderer takes
/// its pixels when it is first drawn and frees its copy when the last owner lets go. It may be made on any thread;
/// after that it belongs to the main thread.
class Texture {
public:
    /// Each call fills in the next bytes of a picture, from the top left on. False when there are none or broken ones.
    using Reader = std::function<bool(std::span<std::uint8_t>)>;
    /// Begins to read a picture.
    using Source = std::function<Reader()>;

    /// How many texels beyond its own part of the texture a picture may read, when it is drawn much smaller.
    static constexpr int SampleReach = 4;

    /// The pixels leave memory once the driver has them.
    static std::shared_ptr<Texture> Create(Pixels pixels);
    /// The same, but `source` is only asked when the driver needs it, so a run without pictures never unpacks it, and
    /// the whole picture is never in memory. When reading fails, the texture is empty from then on.
    static std::shared_ptr<Texture> CreateDeferred(int width, int height, Source source);
    /// Keeps its pixels, so that they can be read and changed: glyph pages, video frames.
    static std::shared_ptr<Texture> CreateEditable(Pixels pixels);

    int Width() const { return width_; }
    int Height() const { return height_; }
    /// The texture coordinates of a rectangle given in pixels from the top left.
    Rect UvOf(const Rect& area) const {
        const auto w = static_cast<float>(width_), h = static_cast<float>(height_);
        return {area.x / w, area.y / h, area.width / w, area.height / h};
    }

    /// Frees the picture while others still hold the texture: what shows it then shows nothing.
    void Clear();
    bool IsEmpty() const { return empty_; }

    /// Asks the source if need be, also after the driver has taken the pixels. `nullptr` when the texture is empty, or
    /// has no source and only the driver has them.
    const Pixels* Read();
    /// The same, and from now on they stay in memory.
    const Pixels* ReadAndKeep();
    /// The pixels of an editable texture, for changing the given rows.
    Pixels& EditRows(int first, int count);
    /// From now on it is like any other texture, and its pixels leave memory once the driver has them.
    void EndEditing();

private:
    friend class TextureCopies;

    Texture(int width, int height) : width_(width), height_(height), empty_(width <= 0 || height <= 0) {}

    int width_, height_;
    bool empty_;
    bool editable_ = false, keepsPixels_ = false;
    Pixels pixels_;
    Source source_;
    int changedFrom_ = 0, changedTo_ = 0;  // rows that the driver has not seen yet
};

}  // namespace Engine

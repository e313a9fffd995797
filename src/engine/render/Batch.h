#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Mask.h"

namespace Engine {

/// How a quad is coloured. None of it costs a further draw call.
struct Paint {
    Color tint;
    float flash = 0;       ///< 0 to 1, towards white
    float brightness = 1;  ///< 0 to almost 4
    float grey = 0;        ///< 0 to 1
};

/// Something for each corner of a quad, round it: top left, top right, bottom right, bottom left of the picture. A
/// triangle repeats its last corner.
template <class T>
using Corners = std::array<T, 4>;

/// The quads of one picture, back to front, in window pixels from the top left with y down. It is only a list and needs
/// no graphics driver; a `BatchRenderer` shows it. Whoever draws pictures owns one and fills it anew for each.
///
/// An empty texture pointer stands for plain white; a texture that was cleared adds nothing.
class Batch {
public:
    using TexturePointer = std::shared_ptr<Texture>;
    using Bytes = std::array<std::uint8_t, 4>;

    struct Vertex {
        Vec2 position;
        Vec2 uv;
        Bytes tint;     ///< not premultiplied
        Bytes effects;  ///< flash, brightness (64 = 1), grey, and a byte of padding
    };

    /// Quads that go to the driver together. A quad joins an earlier run of its texture, clip and mask when it overlaps
    /// nothing in the few runs between, so a row of labels costs no more than one.
    struct Run {
        TexturePointer texture;
        std::optional<Rect> clip;
        std::shared_ptr<const Mask> mask;
        int quadCount = 0;
        bool hasGrey = false;
        Rect bounds;
        int lastPiece = -1;
    };

    static constexpr Rect WholeTexture{0, 0, 1, 1};

    /// Empties the list for a picture of this size.
    void Begin(Vec2 size);
    Vec2 Size() const { return size_; }

    /// The colour below everything; black after `Begin`.
    void SetBackground(Color color) { background_ = color; }
    Color Background() const { return background_; }

    /// A rectangle in a space that `toWindow` maps. Its corner (x, y) shows the corner (x, y) of `uv`, so in a space
    /// with y up give its top edge and a negative height.
    void Add(const TexturePointer& texture, const Affine& toWindow, const Rect& area, const Rect& uv,
             const Paint& paint = {});
    void Add(const TexturePointer& texture, const Corners<Vec2>& corners, const Rect& uv, const Paint& paint = {});
    /// With texture coordinates and a further tint for each corner: meshes and gradients.
    void Add(const TexturePointer& texture, const Corners<Vec2>& corners, const Corners<Vec2>& uvs,
             const Corners<Color>& tints, const Paint& paint = {});
    /// Quads that were worked out earlier, four vertices each. Their tints are multiplied, their effects replaced.
    void Add(const TexturePointer& texture, const Affine& toWindow, std::span<const Vertex> vertices,
             const Paint& paint = {});
    /// An opaque colour over the whole picture takes the background's place, and all that it would hide is dropped.
    /// Black veils over the whole picture do not add up: what lies below several is as dark as the darkest makes it.
    void Fill(const Affine& toWindow, const Rect& area, const Paint& paint);
    /// Whether an opaque colour has been filled over the whole picture since `Begin`.
    bool IsCovered() const { return isCovered_; }
    /// The sum of the alphas of all that has been filled over the whole picture, with or without a hole.
    float Veiling() const { return veiling_; }

    /// Until the matching `PopClip` only what lies inside this rectangle, and inside the earlier ones, is drawn.
    void PushClip(const Rect& windowArea);
    /// The same for the upright box round a mapped rectangle.
    void PushClip(const Affine& toWindow, const Rect& area);
    void PopClip();
    /// Until the matching `PopMask` this takes the place of the earlier mask; none lets everything through.
    void PushMask(std::shared_ptr<const Mask> mask) { masks_.push_back(std::move(mask)); }
    void PopMask() { masks_.pop_back(); }

    /// Quads wholly outside the picture or the clip are not kept.
    int QuadCount() const { return static_cast<int>(used_ / 4); }
    /// In the order in which they were added.
    std::span<const Vertex> Vertices() const { return {vertices_.data(), used_}; }
    const std::vector<Run>& Runs() const { return runs_; }
    /// The vertices run after run, as the driver needs them; `room` holds them when they had to be rearranged.
    std::span<const Vertex> VerticesByRun(std::vector<Vertex>& room) const;
    /// Off, quads only ever join the last run. The picture is the same.
    void SetJoinsEarlierRuns(bool joins) { joinsEarlierRuns_ = joins; }

    static Bytes Pack(Color color);

private:
    /// Quads of one run that were added one after the other.
    struct Piece {
        int firstQuad = 0, quadCount = 0;
        Rect bounds;
        int previous = -1;  ///< of the same run
    };

    /// The vertices between a black veil and the one before it, and the share of their light that is seen.
    struct Veiled {
        std::size_t end = 0;
        float light = 1;
    };

    bool CoversAll(const Corners<Vec2>& corners) const;
    /// One with a hole is drawn as a quad, so this only makes up for the veils below it.
    void Veil(float light, bool hasHole);
    /// Room for more quads, all within `bounds`; `nullptr` when nothing of them would show.
    Vertex* Append(const TexturePointer& texture, int quads, const Rect& bounds, const Paint& paint);
    Run& RunFor(const TexturePointer& texture, const Rect& bounds);
    bool MayOverlap(const Run& run, const Rect& bounds) const;

    Vec2 size_;
    Color background_{0, 0, 0, 1};
    std::vector<Vertex> vertices_;  // only grows; the first `used_` count
    std::size_t used_ = 0;
    std::vector<Run> runs_;
    std::vector<Piece> pieces_;
    std::vector<Rect> clips_;
    std::vector<std::shared_ptr<const Mask>> masks_;
    std::vector<Veiled> veiled_;
    float veiling_ = 0;
    Rect visible_;
    bool isCovered_ = false;
    bool joinsEarlierRuns_ = true;
};

}  // namespace Engine

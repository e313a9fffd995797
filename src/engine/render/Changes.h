#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <vector>

#include "engine/base/Math.h"

namespace Engine {

/// Knows where a picture differs from those before it. It compares their quads as values: what came, went or changed
/// marks its place, and so does what has changed sides with another quad. The renderer owns one for the window.
class Changes {
public:
    struct Quad {
        std::uint64_t value = 0;  ///< equal for quads that come out the same
        Rect box;                 ///< it touches no pixel beyond
    };

    /// Takes the quads of the next picture, back to front.
    void Next(std::span<const Quad> quads, Vec2 size);
    /// The next picture differs everywhere.
    void Forget() {
        marks_.clear();
        isNew_ = true;
    }
    /// Where the last picture may differ from that of so many pictures ago: everywhere, when that is too long ago. The
    /// rectangles are made of whole pixels, lie within the picture, and don't overlap.
    std::vector<Rect> Since(int pictures) const;

private:
    /// A number for each row of tiles, with a bit for each column.
    using Marks = std::vector<std::uint64_t>;
    /// Tiles from the left and top up to before the right and bottom.
    struct Area {
        int left, top, right, bottom;
        int Count() const { return (right - left) * (bottom - top); }
    };

    /// Where the last picture and this one differ.
    void MarkDifferences(std::span<const Quad> quads, Marks& marks) const;
    void Mark(const Rect& box, Marks& marks) const;
    /// The least area with all marks of this one.
    static Area AroundMarks(Area area, const Marks& marks);
    /// Few rectangles round the marks that claim little else.
    void Cover(Area area, const Marks& marks, std::vector<Rect>& places) const;

    Vec2 size_;
    float tileSide_ = 1;
    std::vector<Quad> last_;
    bool isNew_ = true;
    std::deque<Marks> marks_;  // what each picture has changed, the last one first
};

}  // namespace Engine

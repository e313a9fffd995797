#include "engine/render/Changes.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <functional>
#include <utility>

#include "engine/render/Boxes.h"

namespace Engine {
namespace {

constexpr int MostTiles = 64;  // each way
constexpr float SmallestTile = 32;
/// Another rectangle to draw in costs about as much as so many tiles.
constexpr int CostOfRectangle = 4;
/// Beyond this, all quads that may have changed sides with others count as changed.
constexpr int MostMoved = 500;
/// No system keeps more buffers for a window.
constexpr std::size_t OldestCompared = 4;

/// Where each quad stood in the last picture, or -1. Equal ones keep their order.
std::vector<int> Partners(std::span<const Changes::Quad> quads, std::span<const Changes::Quad> last) {
    // Those whose values end in the same bits form a chain, from the lowest up.
    std::vector<int> chains(std::bit_ceil(last.size()), -1), next(last.size());
    const auto chainOf = [&](const Changes::Quad& quad) { return &chains[quad.value & (chains.size() - 1)]; };
    for (int i = static_cast<int>(last.size()); i-- > 0;) next[i] = std::exchange(*chainOf(last[i]), i);

    std::vector<int> partners(quads.size(), -1);
    for (std::size_t i = 0; i < quads.size(); ++i) {
        int* at = chainOf(quads[i]);
        while (*at >= 0 && last[*at].value != quads[i].value) at = &next[*at];
        if (*at >= 0) partners[i] = std::exchange(*at, next[*at]);  // each has one partner
    }
    return partners;
}

/// Leaves out as few numbers as possible so that the others rise; answers which stay. Negative ones never do.
std::vector<bool> LongestRise(const std::vector<int>& numbers) {
    std::vector<int> ends;                        // where the best rise of each length ends
    std::vector<int> before(numbers.size(), -1);  // where the number before each stands in its best rise
    for (int i = 0; i < std::ssize(numbers); ++i) {
        if (numbers[i] < 0) continue;
        auto end = ends.end();
        if (!ends.empty() && numbers[ends.back()] > numbers[i]) {
            end = std::ranges::lower_bound(ends, numbers[i], {}, [&](int at) { return numbers[at]; });
        }
        if (end != ends.begin()) before[i] = *(end - 1);
        if (end == ends.end()) {
            ends.push_back(i);
        } else {
            *end = i;
        }
    }
    std::vector<bool> stays(numbers.size());
    for (int i = ends.empty() ? -1 : ends.back(); i >= 0; i = before[i]) stays[i] = true;
    return stays;
}

std::uint64_t Columns(int from, int to) {
    return ~std::uint64_t{0} >> (MostTiles - (to - from)) << from;
}

}  // namespace

void Changes::Next(std::span<const Quad> quads, Vec2 size) {
    if (size != std::exchange(size_, size)) Forget();
    tileSide_ = SmallestTile;
    while (std::max(size.x, size.y) > tileSide_ * MostTiles) tileSide_ *= 2;

    if (!isNew_) {
        Marks marks(static_cast<std::size_t>(std::ceil(size.y / tileSide_)));
        MarkDifferences(quads, marks);
        marks_.push_front(std::move(marks));
        if (marks_.size() > OldestCompared) marks_.pop_back();
    }
    isNew_ = false;
    last_.assign(quads.begin(), quads.end());
}

std::vector<Rect> Changes::Since(int pictures) const {
    if (pictures < 1 || pictures > std::ssize(marks_)) return {{0, 0, size_.x, size_.y}};
    Marks marks = marks_.front();
    for (int picture = 1; picture < pictures; ++picture) {
        std::ranges::transform(marks, marks_[picture], marks.begin(), std::bit_or());
    }
    std::vector<Rect> places;
    const Area marked =
        AroundMarks({0, 0, static_cast<int>(std::ceil(size_.x / tileSide_)), static_cast<int>(marks.size())}, marks);
    if (marked.Count() > 0) Cover(marked, marks, places);
    return places;
}

void Changes::MarkDifferences(std::span<const Quad> quads, Marks& marks) const {
    const std::vector<int> partners = Partners(quads, last_);
    std::vector<bool> stays(last_.size());
    for (const int partner : partners) {
        if (partner >= 0) stays[partner] = true;
    }
    for (std::size_t i = 0; i < last_.size(); ++i) {
        if (!stays[i]) Mark(last_[i].box, marks);
    }

    // The same quads in another order are the same picture where none has changed sides with one that it touches.
    const std::vector<bool> keepsOrder = LongestRise(partners);
    const auto moved = std::ranges::count(keepsOrder, false);
    for (std::size_t i = 0; i < quads.size(); ++i) {
        if (keepsOrder[i]) continue;
        if (partners[i] < 0 || moved > MostMoved) {
            Mark(quads[i].box, marks);
            continue;
        }
        for (std::size_t other = 0; other < quads.size(); ++other) {
            if (partners[other] >= 0 && (other < i) != (partners[other] < partners[i]) &&
                Overlap(quads[other].box, quads[i].box)) {
                Mark(Intersect(quads[other].box, quads[i].box), marks);
            }
        }
    }
}

void Changes::Mark(const Rect& box, Marks& marks) const {
    // Written so that what is not a number becomes 0.
    const auto tile = [&](float at, float side) {
        return static_cast<int>(at > 0 ? std::min(at, side - 1) / tileSide_ : 0);
    };
    const std::uint64_t columns = Columns(tile(box.x, size_.x), tile(box.x + box.width, size_.x) + 1);
    const int bottom = tile(box.y + box.height, size_.y);
    for (int row = tile(box.y, size_.y); row <= bottom; ++row) marks[row] |= columns;
}

Changes::Area Changes::AroundMarks(Area area, const Marks& marks) {
    const std::uint64_t columns = Columns(area.left, area.right);
    std::uint64_t marked = 0;
    int top = area.bottom, bottom = area.top;
    for (int row = area.top; row < area.bottom; ++row) {
        if ((marks[row] & columns) == 0) continue;
        marked |= marks[row] & columns;
        top = std::min(top, row);
        bottom = row + 1;
    }
    if (marked == 0) return {area.left, area.top, area.left, area.top};
    return {std::countr_zero(marked), top, MostTiles - std::countl_zero(marked), bottom};
}

void Changes::Cover(Area area, const Marks& marks, std::vector<Rect>& places) const {
    int least = area.Count();
    std::pair<Area, Area> halves;
    const auto tryCut = [&](Area first, Area second) {
        first = AroundMarks(first, marks);
        second = AroundMarks(second, marks);
        const int cost = first.Count() + second.Count() + CostOfRectangle;
        if (cost >= least) return;
        least = cost;
        halves = {first, second};
    };
    for (int x = area.left + 1; x < area.right; ++x) {
        tryCut({area.left, area.top, x, area.bottom}, {x, area.top, area.right, area.bottom});
    }
    for (int y = area.top + 1; y < area.bottom; ++y) {
        tryCut({area.left, area.top, area.right, y}, {area.left, y, area.right, area.bottom});
    }
    if (least < area.Count()) {
        Cover(halves.first, marks, places);
        Cover(halves.second, marks, places);
        return;
    }
    const float left = area.left * tileSide_, top = area.top * tileSide_;
    places.push_back({left, top, std::min(area.right * tileSide_, size_.x) - left,
                      std::min(area.bottom * tileSide_, size_.y) - top});
}

}  // namespace Engine

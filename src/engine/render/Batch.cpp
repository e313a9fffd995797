/*
 * Collects the quads of a picture and groups them into runs that share texture, clip and mask,
 * changing the order only where nothing overlaps. After `Begin`, the `Add` calls reach `Append`,
 * which drops what cannot be seen, has `RunFor` choose a run and hands out room in one vertex
 * array. Pieces record which stretches of that array belong to which run, and `VerticesByRun`
 * finally puts them in run order. `Fill` can replace a quad over the whole window by darkening or
 * discarding what is already there.
 */
#include "engine/render/Batch.h"

#include <algorithm>

#include "engine/render/Boxes.h"

namespace Engine {
namespace {

// Brightness 1 is stored as the byte 64, so values up to nearly 4 fit before `ToByte` cuts them
// off.
constexpr float BrightnessSteps = 64;

// These bound the search for a run to join.
constexpr int MostRunsSearched = 32;
constexpr int MostPiecesTested = 64;

/// Written so that what is not a number becomes 0.
std::uint8_t ToByte(float share) {
    return static_cast<std::uint8_t>((share > 0 ? (share < 1 ? share : 1) : 0) * 255 + 0.5f);
}

Batch::Bytes EffectsOf(const Paint& paint) {
    return {ToByte(paint.flash), ToByte(paint.brightness * (BrightnessSteps / 255)), ToByte(paint.grey), 0};
}

Corners<Vec2> CornersOf(const Affine& map, const Rect& area) {
    // The corners go round the quad: start, along x, both, along y. The texture coordinates in
    // `Add` and the test in `CoversAll` count on this order.
    const Vec2 first = map.Apply(area.Position()), across = map.xAxis * area.width, down = map.yAxis * area.height;
    return {first, first + across, first + across + down, first + down};
}

/// Whether one box round both claims little room that neither has.
bool AreClose(const Rect& a, const Rect& b) {
    const Rect both = Unite(a, b);
    // Two 10 by 10 boxes in a row, 20 apart, just pass: the joint box has 400, twice their sum of
    // 200.
    return both.width * both.height <= 2 * (a.width * a.height + b.width * b.height);
}

Rect BoxAround(std::span<const Batch::Vertex> vertices) {
    // Needs at least one vertex.
    Vec2 least = vertices[0].position, most = least;
    for (const Batch::Vertex& vertex : vertices) {
        least = {std::min(least.x, vertex.position.x), std::min(least.y, vertex.position.y)};
        most = {std::max(most.x, vertex.position.x), std::max(most.y, vertex.position.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

/// A reversed mask only cuts a hole, and leaves alone what keeps clear of that.
bool Cuts(const Mask& mask, const Rect& bounds) {
    const PictureGrid& shape = mask.shape;
    const Rect hole{shape.xs[0], shape.ys[0], shape.xs[3] - shape.xs[0], shape.ys[3] - shape.ys[0]};
    return !mask.reversed || Overlap(hole, BoxAround(CornersOf(mask.windowToShape, bounds)));
}

/// Moves below the first run all others that need not lie above it, so that the trees before and behind a house can be
/// drawn together when only those in front touch it. Answers that run, unless something still covers it at `area`.
Batch::Run* Uncover(std::span<Batch::Run> runs, const Rect& area, const auto& mayOverlap) {
    // `wanted` follows the first run as others are rotated below it. With A, B, C, where only C
    // touches A, B moves down to give B, A, C; C stays above, and A is the answer if C keeps clear
    // of `area`.
    auto wanted = runs.begin();
    for (auto run = wanted + 1; run != runs.end(); ++run) {
        const auto holdsUp = [&](const Batch::Run& below) {
            // Each test sets the pieces of one run against the whole box of the other and may say
            // yes too often. A single no is proof enough that the two can change places.
            return mayOverlap(below, run->bounds) && mayOverlap(*run, below.bounds);
        };
        if (std::none_of(wanted, run, holdsUp)) {
            std::rotate(wanted++, run, run + 1);
        } else if (mayOverlap(*run, area)) {
            return nullptr;
        }
    }
    return &*wanted;
}

/// A black veil over the whole picture needs no quad: all that lies below it is drawn that much darker. A `light` above
/// 1 takes some of that back.
void Darken(std::span<Batch::Vertex> vertices, float light) {
    const auto scale = [](std::uint8_t& byte, float by) { byte = ToByte(byte * by / 255); };
    for (Batch::Vertex& vertex : vertices) {
        // A flash takes its share from the tint, and gives back what it loses.
        const float flash = vertex.effects[0] / 255.f;
        // With flash and light both 0.5, flash drops to 0.25 and the tint is scaled by 1/3. The
        // tint's part is then 0.75 / 3 = 0.25, half of the former 0.5, as it should be.
        const float tinted = flash == 0 ? light : light * (1 - flash) / (1 - light * flash);
        if (vertex.effects[2] > 0) {
            scale(vertex.effects[1], tinted);  // the lilac of what is greyed follows its brightness, not its tint
        } else {
            for (int channel = 0; channel < 3; ++channel) scale(vertex.tint[channel], tinted);
        }
        scale(vertex.effects[0], light);
    }
}

}  // namespace

Batch::Bytes Batch::Pack(Color color) {
    return {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)};
}

void Batch::Begin(Vec2 size) {
    size_ = size;
    background_ = {0, 0, 0, 1};
    isCovered_ = false;
    // Only the count goes back to zero; `vertices_` keeps its size, so its room is used again.
    used_ = 0;
    runs_.clear();
    pieces_.clear();
    clips_.clear();
    masks_.clear();
    veiled_.clear();
    veiling_ = 0;
    visible_ = {0, 0, size.x, size.y};
}

void Batch::Add(const TexturePointer& texture, const Affine& toWindow, const Rect& area, const Rect& uv,
                const Paint& paint) {
    Add(texture, CornersOf(toWindow, area), uv, paint);
}

void Batch::Add(const TexturePointer& texture, const Corners<Vec2>& corners, const Rect& uv, const Paint& paint) {
    // The pointer holds only until the next `Append`, which may move the array.
    Vertex* quad = Append(texture, 1, BoxAround(corners), paint);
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
    Vertex* quad = Append(texture, 1, BoxAround(corners), paint);
    if (!quad) return;
    const Bytes effects = EffectsOf(paint);
    for (std::size_t i = 0; i < 4; ++i) quad[i] = {corners[i], uvs[i], Pack(tints[i] * paint.tint), effects};
}

void Batch::Add(const TexturePointer& texture, const Affine& toWindow, std::span<const Vertex> vertices,
                const Paint& paint) {
    // Vertices beyond the last full group of four are left out.
    const auto quads = static_cast<int>(vertices.size() / 4);
    if (quads == 0) return;
    // Mapping the box rather than every vertex is cheap and still encloses them all, though under
    // a rotation it may be too large.
    Vertex* to = Append(texture, quads, BoxAround(CornersOf(toWindow, BoxAround(vertices))), paint);
    if (!to) return;
    const Bytes tint = Pack(paint.tint), effects = EffectsOf(paint);
    const bool tinted = paint.tint != Color();
    const Affine map = toWindow;  // a copy cannot overlap the vertices, so it stays in registers
    for (const Vertex& from : vertices.first(static_cast<std::size_t>(quads) * 4)) {
        *to = {map.Apply(from.position), from.uv, from.tint, effects};
        if (tinted) {
            // Multiplies the tints as shares of 255: 128 by 128 gives 64.
            for (std::size_t c = 0; c < 4; ++c) to->tint[c] = static_cast<std::uint8_t>(from.tint[c] * tint[c] / 255);
        }
        ++to;
    }
}

void Batch::Fill(const Affine& toWindow, const Rect& area, const Paint& paint) {
    const Corners<Vec2> corners = CornersOf(toWindow, area);
    const Mask* mask = masks_.empty() ? nullptr : masks_.back().get();
    // Only a plain fill over the whole window can do without its quad, and a mask is tolerated
    // only if it is reversed, leaving a hole in the fill.
    if (EffectsOf(paint) != EffectsOf({}) || !CoversAll(corners) || (mask && !mask->reversed)) {
        return Add(nullptr, corners, WholeTexture, paint);
    }
    const float alpha = std::clamp(paint.tint.a, 0.f, 1.f);
    const bool isOpaque = alpha == 1, isBlack = paint.tint.r == 0 && paint.tint.g == 0 && paint.tint.b == 0;
    veiling_ += alpha;
    // An opaque fill stays out of this, so the light passed on is above 0 and `Veil` can divide by
    // it.
    if (isBlack && !isOpaque) Veil(1 - alpha, mask != nullptr);
    // With a hole the quad is still needed, since only it can darken the outside and spare the
    // inside.
    if (mask || !(isOpaque || isBlack)) return Add(nullptr, corners, WholeTexture, paint);
    if (!isOpaque) return;
    // An unmasked opaque fill hides all that came before, so quads, runs and veils are thrown away
    // and its colour becomes the background.
    veiled_.clear();
    veiling_ = 1;  // those below are hidden
    used_ = 0;
    runs_.clear();
    pieces_.clear();
    background_ = paint.tint;
    isCovered_ = true;
}

void Batch::Veil(float light, bool hasHole) {
    // Closes a section with the vertices added since the last veil; each section remembers how
    // much light it has left.
    veiled_.push_back({.end = used_});
    std::size_t first = 0;
    for (Veiled& below : veiled_) {
        // Veils do not add up, the darkest one counts: after 0.5, a veil of 0.6 changes nothing,
        // and one of 0.4 scales by 0.8.
        const float wanted = std::min(below.light, light);
        // With a hole, the quad that follows darkens the outside by `light` again, so that is
        // divided out beforehand. A section at 0.5 under another 0.5 gets factor 2: the outside
        // returns to 0.5, and the hole shows full light.
        const float factor = wanted / (below.light * (hasHole ? light : 1));
        if (factor != 1) Darken(std::span(vertices_).subspan(first, below.end - first), factor);
        // The background lies below the first section and shares its light.
        if (&below == &veiled_.front()) background_ = background_ * Color{factor, factor, factor, 1};
        below.light = wanted;
        first = below.end;
    }
}

void Batch::PushClip(const Rect& windowArea) {
    // A clip is stored already cut by those around it, so the last entry alone is the valid area
    // and `PopClip` need not recompute anything.
    visible_ = Intersect(visible_, windowArea);
    clips_.push_back(visible_);
}

void Batch::PushClip(const Affine& toWindow, const Rect& area) {
    // A rotated area clips to the upright box round it.
    PushClip(BoxAround(CornersOf(toWindow, area)));
}

void Batch::PopClip() {
    if (clips_.empty()) return;
    clips_.pop_back();
    visible_ = clips_.empty() ? Rect{0, 0, size_.x, size_.y} : clips_.back();
}

// A pixel belongs to a quad when its centre does, which leaves room for rounding.
bool Batch::CoversAll(const Corners<Vec2>& corners) const {
    // A rotated quad could have a box as large as the window and still leave its corners bare.
    const bool isUpright = corners[0].y == corners[1].y && corners[0].x == corners[3].x;
    const Rect box = BoxAround(corners);
    return clips_.empty() && isUpright && box.x < 0.5f && box.y < 0.5f && box.x + box.width > size_.x - 0.5f &&
           box.y + box.height > size_.y - 0.5f;
}

bool Batch::MayOverlap(const Run& run, const Rect& bounds) const {
    if (!Overlap(run.bounds, bounds)) return false;
    int tested = 0;
    for (int piece = run.lastPiece; piece >= 0; piece = pieces_[piece].previous) {
        // After 64 pieces the search gives up and says yes, which may cost an extra run but cannot
        // spoil the order.
        if (++tested > MostPiecesTested || Overlap(pieces_[piece].bounds, bounds)) return true;
    }
    return false;
}

Batch::Run& Batch::RunFor(const TexturePointer& texture, const Rect& bounds) {
    const std::optional<Rect> clip = clips_.empty() ? std::nullopt : std::optional(visible_);
    const Mask* mask = masks_.empty() ? nullptr : masks_.back().get();
    // A quad clear of the hole looks the same without the mask, and so can share a run with
    // unmasked ones.
    if (mask && !Cuts(*mask, bounds)) mask = nullptr;
    const auto suits = [&](const Run& run) {
        return run.texture == texture && run.clip == clip && run.mask.get() == mask;
    };
    const auto mayOverlap = [this](const Run& run, const Rect& area) { return MayOverlap(run, area); };
    // Without `joinsEarlierRuns_` only the latest run may be joined, so quads keep the order in
    // which they came.
    const std::span<Run> searched =
        std::span(runs_).last(std::min<std::size_t>(runs_.size(), joinsEarlierRuns_ ? MostRunsSearched : 1));

    // The earliest that will do leaves the most runs above it for what is drawn over this quad.
    if (const auto first = std::ranges::find_if(searched, suits); first != searched.end()) {
        // Goes down from the top to the highest run the quad may overlap, but not past `first`.
        // The quad may join that run or one above it, as it must not slip under what it covers.
        auto lowest = searched.end() - 1;
        while (lowest != first && !MayOverlap(*lowest, bounds)) --lowest;
        // If none from there up suits, the nearest suiting run below is tried, with `Uncover`
        // clearing the way to it.
        if (const auto open = std::find_if(lowest, searched.end(), suits); open != searched.end()) return *open;
        while (!suits(*lowest)) --lowest;
        if (Run* uncovered = Uncover({lowest, searched.end()}, bounds, mayOverlap)) return *uncovered;
    }
    return runs_.emplace_back(
        Run{.texture = texture, .clip = clip, .mask = mask ? masks_.back() : nullptr, .bounds = bounds});
}

Batch::Vertex* Batch::Append(const TexturePointer& texture, int quads, const Rect& bounds, const Paint& paint) {
    // Returning before `RunFor` keeps invisible quads from opening a run. Callers take null to
    // mean that there is nothing to write.
    if (paint.tint.a <= 0 || !Overlap(bounds, visible_) || (texture && texture->IsEmpty())) return nullptr;
    Run& run = RunFor(texture, bounds);
    run.quadCount += quads;
    run.hasGrey |= paint.grey > 0;
    run.bounds = Unite(run.bounds, bounds);
    // True when the run's last piece is also the newest of all, so that the new vertices lie
    // directly behind it.
    const bool followsOn = run.lastPiece >= 0 && run.lastPiece + 1 == std::ssize(pieces_);
    // Distant quads get a piece of their own even then; a joint box would claim the room between
    // them and make `MayOverlap` answer yes needlessly.
    if (followsOn && AreClose(pieces_.back().bounds, bounds)) {
        pieces_.back().quadCount += quads;
        pieces_.back().bounds = Unite(pieces_.back().bounds, bounds);
    } else {
        pieces_.push_back({QuadCount(), quads, bounds, run.lastPiece});
        run.lastPiece = static_cast<int>(pieces_.size()) - 1;
    }

    const std::size_t first = used_;
    used_ += static_cast<std::size_t>(quads) * 4;
    // The size of `vertices_` is room, not content, which `used_` counts. Doubling keeps the moves
    // rare.
    if (used_ > vertices_.size()) vertices_.resize(used_ * 2);
    return &vertices_[first];
}

std::span<const Batch::Vertex> Batch::VerticesByRun(std::vector<Vertex>& room) const {
    const auto endsInPlace = [this, quads = 0](const Run& run) mutable {
        quads += run.quadCount;
        // Runs are in place when each one's last piece ends at the sum of quads so far; then the
        // array can be returned without copying.
        return pieces_[run.lastPiece].firstQuad + pieces_[run.lastPiece].quadCount == quads;
    };
    if (std::ranges::all_of(runs_, endsInPlace)) return Vertices();
    // The span returned may point into `room` or into the batch's own array, so both must stay
    // unchanged while it is used.
    if (room.size() < used_) room.resize(vertices_.size());
    // From the back, as the pieces of a run are chained that way.
    Vertex* end = room.data() + used_;
    for (auto run = runs_.rbegin(); run != runs_.rend(); ++run) {
        for (int piece = run->lastPiece; piece >= 0; piece = pieces_[piece].previous) {
            const Vertex* first = vertices_.data() + pieces_[piece].firstQuad * 4;
            // Say run A holds quads 0 and 2, and B holds 1. Quad 1 goes to the last place, then 2
            // and 0 before it, giving 0, 2, 1.
            end = std::copy_backward(first, first + pieces_[piece].quadCount * 4, end);
        }
    }
    return {room.data(), used_};
}

}  // namespace Engine

/*
 * Packs the drawings of a group onto texture pages and notes for each drawing its page and the
 * part of it that it covers. The cache is asked first, under a key made from the version, the page
 * side and the drawings' documents. Failing that, a layout is worked out from the sizes alone and
 * the drawings are rendered into it, page by page, until none is waiting. The result is stored as
 * one block, whose writer and reader must agree on the order of the fields.
 */
#include "assets/pictures/Pages.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstring>

#include "assets/Cache.h"
#include "engine/assets/Atlas.h"
#include "engine/render/Texture.h"

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

namespace ContentBuild {
namespace {

using namespace Engine;

/// Part of every cache key: raise it when drawing, packing or the form of a page changes.
constexpr int Version = 6;
constexpr int PageSide = 2048;
constexpr int LargePageSide = 3072;
/// Around each cell its own edge is repeated, so that tiles and slices meet without a seam when they are scaled and no
/// neighbour bleeds in.
constexpr int Margin = Texture::SampleReach;

Pixels DrawOrBlame(const Drawing& drawing) {
    try {
        return drawing.Draw();
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}:{}: {}", drawing.source->file, drawing.line, error.what()));
    }
}

void CopyWithEdge(const Pixels& cell, Pixels& page, int left, int top) {
    // Clamping repeats the first and last row above and below the cell. With a margin of 2 and a
    // height of 10, y runs from -2 to 11, where -2 and -1 read row 0 and 10 and 11 read row 9. The
    // caller must leave the margin free on all four sides.
    for (int y = -Margin; y < cell.height + Margin; ++y) {
        const int row = std::clamp(y, 0, cell.height - 1);
        std::memcpy(page.At(left, top + y), cell.At(0, row), static_cast<std::size_t>(cell.width) * 4);
        for (int x = 0; x < Margin; ++x) {
            std::memcpy(page.At(left - 1 - x, top + y), cell.At(0, row), 4);
            std::memcpy(page.At(left + cell.width + x, top + y), cell.At(cell.width - 1, row), 4);
        }
    }
}

/// One way to fill a page.
struct Layout {
    std::vector<stbrp_rect> placed, leftOver;
    int width = 0, height = 0;
};

Layout LayOut(std::vector<stbrp_rect> cells, int mostWidth, int mostHeight) {
    stbrp_context context;
    std::vector<stbrp_node> nodes(mostWidth);
    stbrp_init_target(&context, mostWidth, mostHeight, nodes.data(), mostWidth);
    stbrp_pack_rects(&context, cells.data(), static_cast<int>(cells.size()));

    Layout layout;
    for (const stbrp_rect& cell : cells) {
        (cell.was_packed ? layout.placed : layout.leftOver).push_back(cell);
        if (!cell.was_packed) continue;
        // Only the part in use counts, so a page ends where its outermost cells do and may be
        // smaller than the space offered.
        layout.width = std::max(layout.width, cell.x + cell.w);
        layout.height = std::max(layout.height, cell.y + cell.h);
    }
    return layout;
}

/// The smallest page that holds all cells, or else a full one. How much room is wasted jumps with the width.
Layout BestLayout(const std::vector<stbrp_rect>& cells, int side) {
    constexpr int WidthStep = 16;
    Layout best = LayOut(cells, side, side);
    for (int width = side - WidthStep; width > 0; width -= WidthStep) {
        Layout other = LayOut(cells, width, side);
        const bool isSmaller = other.width * other.height < best.width * best.height;
        // A layout that holds everything beats one that doesn't, whatever its area; among those
        // that do, the smaller wins. If none does, the full-width one stays and its left-over
        // cells go to the next page.
        if (other.leftOver.empty() && (isSmaller || !best.leftOver.empty())) best = std::move(other);
    }
    return best;
}

int SideFor(const std::vector<Drawing>& drawings) {
    return std::ranges::any_of(drawings, &Drawing::together) ? LargePageSide : PageSide;
}

Pages Pack(const std::vector<Drawing>& drawings) {
    // A drawing by itself needs no margin: it fills its page, and the default place covers all of
    // it.
    if (drawings.size() == 1) return {{Blob(TexturePage::Encode(DrawOrBlame(drawings[0])))}, {{}}};

    std::vector<stbrp_rect> waiting;
    for (const Drawing& drawing : drawings) {
        waiting.push_back({static_cast<int>(waiting.size()), drawing.width + 2 * Margin, drawing.height + 2 * Margin});
    }
    Pages packed;
    packed.places.resize(drawings.size());
    // Each round has to place at least one cell or the loop would not end, so every cell must fit
    // on an empty page.
    while (!waiting.empty()) {
        const auto [cells, leftOver, width, height] = BestLayout(waiting, SideFor(drawings));
        waiting = leftOver;
        Pixels page = Pixels::Blank(width, height);
        const auto share = [](int part, int whole) { return static_cast<float>(part) / static_cast<float>(whole); };
        for (const stbrp_rect& cell : cells) {
            const Drawing& drawing = drawings[cell.id];
            const int left = cell.x + Margin, top = cell.y + Margin;
            CopyWithEdge(DrawOrBlame(drawing), page, left, top);
            // The place is given in shares of the trimmed page: at 10 of 200 pixels with a width
            // of 50, x is 0.05 and the width 0.25. The page's number is the count before it is
            // added below.
            packed.places[cell.id] = {
                static_cast<int>(packed.pages.size()),
                {share(left, width), share(top, height), share(drawing.width, width), share(drawing.height, height)}};
        }
        packed.pages.emplace_back(TexturePage::Encode(page));
    }
    return packed;
}

std::string Encode(const Pages& packed) {
    ByteWriter writer;
    writer.Number(packed.pages.size());
    for (const Blob& page : packed.pages) writer.Text(page.View());
    // The number of places isn't written, so the reader has to be told it.
    for (const auto& [page, uv] : packed.places) {
        writer.Number(static_cast<std::uint64_t>(page));
        for (const float number : {uv.x, uv.y, uv.width, uv.height}) writer.Float(number);
    }
    return writer.Take();
}

std::optional<Pages> Decode(const Blob& kept, std::size_t count) try {
    ByteReader reader(kept.View());
    Pages packed{std::vector<Blob>(reader.Count()), std::vector<Pages::Place>(count)};
    for (Blob& page : packed.pages) page = kept.Part(reader.Text());
    for (auto& [page, uv] : packed.places) {
        page = reader.Int(static_cast<int>(packed.pages.size()) - 1);
        uv = {reader.Float(), reader.Float(), reader.Float(), reader.Float()};
    }
    return packed;
} catch (const FormatError&) {
    return std::nullopt;
}

}  // namespace

Pages Pages::Of(const std::vector<Drawing>& drawings, Cache* cache) {
    if (!cache) return Pack(drawings);
    // The documents hold their pixel sizes, so a change of size alters the key too. The drawings'
    // paths aren't part of it.
    std::string inputs = fmt::format("pages {} {}\n", Version, SideFor(drawings));
    for (const Drawing& drawing : drawings) inputs += drawing.svg;
    if (const std::optional<Blob> kept = cache->Find(inputs)) {
        // An entry that can't be decoded counts as missing, and the pages are made again.
        if (std::optional<Pages> packed = Decode(*kept, drawings.size())) return *std::move(packed);
    }
    Pages packed = Pack(drawings);
    cache->Store(inputs, Encode(packed));
    return packed;
}

}  // namespace ContentBuild

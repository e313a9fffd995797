/*
 * Rasterises a glyph at its first request and remembers where it lies on a texture page. A page is
 * filled in shelves, rows of equal height from left to right, and a new page begins when no shelf
 * fits. A changed font version or a full set of pages empties the cache and raises the generation.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/base/PerRun.h"
#include "engine/text/Fonts.h"

namespace Engine {
namespace {

constexpr int PageSide = 1024;
/// Enough for a screen full of outlined Chinese text on the largest displays.
constexpr int MostPages = 8;
/// Transparent pixels round a glyph, which keep its edges smooth when it is turned or scaled.
constexpr int Margin = 1;
constexpr int ShelfStep = 8;

}  // namespace

GlyphAtlas& GlyphAtlas::Instance() {
    return PerRun<GlyphAtlas>();
}

const GlyphAtlas::Cell& GlyphAtlas::Get(const Key& key) {
    // Comes before the lookup, because the keys hold plain font pointers that are valid for one
    // version.
    if (fontsVersion_ != Fonts::Version()) StartAfresh();
    if (const auto found = cells_.find(key); found != cells_.end()) return found->second;
    ++rasterised_;
    // Stored before the map is touched: `Store` may start afresh and clear the cells, which would
    // take an entry made earlier with it.
    Cell cell = Store(key.font->Rasterise(key.glyph, key.size, key.shift, key.spread));
    return cells_[key] = std::move(cell);
}

void GlyphAtlas::StartAfresh() {
    cells_.clear();
    // Drops only the atlas's own share; cells copied elsewhere keep their pages alive.
    page_.reset();
    shelves_.clear();
    pageCount_ = 0;
    fontsVersion_ = Fonts::Version();
    ++generation_;
}

GlyphAtlas::Cell GlyphAtlas::Store(const GlyphPicture& picture) {
    // The empty cell is cached too, so a space is rasterised once.
    if (picture.coverage.empty()) return {};
    const int width = picture.width + 2 * Margin, height = picture.height + 2 * Margin;
    Shelf& shelf = ShelfFor(width, height);
    const int left = shelf.used;
    shelf.used += width;

    Pixels& pixels = page_->EditRows(shelf.top, height);
    const std::uint8_t* from = picture.coverage.data();
    for (int y = 0; y < picture.height; ++y) {
        std::uint8_t* to = pixels.At(left + Margin, shelf.top + Margin + y);
        // One byte of coverage fills the four bytes of a pixel.
        for (int x = 0; x < picture.width; ++x) to = std::fill_n(to, 4, *from++);
    }
    const auto at = [&](int x, int y) {
        return Rect{static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
                    static_cast<float>(height)};
    };
    // Area and texture coordinates both include the margin, so they describe the same pixels.
    return {page_, at(picture.left - Margin, picture.top - Margin), page_->UvOf(at(left, shelf.top))};
}

GlyphAtlas::Shelf& GlyphAtlas::ShelfFor(int width, int height) {
    // Rounding up lets glyphs of similar height share a shelf: 23 and 18 both become 24.
    height = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
    for (Shelf& shelf : shelves_) {
        if (shelf.height == height && shelf.used + width <= PageSide) return shelf;
    }
    int top = shelves_.empty() ? 0 : shelves_.back().top + shelves_.back().height;
    if (!page_ || top + height > PageSide) {
        if (page_) page_->EndEditing();
        // Starting afresh sets the page count back to 0, so the page made next is the first again.
        if (pageCount_ == MostPages) StartAfresh();
        page_ = Texture::CreateEditable(Pixels::Blank(PageSide, PageSide));
        ++pageCount_;
        // Shelves describe the current page only; gaps left on the former page are given up.
        shelves_.clear();
        top = 0;
    }
    return shelves_.emplace_back(top, height, 0);
}

}  // namespace Engine

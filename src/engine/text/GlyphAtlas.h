#pragma once

#include <compare>
#include <map>
#include <memory>
#include <vector>

#include "engine/render/Texture.h"
#include "engine/text/Font.h"

namespace Engine {

/// The glyphs that have been drawn, each at its size on screen, packed into a few textures. It belongs to the run. When
/// it is full, or the fonts change, it starts afresh; pages that are still in use stay valid until they are let go.
class GlyphAtlas {
public:
    struct Key {
        Font* font;
        Font::Glyph glyph;
        float size, shift, spread;  ///< pixels, as for `Font::Rasterise`

        auto operator<=>(const Key&) const = default;
    };

    struct Cell {
        std::shared_ptr<Texture> page;  ///< none for a glyph without ink
        Rect area;                      ///< from the pen on the baseline, y down
        Rect uv;
    };

    static GlyphAtlas& Instance();

    /// Valid until the next call.
    const Cell& Get(const Key& key);

    /// Changes when the atlas starts afresh: time to let go of the old pages.
    int Generation() const { return generation_; }
    /// How many glyphs this run has rasterised.
    int RasterisedCount() const { return rasterised_; }

private:
    struct Shelf {
        int top, height, used;
    };

    void StartAfresh();
    Cell Store(const GlyphPicture& picture);
    Shelf& ShelfFor(int width, int height);

    std::map<Key, Cell> cells_;
    std::shared_ptr<Texture> page_;  // the one being filled
    std::vector<Shelf> shelves_;
    int pageCount_ = 0;
    int generation_ = 0;
    int fontsVersion_ = 0;
    int rasterised_ = 0;
};

}  // namespace Engine

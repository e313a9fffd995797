/*
 * Opens a scalable font from bytes in memory, measures it as shares of the size and turns its
 * glyphs into coverage pictures. FreeType and HarfBuzz read the same bytes, which are held beside
 * their handles. Measuring goes through HarfBuzz and a cache of pairs; rasterising loads an
 * unscaled outline, scales, shifts and fills it and, for a positive spread, strokes it on top. The
 * outline is changed in place in the face's glyph slot, so one picture must be finished before the
 * next glyph is loaded.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Math.h"

namespace Engine {
namespace {

/// Outlines are in 64ths of a pixel, their scale factors in 65536ths.
constexpr float OutlineSteps = 64, FactorSteps = 65536;
// The glyph atlas relies on this: 1000 plus its two margins is 1002, which its shelves round up to
// 1008, still within a page of 1024.
constexpr int LargestSide = 1000;

/// Grows a glyph by stroking its outline with a round pen. Measuring each pixel's distance to the outline leaves none
/// of the pinholes that an offset outline gets where the pen is wider than a counter.
class Spreader {
public:
    // The extra half pixel centres the soft edge on the radius: coverage falls from full at radius
    // - 0.5 to nothing at radius + 0.5.
    Spreader(GlyphPicture& picture, float radius) : picture_(picture), reach_(radius + 0.5f) {}

    void Stroke(FT_Outline& outline) {
        using Point = const FT_Vector*;
        // Shift and delta stay zero, so the callbacks get the outline's own coordinates. Each
        // returns 0, because another value would stop the walk.
        FT_Outline_Funcs steps{};
        steps.move_to = [](Point to, void* self) {
            Of(self).pen_ = Of(self).ToPixels(to);
            return 0;
        };
        steps.line_to = [](Point to, void* self) {
            Of(self).LineTo(Of(self).ToPixels(to));
            return 0;
        };
        steps.conic_to = [](Point control, Point to, void* self) {
            Spreader& s = Of(self);
            const Vec2 c = s.ToPixels(control), end = s.ToPixels(to);
            // A quadratic curve equals the cubic whose control points lie two thirds of the way
            // from either end to its one control point.
            s.CurveTo(Lerp(s.pen_, c, 2.f / 3), Lerp(end, c, 2.f / 3), end);
            return 0;
        };
        steps.cubic_to = [](Point first, Point second, Point to, void* self) {
            Spreader& s = Of(self);
            s.CurveTo(s.ToPixels(first), s.ToPixels(second), s.ToPixels(to));
            return 0;
        };
        // FreeType closes each contour with a line or curve back to its start, so no closing step
        // is needed here.
        FT_Outline_Decompose(&outline, &steps, this);
    }

private:
    static Spreader& Of(void* self) { return *static_cast<Spreader*>(self); }

    /// Whole numbers are the centres of pixels.
    Vec2 ToPixels(const FT_Vector* point) const {
        // Outlines have y up and rows go down, hence the flip. An x of 96 is 1.5 pixels, the
        // centre of column 1, and becomes 1.
        return {point->x / OutlineSteps - 0.5f, picture_.height - point->y / OutlineSteps - 0.5f};
    }

    void CurveTo(Vec2 b, Vec2 c, Vec2 d) {
        // A copy, because each `LineTo` below moves the pen.
        const Vec2 a = pen_;
        // Second differences of the control points bound the curvature. Chords stray by at most
        // 0.75 * bend / pieces², so 15 * bend under the root gives 0.05; a bend of 1 takes 4
        // pieces.
        const float bend = std::max((a - b * 2 + c).Length(), (b - c * 2 + d).Length());
        const int pieces = 1 + static_cast<int>(std::sqrt(bend * 15));  // strays by a twentieth of a pixel at most
        for (int i = 1; i <= pieces; ++i) {
            const float t = static_cast<float>(i) / pieces, u = 1 - t;
            LineTo(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t));
        }
    }

    void LineTo(Vec2 to) {
        const Vec2 from = std::exchange(pen_, to), along = to - from;
        // The lower bound avoids a division by zero for a line without length, which then marks a
        // disc round its point.
        const float inverseSquare = 1 / std::max(along.x * along.x + along.y * along.y, 1e-9f);
        const auto first = [&](float a, float b) { return std::max(0, static_cast<int>(std::min(a, b) - reach_)); };
        const auto last = [&](float a, float b) { return static_cast<int>(std::max(a, b) + reach_); };
        const int left = first(from.x, to.x), right = std::min(picture_.width - 1, last(from.x, to.x));
        const int bottom = std::min(picture_.height - 1, last(from.y, to.y));
        for (int y = first(from.y, to.y); y <= bottom; ++y) {
            std::uint8_t* row = picture_.coverage.data() + y * picture_.width;
            for (int x = left; x <= right; ++x) {
                if (row[x] == 255) continue;
                const float dx = x - from.x, dy = y - from.y;
                const float t = std::clamp((dx * along.x + dy * along.y) * inverseSquare, 0.f, 1.f);
                // Distance to the nearest point of the segment, as `t` is clamped to its ends.
                // With a radius of 2, a pixel 2.25 away is covered by 0.25 and gets 63.
                const float covered = reach_ - Vec2{dx - along.x * t, dy - along.y * t}.Length();
                // The maximum, not a sum: neighbouring segments overlap at their joints and would
                // otherwise darken them, and the filled glyph below must not lose coverage.
                if (covered > 0) row[x] = std::max(row[x], static_cast<std::uint8_t>(std::min(covered, 1.f) * 255));
            }
        }
    }

    GlyphPicture& picture_;
    float reach_;
    Vec2 pen_;
};

}  // namespace

/// FreeType draws the glyphs; HarfBuzz measures, because it also reads the kerning of OpenType fonts.
struct Font::Handles {
    // The body runs before the members are destroyed, so the bytes outlive both libraries' use of
    // them. `FT_Done_FreeType` also frees the face. After a failed `Open` some handles are still
    // null.
    ~Handles() {
        hb_buffer_destroy(pair);
        hb_font_destroy(metrics);
        FT_Done_FreeType(library);
    }

    Blob bytes;
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    hb_font_t* metrics = nullptr;
    hb_buffer_t* pair = hb_buffer_create();
};

Font::Font(std::unique_ptr<Handles> handles) : handles_(std::move(handles)) {}

// Defined here because `Handles` is complete only in this file.
Font::~Font() = default;

std::unique_ptr<Font> Font::Open(Blob bytes, int face) {
    auto handles = std::make_unique<Handles>();
    handles->bytes = std::move(bytes);
    const std::string_view file = handles->bytes.View();
    // FreeType takes a negative index as a question about the number of faces, so it is refused
    // first. The units per em must not be zero, since the measures divide by them.
    if (face < 0 || FT_Init_FreeType(&handles->library) != 0 ||
        FT_New_Memory_Face(handles->library, reinterpret_cast<const FT_Byte*>(file.data()),
                           static_cast<FT_Long>(file.size()), face, &handles->face) != 0 ||
        !FT_IS_SCALABLE(handles->face) || handles->face->units_per_EM == 0) {
        return nullptr;
    }
    // HarfBuzz gets no callback to free the bytes; they belong to `handles`.
    hb_blob_t* blob =
        hb_blob_create(file.data(), static_cast<unsigned>(file.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* tables = hb_face_create(blob, static_cast<unsigned>(face));
    handles->metrics = hb_font_create(tables);
    // These drop only the local references: the font keeps its face, and the face its blob.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    return std::unique_ptr<Font>(new Font(std::move(handles)));
}

Font::Glyph Font::GlyphOf(char32_t character) const {
    return FT_Get_Char_Index(handles_->face, character);
}

float Font::Advance(Glyph glyph) const {
    // A new HarfBuzz font is scaled to the units of the em, so 500 of 1000 units give 0.5, or 10
    // pixels at size 20.
    return static_cast<float>(hb_font_get_glyph_h_advance(handles_->metrics, glyph)) / handles_->face->units_per_EM;
}

float Font::Kerning(char32_t first, char32_t second) {
    // The first character fills the upper 32 bits of the key, so AV and VA differ. The entry
    // starts at 0 and is kept, which also caches pairs without kerning.
    const auto [entry, isNew] = kernings_.try_emplace(std::uint64_t{first} << 32 | second, 0.f);
    if (!isNew) return entry->second;

    hb_buffer_t* pair = handles_->pair;
    const std::uint32_t characters[] = {first, second};
    // A ligature would merge the pair into one glyph, and no kerning could be read from it.
    const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_buffer_reset(pair);
    hb_buffer_add_utf32(pair, characters, 2, 0, 2);
    hb_buffer_set_direction(pair, HB_DIRECTION_LTR);
    hb_buffer_set_script(pair, HB_SCRIPT_LATIN);
    hb_shape(handles_->metrics, pair, &noLigatures, 1);
    if (hb_buffer_get_length(pair) == 2) {
        // Shaping from left to right puts the kerning into the first glyph's advance. If that is
        // 540 of 1000 units instead of the plain 600, the result is -0.06.
        const hb_position_t kerned = hb_buffer_get_glyph_positions(pair, nullptr)->x_advance;
        entry->second = static_cast<float>(kerned) / handles_->face->units_per_EM - Advance(GlyphOf(first));
    }
    return entry->second;
}

GlyphPicture Font::Rasterise(Glyph glyph, float size, float shift, float spread) {
    const FT_Face face = handles_->face;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE) != 0 || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    FT_Outline& outline = face->glyph->outline;
    if (outline.n_points == 0) return {};

    // Turns font units into 64ths of a pixel, in 16.16 fixed point. Size 20 and 1000 units per em
    // give 1.28, stored as 83886, so 500 units become 640, or 10 pixels.
    const FT_Fixed factor = std::lround(size * OutlineSteps / face->units_per_EM * FactorSteps);
    const FT_Matrix scale{factor, 0, 0, factor};
    FT_Outline_Transform(&outline, &scale);
    FT_Outline_Translate(&outline, std::lround(shift * OutlineSteps), 0);

    FT_BBox box;
    // The control box also encloses the control points, so it may be larger than the ink but does
    // not cut it.
    FT_Outline_Get_CBox(&outline, &box);
    // Edges are rounded outwards after the spread is added: from 70 to 650 without spread gives
    // columns 1 to 11, a width of 10.
    const auto below = [&](FT_Pos edge) { return static_cast<int>(std::floor(edge / OutlineSteps - spread)); };
    const auto above = [&](FT_Pos edge) { return static_cast<int>(std::ceil(edge / OutlineSteps + spread)); };
    GlyphPicture picture{below(box.xMin), -above(box.yMax), above(box.xMax) - below(box.xMin),
                         above(box.yMax) - below(box.yMin)};
    if (std::min(picture.width, picture.height) <= 0 || std::max(picture.width, picture.height) > LargestSide)
        return {};
    picture.coverage.resize(static_cast<std::size_t>(picture.width) * picture.height);

    // Moves the lower left corner of the box to the origin, where the bitmap begins. `Spreader`
    // counts on the same position.
    FT_Outline_Translate(&outline, -picture.left * FT_Pos{64}, -below(box.yMin) * FT_Pos{64});
    // FreeType draws straight into the coverage, which `resize` has set to zero. A positive pitch
    // puts the top row first.
    FT_Bitmap bitmap{.rows = static_cast<unsigned>(picture.height),
                     .width = static_cast<unsigned>(picture.width),
                     .pitch = picture.width,
                     .buffer = picture.coverage.data(),
                     .num_grays = 256,
                     .pixel_mode = FT_PIXEL_MODE_GRAY};
    if (FT_Outline_Get_Bitmap(handles_->library, &outline, &bitmap) != 0) return {};
    if (spread > 0) Spreader(picture, spread).Stroke(outline);
    return picture;
}

}  // namespace Engine

/*
 * Turns placed letters into textured quads and keeps them between draws. Draw chooses a scale and
 * calls Build when that scale, the letter count or the atlas generation differs from what was
 * built. Build adds outlines and then fills through AddGlyph, which groups neighbouring quads of
 * one atlas page into runs. The vertices are in pixels at the built scale, so Draw divides that
 * scale out again before it hands the runs to the batch.
 */
#include "engine/text/TextQuads.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Characters.h"
#include "engine/text/GlyphAtlas.h"

namespace Engine {
namespace {

// Shares of the size.
constexpr float LatinOutline = 0.11f, ChineseOutline = 0.08f, WidestOutline = 0.5f, Plumpness = 0.03f;
// Measured from the baseline with y running down, so the gradient starts above it and ends a
// little below.
constexpr float GradientTop = -0.8f, GradientBottom = 0.05f;

// Pixels.
constexpr float LargestGlyph = 320;
/// Below this size the gaps between letters would look uneven on whole pixels.
constexpr float FinelyPlacedBelow = 64;

constexpr float SmallestScale = 1e-3f, LargestScale = 1e3f;

float Quantise(float value, float steps) {
    return std::round(value * steps) / steps;
}

/// The next larger of two fixed scales to each doubling.
float FixedScaleAbove(float scale) {
    // A scale of 1.2 gives 1.41 and 1.5 gives 2; glyphs are therefore shrunk rather than enlarged
    // while a zoom runs.
    return std::exp2(std::ceil(std::log2(scale) * 2) / 2);
}

/// Turning a text makes its scale tremble in the last digits.
bool IsSameScale(float a, float b) {
    return std::abs(a - b) <= a * 1e-5f;
}

}  // namespace

void TextQuads::Draw(std::span<const Paragraph::Letter> letters, const TextStyle& style, Batch& batch,
                     const Affine& toWindow, const Paint& paint) {
    const float scale = std::max(toWindow.xAxis.Length(), toWindow.yAxis.Length());
    // Written as a negated range so that a scale that is not a number is turned away too.
    if (!(scale > SmallestScale && scale < LargestScale) || paint.tint.a <= 0) return;
    // Zero means nothing was drawn yet, and a first draw counts as at rest.
    const bool atRest = lastScale_ == 0 || IsSameScale(scale, lastScale_);
    lastScale_ = scale;

    const float wanted = atRest ? scale : FixedScaleAbove(scale);
    // Invalidate sets the built scale to 0, which matches no scale that gets this far, so it
    // forces a build.
    if (!IsSameScale(wanted, builtScale_) || builtLetters_ != letters.size() ||
        builtGeneration_ != GlyphAtlas::Instance().Generation()) {
        Build(letters, style, wanted);
    }

    Affine map = toWindow * Affine::Scaling({1 / builtScale_, 1 / builtScale_});
    // Only an unturned text at rest is moved to whole pixels; a moving one would jump.
    if (atRest && map.xAxis.y == 0 && map.yAxis.x == 0) {
        map.origin = {std::floor(map.origin.x + 0.5f), std::floor(map.origin.y + 0.5f)};
    }
    std::span<const Batch::Vertex> rest = vertices_;
    // An outline shines through fading letters and would make them muddy, so it fades sooner.
    Paint outlinePaint = paint;
    // At an alpha of 0.5 the outline gets 0.25; at 1 both are equal.
    outlinePaint.tint.a *= paint.tint.a;
    for (std::size_t i = 0; i < runs_.size(); ++i) {
        batch.Add(runs_[i].page, map, rest.first(runs_[i].vertexCount), i < outlineRuns_ ? outlinePaint : paint);
        rest = rest.subspan(runs_[i].vertexCount);
    }
}

void TextQuads::Build(std::span<const Paragraph::Letter> letters, const TextStyle& style, float scale) {
    vertices_.clear();
    runs_.clear();
    outlineRuns_ = 0;
    builtScale_ = scale;
    builtLetters_ = letters.size();

    // All outlines first: one must not cover the letter before it.
    if (style.outline) {
        for (const Paragraph::Letter& letter : letters) {
            const float usual = Characters::IsFullWidth(letter.code) ? ChineseOutline : LatinOutline;
            AddGlyph(letter, std::clamp(style.outlineWidth.value_or(usual), 0.f, WidestOutline), *style.outline,
                     *style.outline);
        }
    }
    // From here on AddGlyph sees as many runs as there are outline runs and opens a new one, so a
    // fill does not join the last outline run even on the same page.
    outlineRuns_ = runs_.size();
    for (const Paragraph::Letter& letter : letters) {
        const bool plump = style.plump && !Characters::IsFullWidth(letter.code);
        AddGlyph(letter, plump ? Plumpness : 0, letter.top, letter.bottom);
    }
    builtGeneration_ = GlyphAtlas::Instance().Generation();
}

void TextQuads::AddGlyph(const Paragraph::Letter& letter, float spreadShare, Color top, Color bottom) {
    const float wantedSize = letter.size * builtScale_;
    // Skips line breaks, which have no font, as well as white space and glyphs smaller than a
    // pixel.
    if (!letter.font || Characters::IsSpace(letter.code) || !(wantedSize >= 1)) return;
    // Steps of a quarter pixel let close sizes share a cell: 33.1 becomes 33. A glyph wanted at
    // 640 is rasterised at 320 and stretched by 2.
    const float size = Quantise(std::min(wantedSize, LargestGlyph), 4);
    const float stretch = std::max(1.f, wantedSize / LargestGlyph);

    const bool fine = size < FinelyPlacedBelow && !Characters::IsFullWidth(letter.code);
    const float x = Quantise(letter.pen.x * builtScale_, fine ? 4 : 1);
    // The whole part places the quad and the fraction goes into the glyph itself: 10.3 becomes
    // 10.25, so pen 10 and fraction 0.25.
    const Vec2 pen{std::floor(x), std::round(letter.pen.y * builtScale_)};
    const GlyphAtlas::Cell& cell =
        GlyphAtlas::Instance().Get({letter.font, letter.glyph, size, x - pen.x, size * spreadShare});
    if (!cell.page) return;

    if (runs_.size() == outlineRuns_ || runs_.back().page != cell.page) runs_.push_back({cell.page});
    runs_.back().vertexCount += 4;
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
        const Vec2 offset = cell.area.Position() + cell.area.Size() * corner;
        // Taken from the baseline rather than from the glyph's own cell, so tall and low letters
        // side by side have the same colour at the same height.
        const float down = std::clamp((offset.y / size - GradientTop) / (GradientBottom - GradientTop), 0.f, 1.f);
        vertices_.push_back({pen + offset * stretch, cell.uv.Position() + cell.uv.Size() * corner,
                             Batch::Pack(Lerp(top, bottom, down))});
    }
}

}  // namespace Engine

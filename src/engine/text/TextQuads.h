#pragma once

#include <span>
#include <vector>

#include "engine/render/Batch.h"
#include "engine/text/Paragraph.h"

namespace Engine {

/// The quads of a paragraph, kept from one picture to the next. A text at rest gets glyphs of exactly its size on
/// screen, on whole pixels. While its scale changes it borrows from a few fixed sizes, so that a zoom does not flood
/// the atlas.
class TextQuads {
public:
    /// The paragraph has changed.
    void Invalidate() { builtScale_ = 0; }

    void Draw(std::span<const Paragraph::Letter> letters, const TextStyle& style, Batch& batch, const Affine& toWindow,
              const Paint& paint);

private:
    struct PageRun {
        std::shared_ptr<Texture> page;
        std::size_t vertexCount = 0;
    };

    void Build(std::span<const Paragraph::Letter> letters, const TextStyle& style, float scale);
    void AddGlyph(const Paragraph::Letter& letter, float spreadShare, Color top, Color bottom);

    std::vector<Batch::Vertex> vertices_;  // in pixels at `builtScale_`
    std::vector<PageRun> runs_;
    std::size_t outlineRuns_ = 0;  // the first ones
    float builtScale_ = 0;
    std::size_t builtLetters_ = 0;
    int builtGeneration_ = 0;
    float lastScale_ = 0;
};

}  // namespace Engine

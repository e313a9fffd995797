#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/render/Batch.h"
#include "engine/render/Changes.h"
#include "engine/render/TextureCopies.h"

namespace Engine {

/// Hands batches to OpenGL ES 2, and owns the driver's copies of their textures. It belongs to the window, and lives
/// within its graphics context.
class BatchRenderer {
public:
    /// Throws when the driver refuses the shaders.
    BatchRenderer();
    BatchRenderer(const BatchRenderer&) = delete;
    BatchRenderer& operator=(const BatchRenderer&) = delete;
    ~BatchRenderer();

    /// Draws only where the picture differs from what there is already. That is the window's buffer, if the system
    /// tells how many pictures old it is, or 0 when it may hold anything. Without an age the renderer keeps the picture
    /// itself and copies it to the window.
    void DrawToWindow(const Batch& batch, std::optional<int> bufferAge = {});
    /// The parts of the window's last picture that were drawn anew.
    const std::vector<Rect>& Redrawn() const { return redrawn_; }
    /// An opaque picture of the batch's size, whatever the window's; empty, with a console line, when the driver has no
    /// room for it.
    Pixels DrawToPixels(const Batch& batch);
    /// The same as a texture that only the driver has; none when it has no room. The batch that was drawn last comes
    /// out as it did then, even when its textures have been cleared since.
    std::shared_ptr<Texture> DrawToTexture(const Batch& batch);

    TextureCopies& Textures() { return textures_; }

private:
    struct Program {
        unsigned id = 0;
        int toClip = 0;
        int pictureSize = 0;
    };

    /// Quads of a run that one shader draws.
    struct Stretch {
        const Batch::Run* run = nullptr;
        const TextureCopies::Copy* texture = nullptr;
        const TextureCopies::Copy* mask = nullptr;
        Vec2 textureSize;
        bool isShrunk = false;
        int first = 0, count = 0;  ///< in `prepared_`
    };

    static Program Link(const std::string& definitions);
    /// Hands the driver all that it needs for a picture, which can then be drawn.
    void Prepare(const Batch& batch);
    /// The driver counts rows from the bottom, so a picture that will be read back is drawn upside down. The places
    /// must not overlap.
    void Draw(const Batch& batch, bool upsideDown, std::span<const Rect> places);
    /// Answers the driver's new texture, or 0. The picture is read into `pixels` too, if there are any.
    unsigned DrawAside(const Batch& batch, Pixels* pixels);
    /// Brings the kept picture up to date at these places of the window.
    void Keep(std::span<const Rect> places);
    /// Covers the window with it.
    void ShowKept();
    /// Readies the program for masks, which must be in use.
    void SetMask(const Stretch& stretch);
    void DrawQuads(int first, int count);

    Program plain_, grey_, shrunk_, masked_;  // each can do all that those before it can, and is slower
    unsigned vertexBuffer_ = 0, indexBuffer_ = 0;
    int boundChunk_ = -1;
    // What has been prepared: four vertices for each quad, run after run.
    std::span<const Batch::Vertex> prepared_;
    std::vector<Stretch> stretches_;
    std::vector<Changes::Quad> quads_;
    std::vector<Batch::Vertex> rearranged_, chosen_;
    Changes changes_;
    std::vector<Rect> redrawn_;
    unsigned kept_ = 0;  // the window's picture as a texture
    Vec2 keptSize_;
    int keptAge_ = 0;  // like that of a window's buffer
    std::shared_ptr<Texture> white_;
    TextureCopies textures_;
};

}  // namespace Engine

#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/render/Batch.h"
#include "engine/render/Changes.h"

namespace Engine {

/// Hands batches to OpenGL ES 2, and keeps the driver's copies of the textures. The window owns it, and it lives within
/// the window's graphics context.
class BatchRenderer {
public:
    /// Beyond this, the driver's copies that were drawn longest ago are freed, if their textures can be read again.
    /// The pixels that are on their way to the driver count too.
    static constexpr std::size_t MostTextureBytes = 200'000'000;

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

    /// The textures of the last picture.
    std::vector<std::weak_ptr<Texture>> InSight() const;
    /// Hands the driver the next part, about so many bytes, of what it lacks of these textures, as long as there is
    /// room beside the last picture.
    void BringIn(std::span<const std::weak_ptr<Texture>> textures, std::size_t bytes);

    /// How many textures the driver holds.
    int TextureCount() const { return static_cast<int>(copies_.size()); }

private:
    struct Program {
        unsigned id = 0;
        int toClip = 0;
        int pictureSize = 0;
    };

    struct Copy {
        std::weak_ptr<Texture> of;
        unsigned id = 0;
        std::size_t bytes = 0;
        std::uint64_t lastPicture = 0;
        std::uint64_t version = 0;  ///< another one for all pixels that ever came to the driver
        Texture::Reader rest;       ///< while the driver lacks rows
        int rows = 0;
    };

    /// Quads of a run that one shader draws.
    struct Stretch {
        const Batch::Run* run = nullptr;
        const Copy* texture = nullptr;
        const Copy* mask = nullptr;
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
    /// With its latest pixels; none when it is empty.
    const Copy* CopyOf(const std::shared_ptr<Texture>& texture);
    /// The driver's copy, which may still lack its pixels; none when there are none.
    Copy* BeginCopy(const std::shared_ptr<Texture>& texture);
    /// Hands over the next rows, about so many bytes, and answers how many are left of these; none when the texture
    /// turns out to be broken, and the copy is gone.
    std::optional<std::size_t> Complete(Texture& texture, Copy& copy, std::size_t bytes);
    void FreeUnusedTextures();
    /// Whether there is enough. What the last picture showed stays in any case.
    bool MakeRoomFor(std::size_t bytes);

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
    std::unordered_map<const Texture*, Copy> copies_;
    std::vector<std::uint8_t> strip_;
    std::uint64_t picture_ = 0, version_ = 0;
};

}  // namespace Engine

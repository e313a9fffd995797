#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/render/Batch.h"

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

    void DrawToWindow(const Batch& batch);
    /// An opaque picture of the batch's size, whatever the window's; empty, with a console line, when the driver has no
    /// room for it.
    Pixels DrawToPixels(const Batch& batch);
    /// The same as a texture that only the driver has; none when it has no room. The batch that was drawn last comes
    /// out as it did then, even when its textures have been cleared since.
    std::shared_ptr<Texture> DrawToTexture(const Batch& batch);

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
    };

    static Program Link(const std::string& definitions);
    /// The driver counts rows from the bottom, so a picture that will be read back is drawn upside down.
    void Draw(const Batch& batch, bool upsideDown);
    /// Answers the driver's new texture, or 0. The picture is read into `pixels` too, if there are any.
    unsigned DrawAside(const Batch& batch, Pixels* pixels);
    /// Readies the program for masks, which must be in use.
    void SetMask(const Mask& mask);
    void DrawQuads(int first, int count);
    bool BindTexture(const std::shared_ptr<Texture>& texture);
    void FreeUnusedTextures();
    /// What the picture that is being drawn shows stays in any case.
    void MakeRoomFor(std::size_t bytes);

    Program plain_, grey_, shrunk_, masked_;  // each can do all that those before it can, and is slower
    unsigned vertexBuffer_ = 0, indexBuffer_ = 0;
    int boundChunk_ = -1;
    std::vector<Batch::Vertex> rearranged_;
    std::shared_ptr<Texture> white_;
    std::unordered_map<const Texture*, Copy> copies_;
    std::uint64_t picture_ = 0;
};

}  // namespace Engine

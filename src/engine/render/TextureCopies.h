#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/render/Texture.h"

namespace Engine {

class Batch;

/// The driver's copies of textures. One comes when its texture is first drawn, or is brought in earlier, and goes after
/// the texture has. The `BatchRenderer` owns them.
class TextureCopies {
public:
    /// Beyond this, the copies that were drawn longest ago are freed, if their textures can be read again. The pixels
    /// that are on their way to the driver count too.
    static constexpr std::size_t MostBytes = 200'000'000;

    struct Copy {
        std::weak_ptr<Texture> of;
        unsigned id = 0;
        std::size_t bytes = 0;
        std::uint64_t lastPicture = 0;
        std::uint64_t version = 0;  ///< another one for all pixels that ever came to the driver
        Texture::Reader rest;       ///< while the driver lacks rows
        int rows = 0;
    };

    TextureCopies() = default;
    TextureCopies(const TextureCopies&) = delete;
    TextureCopies& operator=(const TextureCopies&) = delete;
    ~TextureCopies();

    /// Makes a driver's texture, which is the caller's, and leaves it bound.
    static unsigned Make(int width, int height, const void* pixels, bool hasAlpha = true);
    /// Takes over such a one, as the copy of a new texture that has no pixels of its own.
    std::shared_ptr<Texture> Adopt(unsigned id, int width, int height);

    /// Until the next picture, nothing that this one shows is freed to make room.
    void BeginPicture(const Batch& batch);
    /// With its latest pixels; none when it is empty.
    const Copy* CopyOf(const std::shared_ptr<Texture>& texture);
    /// Frees those whose textures have gone or been cleared. Until then, the last batch can be drawn again as it was.
    void FreeUnused();

    /// The textures of the last picture.
    std::vector<std::weak_ptr<Texture>> InSight() const;
    /// Hands the driver the next part, about so many bytes, of what it lacks of these textures, as long as there is
    /// room beside the last picture.
    void BringIn(std::span<const std::weak_ptr<Texture>> textures, std::size_t bytes);

    /// How many textures the driver holds.
    int Count() const { return static_cast<int>(copies_.size()); }

private:
    /// The driver's copy, which may still lack its pixels; none when there are none.
    Copy* BeginCopy(const std::shared_ptr<Texture>& texture);
    /// Hands over the next rows, about so many bytes, and answers how many are left of these; none when the texture
    /// turns out to be broken, and the copy is gone.
    std::optional<std::size_t> Complete(Texture& texture, Copy& copy, std::size_t bytes);
    /// Whether there is enough. What the last picture showed stays in any case.
    bool MakeRoomFor(std::size_t bytes);

    std::unordered_map<const Texture*, Copy> copies_;
    std::vector<std::uint8_t> strip_;
    std::uint64_t picture_ = 0, version_ = 0;
};

}  // namespace Engine

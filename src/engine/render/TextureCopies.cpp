/*
 * Manages the driver's copies of textures, found by the texture's address. BeginPicture raises the
 * picture number and stamps the copies that a batch uses. CopyOf makes or updates a copy for
 * drawing and finishes it at once, whereas BringIn works ahead within a budget of bytes. Both
 * start copies with BeginCopy, fill them strip by strip in Complete, and have MakeRoomFor drop
 * those unused for longest. The GL context must be current for all that touches copies, the
 * destructor included.
 */
#include "engine/render/TextureCopies.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <utility>

#include "engine/render/Batch.h"

namespace Engine {
namespace {

/// What is unpacked at a time on its way to the driver: it stays in the processor's cache.
constexpr std::size_t StripBytes = 256 << 10;
// At least one row of the widest picture must fit into a strip, or Complete would work out 0 rows
// and never get on.
static_assert(StripBytes >= Pixels::MaxSide * 4);

std::size_t BytesOf(const Texture& texture) {
    return std::size_t{4} * texture.Width() * texture.Height();
}

}  // namespace

TextureCopies::~TextureCopies() {
    for (const auto& [texture, copy] : copies_) glDeleteTextures(1, &copy.id);
}

unsigned TextureCopies::Make(int width, int height, const void* pixels, bool hasAlpha) {
    const GLenum format = hasAlpha ? GL_RGBA : GL_RGB;
    GLuint id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    }
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
    }
    // With null for the pixels this only reserves the storage, which Complete fills later.
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width, height, 0, format, GL_UNSIGNED_BYTE, pixels);
    return id;
}

std::shared_ptr<Texture> TextureCopies::Adopt(unsigned id, int width, int height) {
    FreeUnused();  // the new one may get the address of one that has gone
    const std::shared_ptr<Texture> texture(new Texture(width, height));
    // An adopted texture has no source, so MakeRoomFor never drops its copy.
    copies_[texture.get()] = {texture, id, BytesOf(*texture), picture_, ++version_};
    return texture;
}

void TextureCopies::BeginPicture(const Batch& batch) {
    ++picture_;
    for (const Batch::Run& run : batch.Runs()) {
        if (const auto copy = copies_.find(run.texture.get()); copy != copies_.end())
            copy->second.lastPicture = picture_;
    }
}

const TextureCopies::Copy* TextureCopies::CopyOf(const std::shared_ptr<Texture>& texture) {
    // The range is taken even when there is no copy yet, since a new one uploads all pixels, edits
    // included.
    const int from = std::exchange(texture->changedFrom_, 0), to = std::exchange(texture->changedTo_, 0);
    const auto found = copies_.find(texture.get());
    Copy* copy = found == copies_.end() ? nullptr : &found->second;
    if (!copy) {
        if (texture->IsEmpty()) return nullptr;
        // Pixels that are in memory already are there twice for a moment.
        MakeRoomFor(BytesOf(*texture) + texture->pixels_.bytes.size());
        copy = BeginCopy(texture);
    } else if (from < to) {
        copy->version = ++version_;
        glBindTexture(GL_TEXTURE_2D, copy->id);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, texture->Width(), to - from, GL_RGBA, GL_UNSIGNED_BYTE,
                        texture->pixels_.At(0, from));
    }
    // The budget is the whole picture, so nothing is left to unpack before drawing. An optional
    // that holds 0 still counts as success.
    if (!copy || !Complete(*texture, *copy, BytesOf(*texture))) return nullptr;
    copy->lastPicture = picture_;
    if (!texture->keepsPixels_) texture->pixels_ = {};
    return copy;
}

TextureCopies::Copy* TextureCopies::BeginCopy(const std::shared_ptr<Texture>& texture) {
    const Pixels& pixels = texture->pixels_;
    const bool isPacked = pixels.bytes.empty();
    if (isPacked && !texture->source_) return nullptr;
    const GLuint id = Make(texture->Width(), texture->Height(), isPacked ? nullptr : pixels.bytes.data());
    Copy& copy = copies_[texture.get()];
    copy = {texture, id, BytesOf(*texture), picture_, ++version_, isPacked ? texture->source_() : nullptr};
    return &copy;
}

std::optional<std::size_t> TextureCopies::Complete(Texture& texture, Copy& copy, std::size_t bytes) {
    // Other textures may have been bound since the last strip.
    if (copy.rest) glBindTexture(GL_TEXTURE_2D, copy.id);
    while (copy.rest && bytes > 0) {
        const std::size_t rowBytes = std::size_t{4} * texture.Width();
        // At a width of 1024 a row has 4096 bytes, so 64 rows go at a time; the last strip takes
        // what remains.
        const int rows = std::min(static_cast<int>(StripBytes / rowBytes), texture.Height() - copy.rows);
        strip_.resize(rows * rowBytes);
        if (!copy.rest(strip_)) {
            texture.Clear();
            glDeleteTextures(1, &copy.id);
            // From here on `copy` refers to nothing, so callers must not touch it after an empty
            // answer.
            copies_.erase(&texture);
            return std::nullopt;
        }
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, copy.rows, texture.Width(), rows, GL_RGBA, GL_UNSIGNED_BYTE,
                        strip_.data());
        copy.rows += rows;
        // Having no reader marks a copy as complete.
        if (copy.rows == texture.Height()) copy.rest = nullptr;
        // A strip is never cut short, so the last may exceed the budget; the minimum keeps the
        // unsigned number from wrapping round.
        bytes -= std::min(bytes, strip_.size());
    }
    return bytes;
}

std::vector<std::weak_ptr<Texture>> TextureCopies::InSight() const {
    std::vector<std::weak_ptr<Texture>> textures;
    for (const auto& [texture, copy] : copies_) {
        if (copy.lastPicture == picture_) textures.push_back(copy.of);
    }
    return textures;
}

void TextureCopies::BringIn(std::span<const std::weak_ptr<Texture>> textures, std::size_t bytes) {
    FreeUnused();
    std::vector<std::shared_ptr<Texture>> lacking;
    for (const auto& each : textures) {
        const auto texture = each.lock();
        if (!texture || texture->IsEmpty()) continue;
        const auto copy = copies_.find(texture.get());
        if (copy != copies_.end()) copy->second.lastPicture = picture_;  // or one would make room for another
        // Half-filled copies count as lacking too, so a later call goes on where this one ran out
        // of bytes.
        if (copy == copies_.end() || copy->second.rest) lacking.push_back(texture);
    }
    for (const auto& texture : lacking) {
        const auto found = copies_.find(texture.get());
        Copy* copy = found == copies_.end() ? nullptr : &found->second;
        // Unlike CopyOf, this gives up a texture that doesn't fit, as nothing needs it for drawing
        // yet.
        if (!copy && MakeRoomFor(BytesOf(*texture))) copy = BeginCopy(texture);
        // A failed read gives 0 and so ends this round.
        if (copy) bytes = Complete(*texture, *copy, bytes).value_or(0);
        if (bytes == 0) return;
    }
}

void TextureCopies::FreeUnused() {
    std::erase_if(copies_, [](const auto& entry) {
        const auto texture = entry.second.of.lock();
        if (texture && !texture->IsEmpty()) return false;
        glDeleteTextures(1, &entry.second.id);
        return true;
    });
}

bool TextureCopies::MakeRoomFor(std::size_t bytes) {
    std::vector<const Texture*> spare;
    for (const auto& [key, copy] : copies_) {
        // From here `bytes` is the total, the newcomer with all existing copies.
        bytes += copy.bytes;
        const auto texture = copy.of.lock();
        // Only what a source can unpack again may go, and nothing that the current picture uses.
        if (texture && texture->source_ && copy.lastPicture != picture_) spare.push_back(key);
    }
    // Those unseen for longest go first. Sorting looks the keys up, so it must come before any is
    // taken out.
    std::ranges::sort(spare, {}, [this](const Texture* key) { return copies_.at(key).lastPicture; });
    for (auto key = spare.begin(); key != spare.end() && bytes > MostBytes; ++key) {
        const Copy copy = copies_.extract(*key).mapped();
        glDeleteTextures(1, &copy.id);
        bytes -= copy.bytes;
    }
    // False means that even dropping all of these was not enough; they are gone nonetheless.
    return bytes <= MostBytes;
}

}  // namespace Engine

/*
 * Holds a picture's pixels, or the source to unpack them from, until the driver has a copy. Edits
 * only widen a range of changed rows, which TextureCopies takes and resets when it uploads them.
 */
#include "engine/render/Texture.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace Engine {

std::shared_ptr<Texture> Texture::Create(Pixels pixels) {
    std::shared_ptr<Texture> texture(new Texture(pixels.width, pixels.height));
    if (!texture->empty_ && pixels.bytes.size() != static_cast<std::size_t>(pixels.width) * pixels.height * 4) {
        throw std::invalid_argument("The pixels of a texture do not match its size");
    }
    texture->pixels_ = std::move(pixels);
    return texture;
}

std::shared_ptr<Texture> Texture::CreateDeferred(int width, int height, Source source) {
    std::shared_ptr<Texture> texture(new Texture(width, height));
    texture->source_ = std::move(source);
    return texture;
}

std::shared_ptr<Texture> Texture::CreateEditable(Pixels pixels) {
    auto texture = Create(std::move(pixels));
    texture->editable_ = texture->keepsPixels_ = true;
    return texture;
}

void Texture::Clear() {
    empty_ = true;
    pixels_ = {};
    source_ = nullptr;
}

const Pixels* Texture::Read() {
    // Each call of the source starts a new reader at the top, so this works even while an upload
    // is halfway through its own.
    if (source_ && pixels_.bytes.empty()) {
        pixels_ = Pixels::Blank(width_, height_);
        // Clear also drops the pixels, so a failed read returns null below.
        if (!source_()(pixels_.bytes)) Clear();
    }
    return pixels_.bytes.empty() ? nullptr : &pixels_;
}

const Pixels* Texture::ReadAndKeep() {
    keepsPixels_ = true;
    return Read();
}

Pixels& Texture::EditRows(int first, int count) {
    if (!editable_ || empty_) throw std::logic_error("This texture cannot be edited");
    // One range covers all pending edits: rows 2 to 5 and then row 8 make 2 up to before 9,
    // including the untouched ones between.
    const bool unchanged = changedFrom_ >= changedTo_;
    changedFrom_ = std::max(0, unchanged ? first : std::min(changedFrom_, first));
    changedTo_ = std::min(height_, unchanged ? first + count : std::max(changedTo_, first + count));
    return pixels_;
}

void Texture::EndEditing() {
    editable_ = keepsPixels_ = false;
}

}  // namespace Engine

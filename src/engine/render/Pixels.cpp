/*
 * Turns PNG and JPEG files into premultiplied pixels and such pixels back into PNG files. Decoding
 * goes through Load, which turns away unsuitable files before SDL_image sees them, then brings the
 * surface to one byte order and multiplies the colours by alpha. Encoding divides them again in a
 * copy and writes through a stream into a string. The steps of decoding report failure through
 * SDL's error text, which Decode prints once.
 */
#include "engine/render/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <climits>
#include <memory>

#include "engine/base/Console.h"

namespace Engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// A PNG file says its size in its first chunk; a false one must not make the decoder allocate gigabytes.
bool ClaimsTooMuch(std::string_view png) {
    // Before the width stand 8 bytes of signature, 4 of length and 4 of chunk type; the height
    // follows it.
    constexpr std::size_t WidthAt = 16, HeightAt = 20;
    const auto side = [&](std::size_t at) {
        std::uint32_t value = 0;
        // The highest byte comes first: 00 00 10 00 makes 4096. Without the cast, a signed char
        // above 7F would set all the higher bits.
        for (const char byte : png.substr(at, 4)) value = value << 8 | static_cast<std::uint8_t>(byte);
        return value;
    };
    return png.size() >= HeightAt + 4 && std::max(side(WidthAt), side(HeightAt)) > Pixels::MaxSide;
}

Surface Load(std::string_view file) {
    const bool isPng = file.starts_with("\x89PNG");
    SDL_Surface* surface = nullptr;
    if (file.size() > INT_MAX || (isPng && ClaimsTooMuch(file))) {
        SDL_SetError("it is too large");
    } else if (!isPng && !file.starts_with("\xFF\xD8")) {
        SDL_SetError("it is neither PNG nor JPEG");
    } else {
        surface = IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_TRUE);
    }
    return {surface, SDL_FreeSurface};
}

/// A stream that appends to a string.
SDL_RWops* OpenWriter(std::string& bytes) {
    // It holds only the string's address, so the string must outlive the stream.
    SDL_RWops* stream = SDL_AllocRW();
    if (!stream) return nullptr;
    stream->hidden.unknown.data1 = &bytes;
    // There is no way back: wherever a seek wants to go, the position stays at the end, where the
    // next write appends.
    stream->seek = [](SDL_RWops* self, Sint64, int) {
        return static_cast<Sint64>(static_cast<std::string*>(self->hidden.unknown.data1)->size());
    };
    stream->write = [](SDL_RWops* self, const void* data, std::size_t size, std::size_t count) {
        static_cast<std::string*>(self->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    stream->close = [](SDL_RWops* self) {
        SDL_FreeRW(self);
        return 0;
    };
    return stream;
}

}  // namespace

Pixels Pixels::Blank(int width, int height) {
    return {width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
}

std::optional<Pixels> Pixels::Decode(std::string_view file, std::string_view name) {
    Surface surface = Load(file);
    // Load has looked at the claimed size of PNG files only; this catches large JPEG files.
    if (surface && std::max(surface->w, surface->h) > MaxSide) {
        SDL_SetError("it is too large");
        surface.reset();
    }
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        // The conversion reads the old surface before reset frees it. If it fails, the surface is
        // null and the next check reports it.
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!surface) {
        Console::Error("Cannot read the picture {}: {}", name, SDL_GetError());
        return std::nullopt;
    }

    Pixels pixels = Blank(surface->w, surface->h);
    std::uint8_t* to = pixels.bytes.data();
    for (int y = 0; y < pixels.height; ++y) {
        // Rows of a surface may be padded, so each starts at its pitch and not where the last one
        // ended.
        const auto* from = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
        for (int x = 0; x < pixels.width; ++x, from += 4, to += 4) {
            // Adding 127 rounds to the nearest: 100 at alpha 127 gives 12827 / 255 = 50, where
            // plain division would give 49.
            for (int c = 0; c < 3; ++c) to[c] = static_cast<std::uint8_t>((from[c] * from[3] + 127) / 255);
            to[3] = from[3];
        }
    }
    return pixels;
}

std::string Pixels::EncodePng() const {
    if (bytes.empty()) return {};
    std::vector<std::uint8_t> straight = bytes;
    for (std::uint8_t *pixel = straight.data(), *end = pixel + straight.size(); pixel != end; pixel += 4) {
        const int alpha = pixel[3];
        if (alpha == 0 || alpha == 255) continue;
        for (int c = 0; c < 3; ++c) {
            // The way back: 50 at alpha 127 gives 12813 / 127 = 100. A colour above its alpha
            // would exceed 255, hence the limit.
            pixel[c] = static_cast<std::uint8_t>(std::min(255, (pixel[c] * 255 + alpha / 2) / alpha));
        }
    }
    // The surface borrows the bytes of `straight`, which is declared earlier and so outlives it.
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    std::string file;
    if (!surface || IMG_SavePNG_RW(surface.get(), OpenWriter(file), SDL_TRUE) != 0) return {};
    return file;
}

}  // namespace Engine

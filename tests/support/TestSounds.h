#pragma once

#include <cstdint>
#include <string>

#include "engine/assets/BundleFormat.h"
#include "engine/audio/SoundClip.h"

namespace Engine::TestAssets {

/// A WAVE file of silence: mono, 8 bits, 8000 samples a second.
inline std::string Wave(double seconds) {
    const auto word = [](std::uint32_t value) {
        return std::string{char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
    };
    const auto size = static_cast<std::uint32_t>(seconds * 8000);
    const std::string format = word(0x0001'0001) + word(8000) + word(8000) + word(0x0008'0001);
    return "RIFF" + word(36 + size) + "WAVEfmt " + word(16) + format + "data" + word(size) + std::string(size, '\x80');
}

inline BundleEntry SoundEntry(std::string path, std::string bytes) {
    return {std::move(path), std::string(SoundClip::Kind), Blob(std::move(bytes)), {}};
}

}  // namespace Engine::TestAssets

#pragma once

#include <cstdint>
#include <span>

namespace Engine {

/// Keeps a pile of sounds from clipping. The voices are summed at a share of their volume; this brings the sum back up,
/// and less far for a moment where it would not fit. The sound device owns it, and only its thread uses it.
class Limiter {
public:
    static constexpr float Share = 0.5f;
    /// 1 dB below full scale.
    static constexpr float Ceiling = 29200;

    /// The next samples, left and right in turns.
    void Raise(std::span<std::int16_t> samples);

private:
    float gain_ = 1 / Share;
};

}  // namespace Engine

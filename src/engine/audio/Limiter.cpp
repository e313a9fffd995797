#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

/// For each sample: 3 dB come back in about a quarter of a second.
constexpr float Recovery = 0.000025f;

}  // namespace

void Limiter::Raise(std::span<std::int16_t> samples) {
    // The gain glides down just in time for every sample to fit, so that no wave is cut flat.
    float step = Recovery, lowest = gain_;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float fitting = Ceiling / std::max(std::abs(static_cast<float>(samples[i])), 1.0f);
        step = std::min(step, (fitting - gain_) / static_cast<float>(i + 1));
        lowest = std::min(lowest, fitting);
    }
    for (std::int16_t& sample : samples) {
        gain_ = std::clamp(gain_ + step, lowest, 1 / Share);
        sample = static_cast<std::int16_t>(std::lround(sample * gain_));
    }
}

}  // namespace Engine

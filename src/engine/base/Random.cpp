/*
 * Advances a counter by a fixed step and scrambles it into each result, so the seed alone
 * determines a stream. The shared pair lives in per-run state and starts from fixed seeds until
 * `SeedRun` replaces them.
 */
#include "engine/base/Random.h"

#include <cmath>

#include "engine/base/PerRun.h"

namespace Engine {
namespace {

struct Streams {
    // Kept apart so that drawing for looks never shifts the rules' sequence.
    Random rules{1};
    Random looks{2};
};

}  // namespace

Random& Random::Rules() {
    return PerRun<Streams>().rules;
}

Random& Random::Looks() {
    return PerRun<Streams>().looks;
}

void Random::SeedRun(std::uint64_t seed) {
    Random seeds(seed);
    Rules() = Random(seeds.Next());
    Looks() = Random(seeds.Next());
}

std::uint64_t Random::Next() {
    std::uint64_t mixed = state_ += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
    return mixed ^ (mixed >> 31);
}

int Random::Range(int from, int to) {
    return to <= from ? from : RangeInclusive(from, to - 1);
}

int Random::RangeInclusive(int from, int to) {
    if (to < from) return from;
    // Widened first, since the full `int` range has 2^32 values.
    const auto count = static_cast<std::uint64_t>(std::int64_t{to} - from + 1);
    return static_cast<int>(from + static_cast<std::int64_t>(Below(count)));
}

float Random::Float(float from, float to) {
    // Dividing 24 bits by their maximum reaches both ends.
    constexpr double Largest = (1 << 24) - 1;
    return static_cast<float>(std::lerp(double{from}, double{to}, static_cast<double>(Next() >> 40) / Largest));
}

}  // namespace Engine

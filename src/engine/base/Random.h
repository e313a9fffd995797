#pragma once

#include <cstdint>
#include <iterator>
#include <utility>

namespace Engine {

/// A seeded stream of random numbers that is the same on every platform (SplitMix64; the standard library's
/// distributions differ between systems). Two belong to the run; a level may make one of its own.
class Random {
public:
    explicit Random(std::uint64_t seed = 0) : state_(seed) {}

    /// For whatever reaches the board, a reward or a save.
    static Random& Rules();
    /// For effects, sounds and idle delays.
    static Random& Looks();
    static void SeedRun(std::uint64_t seed);

    std::uint64_t Next();
    /// In [from, to); `from` when that is empty.
    int Range(int from, int to);
    /// In [from, to].
    int RangeInclusive(int from, int to);
    /// In [from, to].
    float Float(float from = 0, float to = 1);

    /// One element, or `nullptr` when there is none.
    template <class Items>
    auto* Pick(Items& items) {
        return std::empty(items) ? nullptr : &items[Below(std::size(items))];
    }
    template <class Items>
    void Shuffle(Items& items) {
        for (auto count = std::size(items); count > 1; --count) std::swap(items[count - 1], items[Below(count)]);
    }

    std::uint64_t State() const { return state_; }

private:
    std::uint64_t Below(std::uint64_t limit) { return Next() % limit; }

    std::uint64_t state_;
};

}  // namespace Engine

/*
 * Plays the game with seeded mischief and expects an empty report from each seed, sharing the
 * seeds out among parameterised portions.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "support/rascal/Mischief.h"

namespace Game {
namespace {

constexpr int Portions = 3, SeedsInAPortion = 2;

// Each seed makes its own run, so there is no fixture.
class RascalSoak : public testing::TestWithParam<int> {};

TEST_P(RascalSoak, NothingBreaksAndTheWayBackIsAlwaysOpen) {
    // Portion 0 plays seeds 1 and 2 and portion 2 plays 5 and 6, so no seed is played twice.
    const int first = GetParam() * SeedsInAPortion + 1, last = first + SeedsInAPortion - 1;
    const std::string saves = testing::TempDir() + "yurbel-saves-" + std::to_string(getpid());
    Mischief::MakeSaves(saves, last / 2 + 1);
    for (int seed = first; seed <= last; ++seed) EXPECT_EQ(Mischief::PlaySeed(seed, saves), "");
    std::filesystem::remove_all(saves);
}
INSTANTIATE_TEST_SUITE_P(, RascalSoak, testing::Range(0, Portions));

}  // namespace
}  // namespace Game

#include "support/robot/Soak.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

constexpr int Portions = 4, SeedsInAPortion = 17;

// Each seed makes its own run, so there is no fixture.
class BoardSoak : public testing::TestWithParam<int> {};

TEST_P(BoardSoak, RandomBoardsComeToRestInOrder) {
    for (int seed = 1; seed <= SeedsInAPortion; ++seed) {
        const std::string report = SoakOneSeed(GetParam() * SeedsInAPortion + seed);
        ASSERT_TRUE(report.empty()) << report;
    }
}
INSTANTIATE_TEST_SUITE_P(, BoardSoak, testing::Range(0, Portions));

}  // namespace
}  // namespace Game

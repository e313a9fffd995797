/*
 * Gives a plant level the crop 8 and expects two complaints at its row, one for the seed and one
 * for the picture, whatever else is found.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(PlantChecks, RefuseAPlantLevelWithoutItsCropOrItsPay) {
    EXPECT_THAT(ProblemsAfter({{"Table/LandLevel.csv", "5,7,36", "5,8,36"}}, {"UI/Planting/crops.svg"}),
                testing::IsSupersetOf({testing::MatchesRegex(".*LandLevel.csv:6:.*Seed has no row 8.*"),
                                       testing::MatchesRegex(".*LandLevel.csv:6:.*there is no .*Lv8.png")}));
}

}  // namespace
}  // namespace ContentBuild

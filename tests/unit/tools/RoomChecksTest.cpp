/*
 * Breaks the furnishing of a room in tables and templates, and looks for the complaints that must
 * come up, or must not. The first test makes four slips in one build and finds them again by file
 * and line. The second makes the template unreadable.
 */
#include <gmock/gmock.h>

#include "support/EditedContent.h"

namespace ContentBuild {
namespace {

TEST(RoomChecks, RefuseARoomThatCouldNotBeFurnished) {
    // With 6 in place of 1 the rug leaves a gap, and the message names the missing batch 5. The
    // renamed piece is reported at the table row that asks for it, not in the template.
    const std::vector<Edit> edits = {
        {"Table/RoomFurniture.csv", "rug_1,0,1,40,1,", "rug_1,0,1,40,6,"},
        {"Prefabs/Furnish/room_living.prefab", "name=\"1010005\"", "name=\"Lamp\""},
        // Both are there, but in the kitchen's folders.
        {"Table/FurnitureChoose.csv", "10100021,table_1,", "10100021,table_2,"},
        {"Table/FurnitureChoose.csv", ",place_fireplace", ",place_teaset"},
    };
    using testing::MatchesRegex;
    EXPECT_THAT(ProblemsAfter(edits, {"Prefabs/Furnish/room_", "Prefabs/Furnish/Placing", "Sprites/Furnish"}),
                testing::IsSupersetOf({
                    MatchesRegex("RoomFurniture.csv:4: .*its room has no batch 5"),
                    MatchesRegex("RoomFurniture.csv:8: .*room_living.prefab has no such piece"),
                    MatchesRegex("FurnitureChoose.csv:4: .*there is no .*/room_living/table_2.png"),
                    MatchesRegex("FurnitureChoose.csv:16: .*there is no .*/room_living/place_teaset.prefab"),
                }));
}

// Its pieces are there, but nothing can see them.
TEST(RoomChecks, ARoomThatCannotBeReadIsNotMissed) {
    using testing::Contains, testing::HasSubstr;
    // Without the closing tag the template can't be parsed. That fault must be told, but the table
    // rows that name its pieces must not be blamed as well.
    EXPECT_THAT(ProblemsAfter({{"Prefabs/Furnish/room_living.prefab", "</object>", ""}}, {"Prefabs/Furnish/room_"}),
                testing::AllOf(Contains(HasSubstr("room_living.prefab:2: not well-formed")),
                               testing::Not(Contains(HasSubstr("no such piece")))));
}

}  // namespace
}  // namespace ContentBuild

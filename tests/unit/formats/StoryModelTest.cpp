/*
 * Reads a small story script and checks what is kept, what is reported and what is refused as a
 * whole. A command that cannot be read is left out and yields a fault with its line, while a
 * missing or mistyped setting gives no story at all.
 */
#include "formats/StoryModel.h"

#include <gmock/gmock.h>

#include "formats/StoryRoleConfigs.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::Field;

const std::string Script = R"({"storyId": 7, "duration": "2.5", "canSkip": true, "canAutoPlay": false, "desc": "",
    "storyConfigs": [
    {"type": 3, "startTime": 2, "roleId": 5, "position3D": {"x": 1}},
    {"type": 20}, {"type": 38}, 4,
    {"type": 15, "duration": "long"},
    {"type": 24, "startTime": 2},
    {"type": 21}]})";

TEST(StoryModel, LeavesOutWhatItCannotReadAndKeepsTheFilesOrderAmongEqualTimes) {
    std::vector<StoryFault> faults;
    const auto story = ReadStory(Script, faults);
    ASSERT_TRUE(story) << story.error;
    EXPECT_EQ(story->duration, 2.5);
    const auto at = [](int line) { return Field(&StoryFault::line, line); };
    EXPECT_THAT(faults, ElementsAre(at(4), at(4), at(4), at(5)));

    std::vector<int> kinds;
    for (const auto& config : story->InStartOrder()) kinds.push_back(static_cast<int>(config->type));
    // 21 has no start time and comes before those at 2; 3 and 24 share that time and keep the
    // file's order.
    EXPECT_THAT(kinds, ElementsAre(21, 3, 24));
    const auto& walk = dynamic_cast<const StoryConfigRoleMove&>(*story->storyConfigs.front());
    EXPECT_EQ(walk.roleId, 5);
    EXPECT_EQ(walk.positon3D, Vec3()) << "its key is spelt otherwise";
}

TEST(StoryModel, NeedsAllSixSettings) {
    const std::pair<std::string, std::string> edits[] = {
        {"storyId", "id"},       {"7", "\"7\""},   {"duration", "length"},       {"true", "1"},
        {"canAutoPlay", "auto"}, {"desc", "note"}, {"storyConfigs", "commands"},
    };
    // find takes the first match, so "7" is the value of storyId and "true" that of canSkip.
    for (const auto& [from, to] : edits) {
        std::vector<StoryFault> faults;
        EXPECT_FALSE(ReadStory(std::string(Script).replace(Script.find(from), from.size(), to), faults)) << from;
    }
}

TEST(StoryModel, NumbersInFileNamesHaveAtLeastFourDigits) {
    EXPECT_EQ(StoryFilePath(7), "Assets/Res/Story/StoryData_0007.json");
    EXPECT_EQ(StoryFilePath(12345), "Assets/Res/Story/StoryData_12345.json");
}

}  // namespace
}  // namespace Game

/*
 * Spoils a sound level in one way at a time, writes it as JSON and checks that reading it names
 * the fault. Many cases are about portals whose pieces could travel in a circle. The other tests
 * check how passage ends are paired and that a bad level file is reported with its line.
 */
#include "formats/LevelData.h"

#include <gmock/gmock.h>

#include "engine/json/Json.h"
#include "support/EditedContent.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Passed to ReadLevel to judge the target keys: "4" is accepted and "5" refused.
bool IsRed(int id) {
    return id == 4;
}

/// A full board whose top row are birth cells.
LevelData Sound() {
    LevelData level;
    level.GridDatas.assign(CELL_COUNT, 1);
    // The board has 12 columns and 9 rows, both counted from 0: index 14 is reported as row 1
    // column 2, and dropping one value leaves 107.
    std::fill_n(level.GridDatas.begin(), MAX_COL, 2);
    level.ElementDatas.assign(CELL_COUNT, 9);
    level.TargetCollectionDict = {{"4", 10}};
    return level;
}

void Put(LevelData& level, Cell cell, GridType type) {
    level.GridDatas[cell.Index()] = static_cast<int>(type);
}

TEST(LevelCheck, NamesWhatIsWrongAndWhere) {
    using enum GridType;
    const std::pair<const char*, void (*)(LevelData&)> cases[] = {
        {"GridDatas: it has 107 values", [](LevelData& it) { it.GridDatas.pop_back(); }},
        {"ElementDatas: it has 0 values", [](LevelData& it) { it.ElementDatas.clear(); }},
        {"GrassDatas: it has 1 values", [](LevelData& it) { it.GrassDatas = {1}; }},
        {"ElementDatas, row 1 column 2: there is no kind 34", [](LevelData& it) { it.ElementDatas[14] = 34; }},
        {"there is no kind -1", [](LevelData& it) { it.GridDatas[14] = -1; }},
        {"10 is no piece", [](LevelData& it) { it.ElementDatas[0] = 10; }},
        {"there is no cell", [](LevelData& it) { it.GridDatas[20] = 0; }},
        {"a cover needs a piece",
         [](LevelData& it) { it.ObstacleDatas.assign(CELL_COUNT, 1), it.ElementDatas[5] = 17; }},
        {"gates need as many exits", [](LevelData& it) { Put(it, {8, 0}, GateEnter); }},
        {"back to its entrance", [](LevelData& it) { Put(it, {8, 3}, PortalEnter), Put(it, {1, 3}, PortalGetout); }},
        // Column 4 has no birth cell, so it is fed from its neighbour.
        {"back to its entrance",
         [](LevelData& it) {
             // Pieces from the exit fall down column 3, slide over to column 4 and reach the
             // entrance at its foot.
             Put(it, {8, 4}, PortalEnter), Put(it, {1, 3}, PortalGetout), Put(it, {0, 4}, NormalGrid);
         }},
        // And so it is as soon as a stone has come to lie in its birth cell.
        {"back to its entrance",
         [](LevelData& it) {
             Put(it, {8, 4}, PortalEnter), Put(it, {1, 3}, PortalGetout), it.FillElementWeightDict = {{"Stone1", 1}};
         }},
        // Pieces also slide into a second birth cell below a hole.
        {"back to its entrance",
         [](LevelData& it) {
             Put(it, {8, 4}, PortalEnter), Put(it, {1, 3}, PortalGetout), Put(it, {4, 4}, BirthPlace);
             // A hole may hold no piece, so its element goes too, or that would be a fault of its
             // own.
             Put(it, {3, 4}, EmptyGrid), it.ElementDatas[Cell{3, 4}.Index()] = 0;
         }},
        {"\"Teal\" is no kind", [](LevelData& it) { it.FillElementWeightDict = {{"Teal", 1}}; }},
        {"\"Vacancy\" is no kind", [](LevelData& it) { it.FillElementWeightDict = {{"Vacancy", 1}}; }},
        {"the weight of Red", [](LevelData& it) { it.FillElementWeightDict = {{"Red", -1}}; }},
        {"one to three targets", [](LevelData& it) { it.TargetCollectionDict.clear(); }},
        {"\"5\" is no piece or grass", [](LevelData& it) { it.TargetCollectionDict["5"] = 1; }},
        {"\"4x\" is no piece or grass", [](LevelData& it) { it.TargetCollectionDict["4x"] = 1; }},
    };
    for (const auto& [text, spoil] : cases) {
        LevelData level = Sound();
        spoil(level);
        EXPECT_THAT(ReadLevel(Json::Write(level), IsRed).error, HasSubstr(text));
    }

    // Here column 4 is fed from its own birth cell and no stone can block it, so nothing returns
    // to the entrance.
    LevelData level = Sound();
    Put(level, {8, 4}, PortalEnter);
    Put(level, {0, 3}, PortalGetout);
    EXPECT_EQ(ReadLevel(Json::Write(level), IsRed).error, "");
}

// Each entrance is matched with the exit of its own row, 2 with 2 and 5 with 5, though the
// entrances share one column and the exits another.
TEST(LevelCheck, EndsInOneColumnPairByRow) {
    LevelData level = Sound();
    for (const int row : {2, 5})
        Put(level, {row, 0}, GridType::PortalEnter), Put(level, {row, 7}, GridType::PortalGetout);
    EXPECT_THAT(PassagesOf(level.GridDatas), ElementsAre(Passage{{2, 0}, {2, 7}}, Passage{{5, 0}, {5, 7}}));
}

TEST(LevelCheck, FailsTheContentBuildWithFileAndLine) {
    const auto problems =
        ContentBuild::ProblemsAfter({{"Data/Match/Level100001.json", "{", "{\n\n\"TreasureDatas\": [7],"}});
    EXPECT_THAT(problems,
                testing::Contains(testing::ContainsRegex("Level100001.json:3:.*TreasureDatas: it has 1 values")));
}

}  // namespace
}  // namespace Game

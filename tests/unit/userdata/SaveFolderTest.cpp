/*
 * Puts the save folder into the states that an interrupted or failed replacement can leave, then
 * checks which texts count as the latest and what recovery leaves behind. New texts wait beside
 * the old ones with the ending .new until replace.list names them all and closes with a line
 * holding a single dot. From that moment the new texts count, and before it the old ones do.
 */
#include "userdata/save/SaveFolder.h"

#include "engine/io/Files.h"
#include "unit/userdata/SaveTest.h"

namespace Game {
namespace {

using SaveFolderTest = SaveTest;

TEST_F(SaveFolderTest, AnInterruptedReplacementEndsAllOldOrAllNew) {
    const Texts allOld = {{"a.json", "old"}, {"b.json", "old"}};
    const Texts allNew = {{"a.json", "new"}, {"b.json", "new"}};
    const struct {
        const char* moment;
        Texts left;
        const Texts& expected;
    } cases[] = {
        {"half of a new file", {{"a.json.new", "new"}, {"b.json.new", "n"}}, allOld},
        {"list not in place",
         {{"a.json.new", "new"}, {"b.json.new", "new"}, {"replace.list.tmp", "a\nb\n.\n"}},
         allOld},
        {"half a list", {{"a.json.new", "new"}, {"b.json.new", "new"}, {"replace.list", "a\n"}}, allOld},
        {"a path on the list", {{"a.json.new", "new"}, {"replace.list", "../user/a\n.\n"}}, allOld},
        {"complete list", {{"a.json.new", "new"}, {"b.json.new", "new"}, {"replace.list", "a\nb\n.\n"}}, allNew},
        {"one rename done", {{"a.json", "new"}, {"b.json.new", "new"}, {"replace.list", "a\nb\n.\n"}}, allNew},
        {"list not removed", {{"a.json", "new"}, {"b.json", "new"}, {"replace.list", "a\nb\n.\n"}}, allNew},
    };
    const SaveFolder folder(SaveFolderPath());
    // Copies each case, so that left can be completed although the table is const; expected
    // remains a reference.
    for (auto [moment, left, expected] : cases) {
        SCOPED_TRACE(moment);
        // Inserting into a map keeps the keys that are there. In the case of one rename done,
        // a.json stays new and only b.json is added as old.
        left.insert(allOld.begin(), allOld.end());
        PutOnDisk(left);

        // Read before Recover, since the latest path has to be right even while the folder is
        // still unrepaired.
        EXPECT_EQ(Files::Read(folder.LatestPathOf("a")), expected.at("a.json"));
        EXPECT_EQ(Files::Read(folder.LatestPathOf("b")), expected.at("b.json"));
        EXPECT_TRUE(folder.Recover());
        EXPECT_EQ(OnDisk(), expected);
    }
}

TEST_F(SaveFolderTest, RenamesThatFailedAreMadeUpForBeforeTheNextFilesAreWritten) {
    const SaveFolder folder(SaveFolderPath());
    const std::string obstacle = SaveFolderPath() + "/b.json";
    // A folder in the file's place makes the rename fail, though b.json.new can still be written.
    Files::CreateFolder(obstacle);

    EXPECT_FALSE(folder.Replace(std::vector<SaveFile>{{"a", "1"}, {"b", "1"}}));
    // Refused before "2" is written, because the rename of "1" is still due and fails again.
    EXPECT_FALSE(folder.Replace(std::vector<SaveFile>{{"b", "2"}}));
    EXPECT_EQ(Files::Read(folder.LatestPathOf("b")), "1");
    EXPECT_EQ(TakeMessages("Cannot rename"), 2);

    Files::Remove(obstacle);
    EXPECT_TRUE(folder.Replace(std::vector<SaveFile>{{"c", "3"}}));
    EXPECT_EQ(OnDisk(), (Texts{{"a.json", "1"}, {"b.json", "1"}, {"c.json", "3"}}));
}

}  // namespace
}  // namespace Game

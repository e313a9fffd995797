/*
 * Writes, reads, lists and removes files in the test's data folder and checks results, messages
 * and remaining names. Names lists the folder with a slash after subfolders, which would reveal
 * leftovers.
 */
#include "engine/io/Files.h"

#include "support/EngineTest.h"
#include "support/FullDisk.h"

namespace Engine {
namespace {

struct FilesTest : EngineTest {
    std::string Names() {
        std::string names;
        for (const auto& entry : Files::List(DataFolder())) names += entry.name + (entry.isFolder ? "/ " : " ");
        return names;
    }
    const std::string file = DataFolder() + "/file";
};

TEST_F(FilesTest, AWriteThatFailsHalfWayKeepsTheOldFileAndLeavesNothingBehind) {
    ASSERT_TRUE(Files::Write(file, "old"));
    {
        // Makes writing fail inside this block, after the text has begun to be written; the old
        // content must survive.
        const FullDisk full(4);
        EXPECT_FALSE(Files::Write(file, "far too long"));
    }
    EXPECT_EQ(TakeMessages("Cannot write " + file), 1);
    EXPECT_EQ(Files::Read(file), "old");
    EXPECT_EQ(Names(), "file ");
}

TEST_F(FilesTest, WritingReplacesAndAppendingAdds) {
    // The length is given because the text contains a zero byte, which would otherwise end it.
    const std::string bytes("a\0b", 3);
    Files::Write(file, "something longer");
    Files::Write(file, bytes);
    Files::AppendQuietly(file, "c");
    EXPECT_EQ(Files::Read(file), bytes + "c");
    EXPECT_EQ(Files::List(DataFolder()).at(0).size, 4);
}

TEST_F(FilesTest, WhatIsMissingIsNoFailureButWhatCannotBeReadIs) {
    EXPECT_FALSE(Files::Read(file));
    EXPECT_TRUE(Files::List(file).empty());
    EXPECT_TRUE(Files::Remove(file));
    EXPECT_TRUE(Messages().empty());

    // Makes "file" itself a folder, so reading and writing it fail with a message each, while
    // Remove deletes it with its content.
    ASSERT_TRUE(Files::CreateFolder(file + "/inner"));
    EXPECT_FALSE(Files::Read(file));
    EXPECT_FALSE(Files::Write(file, "over a folder"));
    EXPECT_EQ(TakeMessages(file), 2);
    EXPECT_TRUE(Files::Remove(file));
    EXPECT_EQ(Names(), "");
}

TEST_F(FilesTest, SettingAsideNeverOverwrites) {
    Files::Write(file, "first");
    Files::SetAside(file);
    Files::CreateFolder(file);
    // The first name is taken by the earlier file, so the folder gets a number.
    EXPECT_EQ(Files::SetAside(file), file + ".unreadable-2");
    EXPECT_EQ(Names(), "file.unreadable file.unreadable-2/ ");
    EXPECT_EQ(Files::Read(file + ".unreadable"), "first");
}

}  // namespace
}  // namespace Engine

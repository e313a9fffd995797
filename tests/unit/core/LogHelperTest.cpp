/*
 * Checks how console messages reach the log files: queued first, written by Refrensh, and spread
 * over a limited number of files. The tests seed a folder with files of chosen sizes, start
 * LogHelper, log through Console and compare names and bytes on disk. Seeding has to come before
 * Init, which picks the file to go on with. The clock stands still, so file names and time stamps
 * can be compared exactly.
 */
#include "core/log/LogHelper.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "core/log/LogWriter.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

using testing::ElementsAre;

class LogHelperTest : public EngineTest {
protected:
    // The last field is in microseconds: 62500 shows up as .0625 in the log lines.
    LogHelperTest() { Clock::SetVirtualUtc(Clock::ToUtc({2026, 3, 4, 5, 6, 7, 62500})); }

    void Seed(const std::string& name, std::size_t size) {
        Files::CreateFolder(folder_);
        Files::Write(folder_ + name, std::string(size, 'x'));
    }
    std::string Content(const std::string& name) const { return Files::Read(folder_ + name).value_or("missing"); }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const auto& entry : Files::List(folder_)) names.push_back(entry.name);
        return names;
    }

    const std::string folder_ = DataFolder() + "/logs/";
    const std::string newName_ = "Log_20260304050607.log";
    const std::string header_ = "\xEF\xBB\xBF[Yurbel Garden] - 2026/03/04 05:06:07\n";
};

TEST_F(LogHelperTest, WritesTheHeaderAndOneLineAMessageWithAStackFromWarningsOn) {
    Console::Log("too early");
    LogHelper::Init();
    Console::Log("plain");
    LogHelper::LogError("switched off");
    Console::Warning("careful");
    // Up to here the messages are merely queued, so the file holds nothing but its header.
    EXPECT_EQ(Content(newName_), header_);
    LogHelper::Refrensh();
    EXPECT_EQ(Content(newName_), header_ + "05:06:07.0625 - [Log] plain\n05:06:07.0625 - [Warning] careful\n" +
                                     Messages().back().stack + "\n");
}

TEST_F(LogHelperTest, GoesOnInTheOldestFileWithRoomThenRollsOverAndKeepsThree) {
    // A is over the limit and B one byte short of it, so B is taken although C has more room.
    // "fills" pushes B past the limit, "rolls" opens the new file, and A goes to keep the count at
    // three.
    Seed("A.log", LogWriter::LOG_FILE_MAX_LENGTH + 1);
    Seed("B.log", LogWriter::LOG_FILE_MAX_LENGTH - 1);
    Seed("C.log", 1);
    LogHelper::Init();
    for (const char* text : {"fills", "rolls"}) {
        Console::Log("{}", text);
        LogHelper::Refrensh();
    }
    EXPECT_THAT(Names(), ElementsAre("B.log", "C.log", newName_));
    EXPECT_TRUE(Content("B.log").ends_with("x05:06:07.0625 - [Log] fills\n"));
    EXPECT_EQ(Content(newName_), header_ + "05:06:07.0625 - [Log] rolls\n");
}

TEST_F(LogHelperTest, AFailedRollOverKeepsTheCurrentFile) {
    Seed("A.log", LogWriter::LOG_FILE_MAX_LENGTH);
    // A folder that already has the new file's name makes creating that file fail.
    Files::CreateFolder(folder_ + newName_);
    LogHelper::Init();
    Console::Log("first");
    Console::Log("second");
    LogHelper::Refrensh();
    EXPECT_EQ(TakeMessages("Can't write the log file"), 1);
    EXPECT_TRUE(Content("A.log").ends_with("second\n"));
}

TEST_F(LogHelperTest, AFileThatCannotBeWrittenIsReportedOnceAndTheQueueIsCapped) {
    LogHelper::Init();
    // Without its folder the file can't be written, so the lines pile up in the queue from here
    // on.
    Files::Remove(folder_);
    for (std::size_t i = 0; i < LogHelper::MaxQueued + 10; ++i) {
        Console::Log("line");
        LogHelper::Refrensh();
    }
    EXPECT_EQ(TakeMessages("Can't write the log file"), 1);
    Files::CreateFolder(folder_);
    LogHelper::Refrensh();
    // Ten more lines than MaxQueued were logged; the surplus is gone once writing works again.
    EXPECT_EQ(std::ranges::count(Content(newName_), '\n'), std::ptrdiff_t{LogHelper::MaxQueued});
}

TEST_F(LogHelperTest, AHealthyFileTakesABurstOfAnySize) {
    LogHelper::Init();
    for (std::size_t i = 0; i < LogHelper::MaxQueued; ++i) Console::Log("line");
    // One line beyond MaxQueued still gets written, so the cap doesn't refuse lines while the file
    // is healthy.
    Console::Log("last");
    LogHelper::Refrensh();
    EXPECT_TRUE(Content(newName_).ends_with("last\n"));
}

}  // namespace
}  // namespace Game

#include "engine/io/Settings.h"

#include <cstdlib>

#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using SettingsTest = EngineTest;
using PreferencesTest = EngineTest;

TEST_F(SettingsTest, TheEnvironmentOverrulesTheFileButOnlyInARunThatLoads) {
    const std::string file = DataFolder() + "/settings.json";
    Files::Write(file, R"({"ads.key":"file","ads.unit":"file"})");
    setenv("SETTINGS_TEST_ADS_KEY", "environment", 1);
    Settings::Load(file, "SETTINGS_TEST_");
    EXPECT_EQ(Settings::Get("ads.key"), "environment");
    EXPECT_EQ(Settings::Get("ads.unit"), "file");
    NewRun();
    EXPECT_EQ(Settings::Get("ads.key"), "");
}

TEST_F(SettingsTest, ABrokenFileIsNamedWithoutQuotingItsSecrets) {
    const std::string file = DataFolder() + "/settings.json";
    Files::Write(file, R"({"ads.key":"secret)");
    Settings::Load(file, "SETTINGS_TEST_");
    EXPECT_EQ(TakeMessages("secret"), 0);
    EXPECT_EQ(TakeMessages(file), 1);
}

TEST_F(PreferencesTest, AnUnreadableFileIsSetAsideAndNewValuesLastOverTheRun) {
    const std::string file = DataFolder() + "/preferences.json";
    Files::Write(file, R"({"user_id":"cut o)");
    EXPECT_TRUE(Preferences::Set("key", "花"));
    EXPECT_EQ(TakeMessages(file), 1);
    EXPECT_EQ(Files::Read(file + ".unreadable"), R"({"user_id":"cut o)");
    NewRun();
    EXPECT_EQ(Preferences::Get("key"), "花");
}

}  // namespace
}  // namespace Engine

/*
 * Asks for device and user ids as different platforms and checks what is kept for the next run. A
 * desktop makes its own device ids and stores the last, Android takes the id and country from its
 * plugin, and the other two cases get empty ones.
 */
#include "net/DeviceID.h"

#include <gmock/gmock.h>

#include "engine/io/Device.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

using DeviceIDTest = EngineTest;

TEST_F(DeviceIDTest, ADesktopKeepsTheLastNewIdAndNoEmptyUserIdOverTheRun) {
    const std::string first = DeviceID::GetNewDeviceID();
    const std::string second = DeviceID::GetNewDeviceID();
    EXPECT_NE(first, second);
    EXPECT_THAT(second, testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
    EXPECT_TRUE(DeviceUserID::SaveUserIDToWindowsDevice("user"));
    // Refused, so it does not overwrite the user stored just before, which the next run still
    // finds.
    EXPECT_FALSE(DeviceUserID::SaveUserIDToWindowsDevice(""));

    NewRun();
    EXPECT_EQ(DeviceID::GetWindowsLocalSavedDeviceID(), second);
    EXPECT_EQ(DeviceUserID::GetWindowsLocalSavedUserID(), "user");
}

TEST_F(DeviceIDTest, OnlyAndroidAsksThePluginAndNoPhoneWritesPreferences) {
    struct Plugin : AndroidPlugin {
        std::string GameGetDevicID() override { return "id"; }
        std::string GameGetDeviceCountry() override { return "TW"; }
    };
    InstallService<AndroidPlugin, Plugin>();
    const std::pair<Platform, std::string> cases[] = {
        {Platform::Android, "Android/id/TW"}, {Platform::IPhone, "iOS//"}, {Platform::Other, "//"}};
    for (const auto& [platform, answers] : cases) {
        Device::Override().platform = platform;
        EXPECT_EQ(
            DeviceID::GetDeviceType() + "/" + DeviceID::GetNewDeviceID() + "/" + DeviceCountry::GetDeviceCountry(),
            answers);
    }
    // The three cases asked for new ids, and none of them was stored.
    EXPECT_EQ(DeviceID::GetWindowsLocalSavedDeviceID(), "");
}

}  // namespace
}  // namespace Game

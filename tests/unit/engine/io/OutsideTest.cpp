#include <fmt/ranges.h>

#include <array>

#include "engine/app/Snapshot.h"
#include "engine/assets/Sprite.h"
#include "engine/io/Browser.h"
#include "engine/io/Device.h"
#include "engine/io/Files.h"
#include "engine/io/PictureFolder.h"
#include "engine/scene/CameraStack.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using OutsideTest = EngineTest;

TEST_F(OutsideTest, OnlyAnHttpsAddressIsOpened) {
    for (const char* address : {"", "http://a.example", "file:///etc/passwd", "https://", "https:///etc", "https://-x",
                                "--help https://a.example", "https://a.example/ --x", "https://a.example/\n`x`"}) {
        EXPECT_FALSE(Browser::Open(address)) << address;
        EXPECT_EQ(TakeMessages("is no https address"), 1);
    }
    const std::string address = "https://help.example/faq?topic=a%20b&x=1#top";
    EXPECT_TRUE(Browser::Open(address));
    EXPECT_EQ(Browser::Opened(), std::vector{address});
}

TEST_F(OutsideTest, TheUsersPictureFolderIsTheOneThatTheDesktopNames) {
    setenv("HOME", DataFolder().c_str(), /*overwrite=*/0);
    const std::string home = std::getenv("HOME");
    setenv("XDG_CONFIG_HOME", DataFolder().c_str(), 1);
    const std::pair<const char*, std::string> cases[] = {
        {"# XDG_PICTURES_DIR=\"/old\"\nXDG_PICTURES_DIR=\"$HOME/图片\"\n", home + "/图片"},
        {"XDG_PICTURES_DIR=\"/media/photos\"", "/media/photos"},
        {"XDG_PICTURES_DIR=\"relative\"", home + "/Pictures"},
    };
    for (const auto& [lines, folder] : cases) {
        Files::Write(DataFolder() + "/user-dirs.dirs", lines);
        EXPECT_EQ(PictureFolder::OfUser(), folder);
    }
    unsetenv("XDG_CONFIG_HOME");
}

TEST_F(OutsideTest, TheLanguageIsTheFirstKnownOneThatTheEnvironmentNames) {
    using enum SystemLanguage;
    constexpr const char* Names[] = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
    const std::pair<std::array<const char*, 4>, SystemLanguage> cases[] = {
        {{"", "", "", "zh_CN.UTF-8"}, ChineseSimplified},
        {{"", "", "zh_HK", "en_GB"}, ChineseTraditional},
        {{"", "en_US.UTF-8", "zh_CN", "zh_CN"}, English},
        {{"", "de_DE.UTF-8", "", "zh_CN"}, Other},
        {{"de:zh:en", "", "", "en_US.UTF-8"}, Chinese},
        {{"de", "", "", "en_US.UTF-8"}, English},
        {{"zh_CN", "C", "", "zh_CN"}, Other},
        {{"zh_CN:en", "C.UTF-8", "", ""}, ChineseSimplified},
    };
    Device::Override().language.reset();
    for (const auto& [values, language] : cases) {
        for (int i = 0; i < 4; ++i) setenv(Names[i], values[i], /*overwrite=*/1);
        EXPECT_EQ(Device::Language(), language) << fmt::format("{}", fmt::join(values, " "));
    }
}

TEST_F(OutsideTest, ThePictureOfTheScreenIsSaved) {
    SceneObject::Create()->Add<Camera>(Camera::Authored{.main = true, .background = {0, 1, 0, 1}});
    const auto picture = Snapshot::OfScreen();
    ASSERT_TRUE(PictureFolder::Save(picture.get(), "a.png"));
    const auto saved = Pixels::Decode(Files::Read(DataFolder() + "/Pictures/a.png").value(), "a.png");
    EXPECT_EQ(saved->width, 1920);
    EXPECT_EQ(std::vector(saved->At(9, 9), saved->At(10, 9)), (std::vector<std::uint8_t>{0, 255, 0, 255}));

    EXPECT_FALSE(PictureFolder::Save(picture.get(), "../a.png"));
    EXPECT_FALSE(PictureFolder::Save(nullptr, "b.png"));
    PictureFolder::SetPath(DataFolder() + "/Pictures/a.png/below");
    EXPECT_FALSE(PictureFolder::Save(picture.get(), "c.png"));
    EXPECT_EQ(TakeMessages(".png"), 3);
}

}  // namespace
}  // namespace Engine

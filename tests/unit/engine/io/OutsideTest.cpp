#include "engine/app/Snapshot.h"
#include "engine/assets/Sprite.h"
#include "engine/io/Browser.h"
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

TEST_F(OutsideTest, ACamerasPictureIsSavedWithoutTheUI) {
    const auto camera = SceneObject::Create()->Add<Camera>(Camera::Authored{.main = true, .background = {0, 1, 0, 0}});
    CameraStack::SetUIPainter(Bind(scope_, [](Batch& batch) { batch.Fill({}, {0, 0, 99, 99}, {}); }));
    const auto picture = Snapshot::OfCamera(camera);
    ASSERT_TRUE(PictureFolder::Save(picture.get(), "a.png"));
    const auto saved = Pixels::Decode(Files::Read(DataFolder() + "/Pictures/a.png").value(), "a.png");
    EXPECT_EQ(saved->width, 1920);
    EXPECT_EQ(std::vector(saved->At(9, 9), saved->At(10, 9)), (std::vector<std::uint8_t>{0, 255, 0, 255}));

    EXPECT_FALSE(PictureFolder::Save(picture.get(), "../a.png"));
    EXPECT_FALSE(PictureFolder::Save(Snapshot::OfCamera(nullptr).get(), "b.png"));
    PictureFolder::SetPath(DataFolder() + "/Pictures/a.png/below");
    EXPECT_FALSE(PictureFolder::Save(picture.get(), "c.png"));
    EXPECT_EQ(TakeMessages(".png"), 3);
}

}  // namespace
}  // namespace Engine

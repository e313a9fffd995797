#include "engine/app/Dissolve.h"

#include "UiTest.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"

namespace Engine::UI {
namespace {

class Dissolving : public UiTest {
protected:
    Dissolving() { Screen::SetSize({32, 18}); }

    /// The red of the top left corner in the next frame's picture.
    int NextRed() {
        RunFrames();
        return renderer_.DrawToPixels(dissolve_.NextPicture()).At(0, 0)[0];
    }

    /// It must begin at once, never leap, and end in time.
    void ExpectGlide(int from, int to) {
        for (int frame = 0; frame < Clock::FramesIn(Dissolve::Seconds); ++frame) {
            const int red = NextRed();
            EXPECT_LT(std::abs(red - from), 35);
            EXPECT_TRUE(frame > 0 || red != from);
            from = red;
        }
        EXPECT_NEAR(from, to, 1);
    }

    BatchRenderer& renderer_ = Engine::Window::ForPictures()->Drawing();
    Dissolve dissolve_{renderer_};
};

TEST_F(Dissolving, ScreensAndVeilsFadeButWhatChangesInsideAScreenDoesNot) {
    const auto panel = Show(R"(<panel size="full"><graph name="red" w="900" h="900" color="#F00"/>
        <graph name="veil" size="full" color="#000000B3" visible="false"/></panel>)");
    EXPECT_EQ(NextRed(), 255);
    panel->Child("red")->SetAlpha(0.8f);
    EXPECT_EQ(NextRed(), 204);

    panel->Child("veil")->SetVisible(true);
    ExpectGlide(204, 61);
    panel->Child("veil")->SetVisible(false);
    const int onTheWay = (NextRed(), NextRed(), NextRed());
    panel->Dispose();
    ExpectGlide(onTheWay, 0);
    EXPECT_EQ(dissolve_.NextPicture().QuadCount(), 0);
}

TEST_F(Dissolving, WhatComesBehindAnOpaquePanelIsNoCut) {
    Show(R"(<panel size="full"><graph size="full" color="#F00"/></panel>)")->SetSortingOrder(10);
    NextRed();
    Root::Instance().AddChild(Packages::Create<Component>("Test", "Main"));
    EXPECT_EQ(dissolve_.NextPicture().QuadCount(), 0);
}

TEST_F(Dissolving, ThePictureBeforeACutOutlastsItsTextures) {
    const auto texture = Texture::Create({1, 1, {255, 0, 0, 255}});
    const auto loader =
        Show(R"(<panel><loader name="red" w="900" h="900" fit="stretch"/></panel>)")->Child<Loader>("red");
    loader->SetRegion({.texture = texture, .size = {1, 1}});
    EXPECT_EQ(NextRed(), 255);
    texture->Clear();
    Dissolve::Ask();
    ExpectGlide(255, 0);
}

TEST_F(Dissolving, ACutThatIsSparedShowsAtOnce) {
    NextRed();
    Show(R"(<panel size="full"><graph size="full" color="#F00"/></panel>)");
    Dissolve::Spare();
    EXPECT_EQ(NextRed(), 255);
}

}  // namespace
}  // namespace Engine::UI

#include "core/Prelude.h"
#include "engine/input/Input.h"
#include "support/EngineTest.h"
#include "support/driver/Place.h"
#include "support/journey/Sight.h"

namespace Game {
namespace {

using DoubleClicks = EngineTest;

/// With the screens that a click has opened, and back to the garden by the Escape key.
std::string Visit(std::string_view button, void (*click)(Vec2)) {
    const auto point = Sight::PointOn(Play::Find(button));
    EXPECT_TRUE(point) << button;
    if (point) click(*point);
    Play::Wait(1.5);
    const std::string screens = Sight::AllScreens();
    for (int presses = 0; presses < 5 && Sight::FrontScreen() != Sight::Garden; ++presses) {
        Input::PutKey(Key::Escape);
        Play::Wait(1.5);
    }
    EXPECT_EQ(Sight::FrontScreen(), Sight::Garden) << button;
    return screens;
}

TEST_F(DoubleClicks, EveryButtonOfTheGardenAndItsMenuLeadsWhereASingleClickDoes) {
    Place::Named("main-full")->Visit();
    Play::Wait(1);
    for (const char* button : {"m_taskBtn", "m_levelBtn", "m_characterBtn", "btn_sp", "btn_furnish", "btn_ZBG",
                               "m_head", "m_btnRaffle", "m_giftBtn", "m_btnGoldRaffle", "m_freeGold", "m_yurbeladBtn",
                               "m_resJadeLabel", "m_resGoldLabel", "m_resPowerLabel", "m_resYurbelLabel"}) {
        const std::string single = Visit(button, Play::Tap);
        EXPECT_NE(single, Sight::AllScreens()) << button << " opens nothing";
        EXPECT_EQ(Visit(button, Play::DoubleTap), single) << button;
    }
    for (const char* button :
         {"btn_personalInfo", "btn_package", "btn_shop", "btn_rwda", "btn_pdjy", "btn_files", "btn_mail", "btn_set"}) {
        const auto visit = [&](void (*click)(Vec2)) {
            Play::Press("m_characterBtn");
            Play::Wait(1);
            return Visit(button, click);
        };
        const std::string single = visit(Play::Tap);
        EXPECT_EQ(visit(Play::DoubleTap), single) << button;
    }
}

}  // namespace
}  // namespace Game

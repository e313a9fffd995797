/*
 * Lets resource icons fly along a curve and checks their path, their sounds, their trail and the
 * call at the end. A flight sounds at its start, when it sets off and when it arrives, and each
 * sound is taken as it is checked. The remaining tests end flights early, by removing the icon or
 * the parent it was started with, and expect neither a sound nor an arrival after that.
 */
#include "core/audio/AudioManager.h"
#include "core/ui/ResourceEffectManager.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

class Flights : public EngineTest {
protected:
    Flights() {
        Play::StartGame();
        Travel::WaitForScene("Login");
        parent_ = UI::Make<UI::Component>();
        UI::Root::Instance().AddChild(parent_);
    }

    // Flies 800 to the right from {100, 500}. The last argument counts arrivals; removeAtEnd
    // decides whether the icon is left for the test to look at.
    Ref<UI::Widget> Fly(ResourceType type, bool removeAtEnd = true) {
        return ResourceEffectManager::Instance().MoveIconWithBezierCurve(type, {80, 80}, {100, 500}, {900, 500}, 0.5f,
                                                                         0.25f, parent_, 1, Ease::Linear, removeAtEnd,
                                                                         Bind(scope_, [this] { ++arrivals_; }));
    }
    // Stopping a sound also tells whether it was there, so a sound that was taken is not found
    // again by a later check.
    static bool TakeSound(const std::string& name) { return AudioManager::Instance().Stop("Effect/" + name); }
    static Ref<SceneObject> TrailOf(const Ref<UI::Widget>& holder) { return holder->Node()->Descendant("Coin_Trail"); }

    Ref<UI::Component> parent_;
    int arrivals_ = 0;
};

// The control point is halfway along the way, moved sideways by 0.2 of its length; smaller y is
// higher up. From {0, 0} to {100, 100} the middle is {50, 50} and the length 141.4, so the shift
// is 28.3, or {20, -20}, giving {70, 30}. Swapping start and end changes nothing, and a way of no
// length yields the point itself.
TEST(ControlPoint, LiesAboveTheWayOrLeftOfAVerticalOne) {
    const struct {
        Vec2 start, end, control;
    } cases[] = {
        {{0, 0}, {100, 0}, {50, -20}},  {{100, 0}, {0, 0}, {50, -20}},  {{0, 100}, {0, 0}, {-20, 50}},
        {{0, 0}, {0, 100}, {-20, 50}},  {{0, 0}, {100, 100}, {70, 30}}, {{0, 100}, {100, 0}, {30, 30}},
        {{100, 100}, {0, 0}, {70, 30}}, {{7, 9}, {7, 9}, {7, 9}},
    };
    for (const auto& [start, end, control] : cases) {
        const Vec2 got = ResourceEffectManager::CaculateBezierControlPoint(start, end, 0.5f, 0.2f);
        EXPECT_LT((got - control).Length(), 0.001f) << "from " << start.x << "," << start.y << " to " << end.x;
    }
}

TEST_F(Flights, FollowTheCurveWithTheirThreeSounds) {
    for (const auto& [type, prefix] : {std::pair(ResourceType::Gold, "gold"), {ResourceType::Diamond, "flower"}}) {
        arrivals_ = 0;
        const std::string sound = prefix;
        const Ref<UI::Widget> object = Fly(type, false);
        EXPECT_TRUE(TakeSound(sound + "_out"));
        RunFrames(2);
        EXPECT_EQ(object->Position(), (Vec2{100, 500}));
        EXPECT_FALSE(TakeSound(sound + "_fly"));

        RunFrames(31);
        EXPECT_TRUE(TakeSound(sound + "_fly"));
        // The control point lies 0.25 * 800 = 200 above the line, at 300. The curve reaches half
        // that height: 500 / 4 + 300 / 2 + 500 / 4 = 400.
        EXPECT_NEAR(object->Y(), 400, 2) << "the top of the curve";
        EXPECT_EQ(arrivals_, 0);

        RunSeconds(0.55);
        EXPECT_TRUE(TakeSound(sound + "_in"));
        EXPECT_EQ(object->Position(), (Vec2{900, 500}));
        EXPECT_EQ(arrivals_, 1);
    }
}

// The trail is switched off instead of destroyed when the icon goes, so the next flight gets the
// same object, even after a change of scene.
TEST_F(Flights, GiveTheirTrailBackForTheNextOne) {
    const Ref<UI::Widget> first = Fly(ResourceType::Gold);
    const Ref<SceneObject> trail = TrailOf(first);
    RunSeconds(1.2);
    EXPECT_FALSE(first);
    ASSERT_TRUE(trail);
    EXPECT_FALSE(trail->IsActive());

    Travel::ToMain();
    EXPECT_EQ(TrailOf(Fly(ResourceType::Gold)), trail);
    // Here the flight is cut off in the middle. The trail hangs below the icon at that moment and
    // must be taken out before the parent goes, or it would be destroyed too.
    parent_->Dispose();
    ASSERT_TRUE(trail);
    EXPECT_FALSE(trail->IsActive());
}

// Three early ends: an icon disposed at once, one moved to the root before its parent goes, and
// one disposed along with the parent. The moved icon still exists, yet its flight ends because the
// parent it was started with is gone.
TEST_F(Flights, EndQuietlyWithoutTheirObjectOrParent) {
    Fly(ResourceType::Diamond)->Dispose();
    const Ref<UI::Widget> moved = Fly(ResourceType::Diamond);
    Fly(ResourceType::Yurbel);
    RunSeconds(0.2);
    UI::Root::Instance().AddChild(moved);
    parent_->Dispose();

    // The checks fall at 0.55 and 1.1 seconds, past the times at which an undisturbed flight has
    // made its second and third sound.
    RunSeconds(0.35);
    EXPECT_FALSE(TakeSound("flower_fly"));
    RunSeconds(0.55);
    EXPECT_FALSE(TakeSound("flower_in"));
    EXPECT_EQ(arrivals_, 0);
}

}  // namespace
}  // namespace Game

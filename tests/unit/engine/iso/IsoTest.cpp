#include "engine/iso/Iso.h"

#include "engine/iso/IsoBox.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

class IsoTest : public EngineTest {
protected:
    /// A box of 4 by 2, and 3 high, that begins at (10, 20).
    static Ref<SceneObject> Boxed(float depth) {
        const auto object = SceneObject::Create();
        object->SetPosition({0, 0, depth});
        object->Add<IsoObject>()->SetPosition({10, 20, 0});
        object->Add<IsoBox>(Vec3{4, 2, 3}, Vec3{2, 1, 1.5f});
        return object;
    }
};

TEST_F(IsoTest, TweensMoveTheObjectInTheWorldWhereverItsParentStandsAndKeepItsDepth) {
    const auto parent = SceneObject::Create(), object = Boxed(70);
    parent->SetPosition({5, 5, 0});
    object->SetParent(parent);
    TweenIsoX(object->Find<IsoObject>(), 4, 0.5);
    TweenIsoY(object->Find<IsoObject>(), 2, 0.25);
    RunSeconds(0.5);
    EXPECT_NEAR(object->Position().x, 1.732f, 1e-4);
    EXPECT_NEAR(object->Position().y, 3, 1e-4);
    EXPECT_EQ(object->Position().z, 70);
    EXPECT_NEAR(Iso::FromWorld(object->Position().XY()).x, 4, 1e-4);
}

TEST_F(IsoTest, ABoxIsHitInsideItsSixSidedOutline) {
    const auto object = Boxed(0);
    for (const Vec3 corner : {Vec3{10, 20, 0}, {14, 20, 0}, {14, 20, 3}, {14, 22, 3}, {10, 22, 3}, {10, 22, 0}}) {
        const Vec2 centre = Iso::ToWorld({12, 21, 1.5f}), out = Iso::ToWorld(corner) - centre;
        EXPECT_EQ(Picking::IsoAt(centre + out * 0.98f), object);
        EXPECT_FALSE(Picking::IsoAt(centre + out * 1.02f));
    }
}

TEST_F(IsoTest, TheNearestBoxThatMayBePickedWins) {
    const auto hidden = Boxed(1), passed = Boxed(2), near = Boxed(3);
    Boxed(4);
    hidden->SetActive(false);
    passed->SetEngineLayer(Layer::Unpicked);
    EXPECT_EQ(Picking::IsoAt(Iso::ToWorld({12, 21, 0})), near);
}

}  // namespace
}  // namespace Engine

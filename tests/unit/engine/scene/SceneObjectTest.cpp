/*
 * Checks the tree of scene objects: placement through parents, the order of children, lookup by
 * path or tag, and lifetime. Placements are compared by distance, because they pass through
 * rotations and scales that round. Destruction comes in two forms here, at once or after the next
 * frame, and a Ref to a destroyed object turns false.
 */
#include "engine/scene/SceneObject.h"

#include "engine/scene/Scenes.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using SceneObjectTest = EngineTest;

// Takes three numbers or a finished Vec3 after the first argument. The first argument is evaluated
// again for the message when the check fails, so it should have no side effects.
#define EXPECT_AT(actual, ...) \
    EXPECT_LT(((actual) - Vec3{__VA_ARGS__}).Length(), 1e-3f) << (actual).x << " " << (actual).y << " " << (actual).z

std::string ChildNames(const Ref<SceneObject>& parent) {
    std::string names;
    for (const auto& child : parent->Children()) names += child->Name();
    return names;
}

TEST_F(SceneObjectTest, ParentingKeepsTheWorldPlacementOrTheLocalValues) {
    const auto parent = SceneObject::Create(), child = SceneObject::Create();
    parent->SetLocalPosition({1, 0, 5});
    parent->SetLocalAngles({0, 0, 90});
    parent->SetLocalScale({2, 2, 2});
    child->SetPosition({1, 4, 7});

    child->SetParent(parent, Keep::World);
    EXPECT_AT(child->Position(), 1, 4, 7);
    // The offset from the parent is (0, 4, 2). Turned back by 90 degrees it is (4, 0, 2), and
    // halved for the parent's scale (2, 0, 1).
    EXPECT_AT(child->LocalPosition(), 2, 0, 1);
    EXPECT_AT(child->LocalAngles(), 0, 0, 270);
    EXPECT_AT(child->Angles(), 0, 0, 0);
    EXPECT_AT(child->LocalScale(), 0.5, 0.5, 0.5);

    child->SetParent(nullptr, Keep::Local);
    EXPECT_AT(child->Position(), 2, 0, 1);
}

TEST_F(SceneObjectTest, RotationsSurviveTheWayThroughAQuaternion) {
    // The last case has x at 90, where turns about y and z fall together and many angles describe
    // one rotation; the one with z at 0 must come back.
    for (const Vec3 angles : {Vec3{0, 180, 0}, Vec3{30, 285, 10}, Vec3{330, 15, 200}, Vec3{90, 40, 0}}) {
        EXPECT_AT(Quat::FromAngles(angles).Angles(), angles);
    }
    const auto object = SceneObject::Create();
    object->SetLocalAngles({0, 0, 45});
    // A quaternion of length zero can't be normalised and counts as no rotation.
    object->SetRotation({0, 0, 0, 0});
    EXPECT_AT(object->Angles(), 0, 0, 0);

    object->SetAngles({0, 180, 0});
    // The turn is about the object's own axis: (2, 0, 0) becomes (1.732, 1, 0), and the half turn
    // about y then flips x. About the world's axis, y would end at -1.
    object->Turn({0, 0, 1}, 30);
    EXPECT_AT(object->ToWorld({2, 0, 0}), -1.732, 1, 0);
}

TEST_F(SceneObjectTest, ChildrenKeepTheirOrderAndNeverFormACircle) {
    const auto parent = SceneObject::Create("p");
    for (const char* name : {"a", "b", "c", "d"}) SceneObject::Create(name, parent);
    // Moving a to index 2 gives "bcad"; the index -5 is clamped to 0 and gives "dbca".
    parent->Child("a")->SetSiblingIndex(2);
    parent->Child("d")->SetSiblingIndex(-5);
    EXPECT_EQ(ChildNames(parent), "dbca");
    EXPECT_EQ(parent->Child("c")->SiblingIndex(), 2);
    EXPECT_FALSE(parent->ChildAt(4));

    parent->SetParent(parent->Child("a"));
    EXPECT_EQ(TakeMessages("can't become a child"), 1);

    parent->DestroyChildren();
    // The children stay in place until the next frame, so code running now can still reach them.
    EXPECT_EQ(parent->ChildCount(), 4);
    RunFrames();
    EXPECT_EQ(parent->ChildCount(), 0);
}

TEST_F(SceneObjectTest, TheSceneFindsActiveObjectsAndAParentAlsoInactiveOnes) {
    SceneObject::Create("Map");
    const auto map = SceneObject::Create("Map"), hidden = SceneObject::Create("Hidden", map);
    const auto first = SceneObject::Create("Shot", hidden), second = SceneObject::Create("Shot", map);
    first->SetTag("Grid");
    second->SetTag("Grid");
    EXPECT_EQ(Scenes::Find("Shot"), first);
    // The first Map has no children, so the search has to go on to its namesake. A path starts at
    // a root object, which is why "Hidden/Shot" finds nothing, while a single name is found at any
    // depth.
    EXPECT_EQ(Scenes::Find("Map/Shot"), second);
    EXPECT_FALSE(Scenes::Find("Hidden/Shot"));

    hidden->SetActive(false);
    EXPECT_EQ(Scenes::FindByTag("Grid"), second);
    EXPECT_FALSE(Scenes::Find("Map/Hidden/Shot"));
    EXPECT_EQ(map->Descendant("Shot"), first);
    EXPECT_EQ(map->Child("Hidden/Shot"), first);
}

TEST_F(SceneObjectTest, ANodeIsPlacedByItsHostAndOutlivesItsParent) {
    struct Host final : NodeHost {
        Affine NodeToUIWorld() const override { return Affine::Placement({-2, 1}, 0, {0.01f, 0.01f}); }
    } host;
    const auto node = SceneObject::CreateNode("button", host), parking = SceneObject::Create();
    parking->SetLocalPosition({50, 50, 0});
    node->SetParent(parking);
    const auto effect = SceneObject::Create("effect", node);
    effect->SetLocalPosition({100, -50, 0});
    // The host puts the node at (-2, 1) with scale 0.01, so (100, -50) becomes (-2 + 1, 1 - 0.5).
    // The parent at (50, 50) has no say in it.
    EXPECT_AT(effect->Position(), -1, 0.5, 0);

    parking->DestroyChildren(When::Now);
    parking->DestroyNow();
    EXPECT_EQ(Scenes::Find("effect"), effect);
    node->DestroyNow();
    EXPECT_FALSE(effect);
}

}  // namespace
}  // namespace Engine

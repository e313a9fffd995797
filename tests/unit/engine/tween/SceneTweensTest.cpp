/*
 * Checks tweens on scene objects and renderers: which space they work in, what they do when the
 * object goes, and which group of tweens they belong to.
 */
#include "engine/tween/SceneTweens.h"

#include "engine/scene/SpriteRenderer.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using SceneTweensTest = EngineTest;

TEST_F(SceneTweensTest, AxesMoveApartInTheirOwnSpace) {
    const auto parent = SceneObject::Create();
    parent->SetPosition({10, 20, 0});
    const auto child = SceneObject::Create("child", parent);
    TweenPosition(child, Axis::X, 1, 0.2, TweenSpace::Local);
    TweenPosition(child, Axis::Y, 2, 0.4);
    TweenScale(child, Axis::Y, 3, 0.1);
    RunSeconds(0.4);
    // X is tweened locally and adds to the parent's 10, while y goes to 2 in the world whatever
    // the parent's 20. Each tween leaves the other axes alone, so they can overlap.
    EXPECT_EQ(child->Position(), (Vec3{11, 2, 0}));
    EXPECT_EQ(child->LocalScale(), (Vec3{1, 3, 1}));
}

TEST_F(SceneTweensTest, NeverTouchesAnObjectThatHasGone) {
    const auto object = SceneObject::Create();
    TweenRotation(object, {0, 0, 90}, 1).OnComplete(Bind(scope_, [] { FAIL(); }));
    object->DestroyLater();
    RunFrames(2);
    // Tweening an object that is already gone is allowed and gives a tween that doesn't run.
    EXPECT_FALSE(TweenScale(object, {2, 2, 2}, 1).IsRunning());
    RunSeconds(1);
}

TEST_F(SceneTweensTest, AColourBelongsToTheRendererAndNotToThePlacement) {
    const auto object = SceneObject::Create();
    const auto sprite = object->Add<SpriteRenderer>();
    TweenColor(sprite, {1, 0, 0, 0.5f}, 1);
    // The colour tween is filed under the renderer, so killing the object's placement tweens
    // leaves it for the next line to complete.
    KillTweens(PlacementOf(object));
    CompleteTweens(sprite);
    EXPECT_EQ(sprite->GetColor(), (Color{1, 0, 0, 0.5f}));
}

}  // namespace
}  // namespace Engine

#include "engine/scene/Box.h"

#include "engine/app/Screen.h"
#include "engine/assets/Sprite.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

class BoxTest : public EngineTest {
protected:
    template <class Kind = FlatBox>
    static Ref<SceneObject> Boxed(Vec3 position = {}, const Ref<SceneObject>& parent = {}, Vec2 offset = {}) {
        const Ref<SceneObject> object = SceneObject::Create("", parent);
        object->SetLocalPosition(position);
        object->Add<SpriteRenderer>();
        object->Add<Kind>(Box::Authored{.size = Vec2{2, 1}, .offset = offset});
        return object;
    }
};

TEST_F(BoxTest, FollowsThePlacementOfItsObject) {
    const auto parent = SceneObject::Create();
    parent->SetLocalScale({2, 2, 2});
    parent->SetLocalAngles({0, 0, 90});
    const auto object = Boxed({5, 0, 0}, parent, {1, 0});
    EXPECT_EQ(Picking::FlatAt({0.9f, 13.9f}), object);
    for (const Vec2 outside : {Vec2{1.1f, 12}, Vec2{0, 14.1f}, Vec2{0, 9.9f}}) EXPECT_FALSE(Picking::FlatAt(outside));

    object->SetLocalScale({0, 0, 0});
    EXPECT_FALSE(Picking::FlatAt({50, 50}));
}

TEST_F(BoxTest, TheNearestWinsThenTheOneDrawnLast) {
    const auto near = Boxed({0, 0, -1}), sorted = Boxed(), first = Boxed(), last = Boxed();
    Boxed<BodyBox>({0, 0, -9});
    near->Find<Renderer>()->SetSortingLayer(SortingLayer::GrassLand);
    sorted->Find<Renderer>()->SetSortingOrder(1);
    EXPECT_EQ(Picking::FlatAt({}), near);
    near->SetActive(false);
    EXPECT_EQ(Picking::FlatAt({}), sorted);
    sorted->Find<FlatBox>()->SetEnabled(false);
    EXPECT_EQ(Picking::FlatAt({}), last);
}

TEST_F(BoxTest, WithoutASizeItFitsThePicture) {
    const auto object = SceneObject::Create(), child = SceneObject::Create("", object);
    child->SetLocalPosition({3, 0, 0});
    child->SetLocalScale({2, 2, 2});
    child->Add<SpriteRenderer>(std::make_shared<Sprite>("", PictureRegion{.size = {100, 200}}, Vec2{50, 200}));
    EXPECT_EQ(object->Add<FlatBox>()->Area(), (Rect{2, 0, 2, 4}));
}

TEST_F(BoxTest, ABodyIsFoundThroughTheCameraThatShowsIt) {
    const auto camera = SceneObject::Create()->Add<Camera>(Camera::Authored{.main = true});
    const auto person = Boxed<BodyBox>();
    Boxed({0, 0, -1});
    const auto graph = UI::Make<UI::Graph>();
    UI::Root::Instance().AddChild(graph);
    graph->SetPosition(Screen::Size() / 2);
    const auto chair = Boxed<BodyBox>({0, 0, -5}, graph->Node());
    chair->SetLocalScale({100, 100, 1});

    const Vec2 inside = Screen::Size() / 2 + Vec2{90, 40};
    EXPECT_EQ(Picking::BodyAt(camera, inside), person);
    EXPECT_EQ(Picking::BodyAt(CameraStack::UICamera(), inside), chair);
    EXPECT_FALSE(Picking::BodyAt(CameraStack::UICamera(), inside + Vec2{20, 0}));
    graph->SetVisible(false);
    EXPECT_FALSE(Picking::BodyAt(CameraStack::UICamera(), inside));
}

}  // namespace
}  // namespace Engine

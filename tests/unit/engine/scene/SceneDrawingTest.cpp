/*
 * Checks in which order and at which place the camera stack draws renderers. Signer objects append
 * their names to the fixture's string as they are drawn, so Drawn() turns one pass into a word
 * such as "abc" that shows the order. Tests that care about geometry or colour read the vertices
 * left in batch_ instead. Drawn() empties the string as it returns it, so names from one pass
 * don't leak into the next.
 */
#include "engine/scene/SceneDrawing.h"

#include "engine/app/Screen.h"
#include "engine/render/Batch.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

/// Writes its object's name when it is drawn.
struct Signer final : Renderer {
    explicit Signer(std::string& list) : names(list) {}
    void Draw(Batch&, const DrawPlace&) const override { names += Owner().Name(); }
    std::string& names;
};

// Counts a hundred node units as one world unit, with no offset.
struct FixedHost final : NodeHost {
    Affine NodeToUIWorld() const override { return Affine::Scaling({0.01f, 0.01f}); }
};

class SceneDrawingTest : public EngineTest {
protected:
    Ref<Signer> Sign(std::string name, const Ref<SceneObject>& parent = {}) {
        return SceneObject::Create(std::move(name), parent)->Add<Signer>(names_);
    }
    static Ref<Camera> AddCamera(Camera::Authored settings) { return SceneObject::Create()->Add<Camera>(settings); }
    std::string Drawn() {
        batch_.Begin(Screen::Size());
        CameraStack::Draw(batch_);
        return std::exchange(names_, {});
    }

    Batch batch_;
    std::string names_;
};

TEST_F(SceneDrawingTest, SortsByLayerThenOrderThenDepthThenSceneOrder) {
    AddCamera({.main = true});
    // The layer decides first, so h comes last although it was created first.
    Sign("h")->SetSortingLayer("Middle");
    const auto g = Sign("g"), e = Sign("e"), d = Sign("d"), c = Sign("c");
    // Order outranks depth: z 99 alone would put g before c, but order 1 puts it behind f.
    g->SetSortingOrder(1);
    g->Owner().SetPosition({0, 0, 99});
    Sign("f");
    // At equal layer and order the greater z is drawn first, so c precedes d, e and f. Sibling
    // index 0 then puts d ahead of e, which was created earlier.
    c->Owner().SetPosition({0, 0, 5});
    d->Owner().SetSiblingIndex(0);
    Sign("b")->SetSortingLayer(2);
    const auto a = Sign("a", &e->Owner());
    a->SetSortingLayer(SortingLayer::GrassLand);
    a->SetSortingOrder(1000);
    EXPECT_EQ(Drawn(), "abcdefgh");

    // Three different switches each keep a renderer out. The child a disappears as well, because
    // its parent e is inactive.
    c->SetShown(false);
    d->SetEnabled(false);
    e->Owner().SetActive(false);
    EXPECT_EQ(Drawn(), "bfgh");
}

TEST_F(SceneDrawingTest, WorldTopAndThenWhatIsAlwaysOnTopComeLast) {
    AddCamera({.main = true});
    const auto c = Sign("c"), b = Sign("b");
    // Being always on top beats both the early sorting layer of c and the WorldTop layer of b.
    c->SetAlwaysOnTop(true);
    c->SetSortingLayer(SortingLayer::GrassLand);
    b->Owner().SetEngineLayer(Layer::WorldTop);
    Sign("a")->SetSortingLayer(SortingLayer::Forward);
    EXPECT_EQ(Drawn(), "abc");
}

TEST_F(SceneDrawingTest, MaterialEffectsAndTheGreyOfTheUIReachTheQuads) {
    const auto picture = [](float u) {
        const PictureRegion region{Texture::Create(Pixels::Blank(1, 1)), {u, 0, 0.5f, 1}, {10, 10}};
        return std::make_shared<Sprite>("", region, Vec2());
    };
    // Tile 1 brings both its own picture, whose u starts at 0.5, and a red tint. The sprite's own
    // picture starts at u 0, so uv.x tells which of the two was drawn.
    const auto tiles = std::make_shared<Tiles>(Tiles{{nullptr, picture(0.5f)}, {{}, Color::Rgb(0xFF0000)}});
    const auto graph = UI::Make<UI::Graph>();
    UI::Root::Instance().AddChild(graph);
    graph->SetPosition({50, 50});
    graph->SetGreyed(true);
    const auto sprite = SceneObject::Create("", graph->Node())
                            ->Add<SpriteRenderer>(SpriteRenderer::Authored{{.tiles = tiles}, picture(0)});
    sprite->SetTile(1);
    sprite->SetEffect("_FillPhase", 1);
    sprite->SetEffect(MaterialEffect::Brightness, 2);
    Drawn();
    // The fourth vertex from the end is the first corner of the last quad.
    const Batch::Vertex vertex = batch_.Vertices().rbegin()[3];
    EXPECT_EQ(vertex.uv.x, 0.5f);
    EXPECT_EQ(vertex.tint, (Batch::Bytes{255, 0, 0, 255}));
    EXPECT_EQ(vertex.effects, (Batch::Bytes{255, 128, 255, 0}));

    // The table has only the tiles 0 and 1, so an index of 7 falls back to the sprite's own
    // picture.
    sprite->SetTile(7);
    Drawn();
    EXPECT_EQ(batch_.Vertices().rbegin()[3].uv.x, 0);
    EXPECT_FALSE(Sign("")->HasEffect("tile"));
    EXPECT_FALSE(sprite->HasEffect("gloss"));
}

TEST_F(SceneDrawingTest, TheStackPutsTheUIAboveOrBelowTheEffects) {
    CameraStack::SetUIPainter(Bind(scope_, [&](Batch&) { names_ += "U"; }));
    Sign("w");
    Sign("e")->Owner().SetEngineLayer(Layer::Effect);
    // Without a camera for the scene, neither w nor e is drawn.
    EXPECT_EQ(Drawn(), "U");

    const auto effects = AddCamera({.layers = LayerBit(Layer::Effect), .stacked = true});
    // The main camera is drawn first although it was added after the stacked one. It leaves out
    // the Effect layer, or e would appear twice.
    AddCamera({.main = true});
    EXPECT_EQ(Drawn(), "weU");
    // First means first among the stacked cameras: the UI moves below the effects but stays above
    // the main camera.
    CameraStack::PutFirst(CameraStack::UICamera());
    EXPECT_EQ(Drawn(), "wUe");
    effects->Owner().DestroyNow();
    EXPECT_EQ(Drawn(), "wU");
}

TEST_F(SceneDrawingTest, ASceneIsLeftOutWhileAPanelHidesItAndIsBackAtOnce) {
    float alpha = 1;
    // The painter holds alpha by reference, so a later assignment changes the panel of the next
    // pass.
    CameraStack::SetUIPainter(Bind(scope_, [&](Batch& batch) {
        batch.Fill({}, {0, 0, batch.Size().x, batch.Size().y}, {Color().WithAlpha(alpha)});
    }));
    AddCamera({.main = true});
    Sign("w");
    // The names of this pass are dropped unchecked; the pass lets the stack see an opaque panel
    // over the whole screen, and the scene is missing from the next one.
    Drawn();
    EXPECT_EQ(Drawn(), "");
    alpha = 0.5f;
    EXPECT_EQ(Drawn(), "w");
    EXPECT_EQ(batch_.QuadCount(), 1) << "the panel is drawn once";
}

TEST_F(SceneDrawingTest, WhatIsBelowANodeIsDrawnByTheUIAlone) {
    AddCamera({.main = true});
    FixedHost host;
    const auto node = SceneObject::CreateNode("panel", host), inner = SceneObject::CreateNode("button", host);
    inner->SetParent(node);
    // The inner node is a boundary: i hangs below it, so drawing what is below the outer node
    // yields e alone.
    Sign("i", inner);
    Sign("e", node)->Owner().SetEngineLayer(Layer::Effect);
    EXPECT_EQ(Drawn(), "");
    DrawBelowNode(batch_, *node, {}, 1);
    EXPECT_EQ(names_, "e");
    // A node outlives its parent, so each is destroyed by hand, and before the host on this stack
    // frame ends.
    inner->DestroyNow();
    node->DestroyNow();
}

TEST_F(SceneDrawingTest, ASpriteStandsOnItsPivotWhereTheCameraSaysAndMirrors) {
    Screen::SetSize({1000, 500});
    EXPECT_FLOAT_EQ(CameraStack::UICamera()->HalfHeight(), 5.4f);
    Screen::SetSize({960, 720});
    // At 4:3 the view is 2 * 7.2 * 4 / 3 = 19.2 units wide, the same width that a half height of
    // 5.4 gives at 16:9.
    EXPECT_FLOAT_EQ(CameraStack::UICamera()->HalfHeight(), 7.2f);

    const auto camera = AddCamera({.halfHeight = 1.8f, .main = true});  // two window pixels to a picture pixel
    camera->Owner().SetPosition({10, 0, -30});
    const PictureRegion region{.texture = Texture::Create(Pixels::Blank(1, 1)), .size = {40, 60}};
    const auto object = SceneObject::Create();
    object->Add<SpriteRenderer>(std::make_shared<Sprite>("post", region, Vec2{10, 60}));
    object->SetPosition({11, 1, 0});
    const auto expectNear = [](Vec2 a, Vec2 b) { EXPECT_LT((a - b).Length(), 0.01f) << a.x << " " << a.y; };
    // 720 pixels show 3.6 units, so a unit is 200 pixels. The object is one unit right of and
    // above the camera, which gives (480 + 200, 360 + 200), with y counted upwards.
    expectNear(camera->WorldToScreen(object->Position()), {680, 560});
    expectNear(camera->ScreenToWorld({680, 560}).XY(), {11, 1});

    Drawn();
    // Vertices count y downwards, so the pivot lies at (680, 160). The picture is drawn at double
    // size, 80 x 120, and its pivot (10, 60) is 20 pixels from the left and 120 from the top,
    // which puts the corners at (660, 40) and (740, 160).
    expectNear(batch_.Vertices()[0].position, {660, 40});
    expectNear(batch_.Vertices()[2].position, {740, 160});
    object->SetAngles({0, 180, 0});
    Drawn();
    // Half a turn about y mirrors the picture at its pivot: the corner 20 pixels left of 680 is
    // now 20 pixels right of it.
    expectNear(batch_.Vertices()[0].position, {700, 40});
}

}  // namespace
}  // namespace Engine

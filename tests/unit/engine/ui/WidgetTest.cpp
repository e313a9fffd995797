#include "UiTest.h"
#include "engine/anim/Skeleton.h"
#include "engine/app/Snapshot.h"
#include "engine/base/Task.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"

namespace Engine::UI {
namespace {

using Widgets = UiTest;

std::string OrderOf(const Component& parent) {
    std::string order;
    for (const auto& child : parent.Children()) order += child->Name();
    return order;
}

Task CallLater(Delegate<> call) {
    co_await Seconds{0.1};
    call();
}

TEST_F(Widgets, ChildrenStandBySortingOrderThenByAddition) {
    const auto panel = Show(R"(<panel><graph name="a"/><graph name="b"/><graph name="c"/><graph name="d"/></panel>)");
    panel->Child("a")->SetSortingOrder(2147483647);
    panel->Child("b")->SetSortingOrder(5);
    EXPECT_EQ(OrderOf(*panel), "cdba");
    panel->AddChild(panel->Child("c"));
    EXPECT_EQ(OrderOf(*panel), "dcba");
    panel->SetChildIndex(panel->Child("d"), 99);
    panel->SetChildIndex(panel->Child("a"), 0);
    EXPECT_EQ(OrderOf(*panel), "cdba");

    panel->AddChild(&Root::Instance());
    EXPECT_EQ(TakeMessages("child of itself"), 1);
}

TEST_F(Widgets, RemovalKeepsEverythingRunningAndOnlyDisposalEndsIt) {
    for (const bool dispose : {false, true}) {
        const auto panel = Show(R"(<panel><graph name="a"/><graph name="kept"/>
            <transition name="t"><tween what="a" x="0 9" time="0.1"/></transition></panel>)");
        const auto child = panel->Child("a"), kept = panel->Child("kept");
        const auto node = child->Node();
        kept->outlivesParent = true;
        StartTask(child, CallLater(Note("task")));
        TweenAlpha(child, 0, 0.1).OnComplete(Note("tween"));
        panel->GetTransition("t")->Play(Note("transition"));

        dispose ? panel->Dispose() : panel->RemoveFromParent();
        RunSeconds(0.2);
        EXPECT_EQ(TakeDiary().size(), dispose ? 0u : 3u);
        EXPECT_EQ(!child, dispose);
        EXPECT_EQ(!node, dispose);
        EXPECT_EQ(kept->Parent(), panel);
    }
}

TEST_F(Widgets, AParkedViewOutlivesItsHolderAndComesBack) {
    const auto panel = Show(R"(<panel><graph name="spot" w="9" h="9"/></panel>)");
    EXPECT_EQ(Scenes::Find("spot"), panel->Child("spot")->Node());
    EXPECT_EQ(Scenes::Find("Main"), panel->Node());

    const auto holder = SceneObject::Create("Holder");
    panel->SetVisible(false);
    panel->RemoveFromParent();
    panel->Node()->SetParent(holder);
    EXPECT_FALSE(Scenes::Find("spot"));
    holder->DestroyNow();

    panel->SetVisible(true);
    Root::Instance().AddChild(panel);
    EXPECT_TRUE(Scenes::Find("UIRoot/Main/spot"));
}

TEST_F(Widgets, PointsConvertThroughPivotRotationMirrorAndTheWindowsScale) {
    Screen::SetSize({960, 720});
    const auto panel = Show(R"(<panel x="100" y="100">
        <graph name="turned" x="50" y="50" w="40" h="20" pivot="0.5" anchor="true" rotation="90" scale="2"/>
        <graph name="mirrored" w="40" h="20" pivot="0.5" mirrored="true"/></panel>)");
    EXPECT_EQ(Root::Instance().Size(), (Vec2{1920, 1440}));

    const auto turned = panel->Child("turned");
    EXPECT_LT((turned->LocalToGlobal({40, 10}) - Vec2{75, 95}).Length(), 1e-3);  // clockwise: right has become down
    EXPECT_LT((turned->GlobalToLocal({75, 95}) - Vec2{40, 10}).Length(), 1e-3);
    EXPECT_EQ(panel->Child("mirrored")->LocalTo(*panel, {0, 0}), (Vec2{40, 0}));
    EXPECT_LT((panel->Node()->Position() - Vec3{-8.6f, 6.2f, 0}).Length(), 1e-3);
}

TEST_F(Widgets, AGroupSharesVisibilityAlphaAndShifts) {
    const auto panel = Show(R"(<panel w="400" h="400"><group name="line" x="100" y="10" w="200" h="50" alpha="0.5">
        <graph name="a" x="right" w="20" h="20" color="#FFF"/><graph name="b" w="5" keep="left:a"/></group></panel>)");
    EXPECT_EQ(panel->Child("a")->Position(), (Vec2{280, 10}));
    EXPECT_NEAR(Drawn().Vertices()[0].tint[3], 128, 1);
    panel->Child("line")->SetX(110);
    EXPECT_EQ(panel->Child("a")->X(), 290);
    EXPECT_EQ(panel->Child("b")->X(), 110);
    panel->Child("line")->SetVisible(false);
    EXPECT_FALSE(panel->Child("a")->IsOnScreen());
    EXPECT_TRUE(panel->Child("a")->IsVisible());
}

TEST_F(Widgets, AHostedObjectIsDrawnInItsGraphsPlaceAndOutlivesTheWrapper) {
    const auto panel = Show(R"(<panel alpha="0.5"><graph w="5" h="5" color="#F00"/>
        <graph name="holder" x="200" y="100"/><graph w="5" h="5" color="#00F"/></panel>)");
    const auto object = SceneObject::Create("Effect");
    object->Add<SpriteRenderer>()->SetSprite(resources_->Load<Sprite>("Assets/Res/UI/Test/dot.png"));
    object->SetLocalScale({100, 100, 1});
    object->SetLocalPosition({0, 30, 0});
    const auto graph = panel->Child<Graph>("holder");
    const auto wrapper = graph->Host(object);
    wrapper->SetScale({2, 2});

    const Batch batch = Drawn();
    ASSERT_EQ(batch.QuadCount(), 3);
    EXPECT_LT((batch.Vertices()[4].position - Vec2{180, 30}).Length(), 1e-3);
    EXPECT_NEAR(batch.Vertices()[4].tint[3], 128, 1);

    wrapper->Dispose();
    EXPECT_TRUE(object && object->IsActive());
    EXPECT_EQ(Drawn().QuadCount(), 2);
    graph->Host(object);
    EXPECT_EQ(Drawn().QuadCount(), 3);
    panel->Dispose();
    EXPECT_FALSE(object);
}

TEST_F(Widgets, ASkeletonLoaderShowsOneSkeletonAtATime) {
    const auto characters = Bundle::Open("res_characters");
    const auto loader = Show<SkeletonLoader>(R"(<skeleton x="500" y="500" w="100" h="100"/>)");
    loader->SetSkeleton(characters->Load<Skeleton>("Assets/Res/Characters/Heroine.skel"));
    const auto first = loader->Player();
    EXPECT_EQ(first->Owner().LocalScale().x, 100);

    loader->SetSkeleton(characters->Load<Skeleton>("Assets/Res/Characters/Puff.skel"), {200, 200}, {100, 200});
    EXPECT_FALSE(first);
    EXPECT_EQ(loader->SkeletonName(), "Puff");
    EXPECT_EQ(loader->Player()->Owner().LocalPosition(), (Vec3{50, -100, 0}));
    EXPECT_GT(Drawn().QuadCount(), 0);
    loader->Clear();
    EXPECT_EQ(loader->SkeletonName(), "");
    EXPECT_EQ(Drawn().QuadCount(), 0);
}

TEST_F(Widgets, UILayerObjectsAreDrawnAbovePanelsOfOrderZeroAndBelowHigherOnes) {
    Show<Graph>(R"(<graph w="5" h="5" color="#00F"/>)")->SetSortingOrder(1);
    Show<Graph>(R"(<graph w="5" h="5" color="#F00"/>)");
    const auto object = SceneObject::Create("Effect");
    object->SetEngineLayer(Layer::UI);
    object->Add<SpriteRenderer>()->SetSprite(resources_->Load<Sprite>("Assets/Res/UI/Test/dot.png"));

    const Batch batch = Drawn();
    ASSERT_EQ(batch.QuadCount(), 3);
    EXPECT_EQ(batch.Vertices()[0].tint, Batch::Pack({1, 0, 0}));
    EXPECT_EQ(batch.Vertices()[8].tint, Batch::Pack({0, 0, 1}));
}

TEST_F(Widgets, SlicedBordersKeepTheirSizeUntilTheyWouldMeet) {
    const auto image = Show<Image>(R"(<image src="card" w="400" h="200"/>)");
    EXPECT_EQ(Drawn().QuadCount(), 9);
    EXPECT_EQ(Drawn().Vertices()[2].position, (Vec2{30, 30}));
    image->SetHeight(30);
    EXPECT_EQ(Drawn().QuadCount(), 6);
    EXPECT_EQ(Drawn().Vertices()[2].position, (Vec2{15, 15}));
}

TEST_F(Widgets, ALoaderFitsWhatItsAddressNames) {
    const auto loader = Show<Loader>(R"(<loader w="100" h="100"/>)", {{"Box.panel", R"(<panel w="50" h="25"/>)"}});
    loader->SetAddress("ui://Test/dot");
    EXPECT_EQ(loader->ContentSize(), (Vec2{20, 10}));
    EXPECT_EQ(loader->ContentArea(), (Rect{0, 25, 100, 50}));
    loader->SetFit(Loader::Fit::Shrink);
    loader->SetAlign(Loader::Align::Right);
    EXPECT_EQ(loader->ContentArea(), (Rect{80, 45, 20, 10}));

    loader->SetAddress("ui://Test/Box");
    const auto box = loader->ContentObject();
    EXPECT_EQ(box->Position(), (Vec2{50, 37.5f}));
    loader->SetAddress("ui://Test/nothing");
    EXPECT_EQ(TakeMessages("ui://Test/nothing"), 1);
    EXPECT_FALSE(box);
    EXPECT_EQ(Drawn().QuadCount(), 0);
}

TEST_F(Widgets, ALoaderShowsAPartOfAPictureAndAClippingParentCutsIt) {
    Screen::SetSize({192, 108});
    const auto panel = Show(R"(<panel><component name="hole" x="200" y="100" w="300" h="200" clip="true">
        <loader name="shown" x="-100" y="-100" w="800" h="800" fit="stretch"/></component>
        <graph x="600" w="100" h="100" color="#ffffff"/></panel>)");
    const auto loader = panel->Child<Component>("hole")->Child<Loader>("shown");
    // Red, green, green, green; drawn at four times that size.
    const auto stripes = Texture::Create({4, 1, {255, 0, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255}});
    const auto picture = std::make_shared<Picture>("stripes", PictureRegion{.texture = stripes, .size = {16, 4}});
    loader->SetPicture(picture);
    EXPECT_EQ(loader->ContentSize(), (Vec2{16, 4}));
    loader->SetPicture(picture, {8, 0, 8, 4});
    EXPECT_EQ(loader->ContentSize(), (Vec2{8, 4}));

    const Pixels pixels = Snapshot::Take();
    const auto at = [&](int x, int y) {
        return pixels.At(x, y)[0] << 16 | pixels.At(x, y)[1] << 8 | pixels.At(x, y)[2];
    };
    EXPECT_THAT((std::array{at(20, 10), at(49, 29)}), testing::Each(0x00FF00));
    EXPECT_THAT((std::array{at(19, 10), at(20, 9), at(50, 29), at(49, 30)}), testing::Each(0));
    EXPECT_EQ(at(65, 5), 0xFFFFFF) << "the cut ends with its component";
    loader->SetPicture(nullptr);
    EXPECT_EQ(Drawn().QuadCount(), 1);
}

TEST_F(Widgets, AWorldPointReachesTheRootThroughTheMainCamera) {
    EXPECT_FALSE(WorldToRoot({}));
    Screen::SetSize({960, 720});  // the root is 1920 × 1440
    const auto eye = SceneObject::Create("Eye");
    eye->Add<Camera>(Camera::Authored{.halfHeight = 4, .main = true});
    eye->SetPosition({10, 20, -30});
    const Vec2 point = WorldToRoot({11, 22, 0}).value();
    EXPECT_NEAR(point.x, 960 + 180, 0.01);
    EXPECT_NEAR(point.y, 720 - 360, 0.01);
}

TEST_F(Widgets, TypingShowsOneCharacterAStepAndANewTextEndsIt) {
    const auto text = Show<Text>(R"(<text markup="true" text="a[size=50]b[/size]c"/>)");
    text->StartTyping();
    EXPECT_EQ(Drawn().QuadCount(), 0);
    EXPECT_TRUE(text->TypeNext() && text->TypeNext());
    EXPECT_EQ(Drawn().QuadCount(), 2);
    text->SetText("four");
    EXPECT_EQ(Drawn().QuadCount(), 4);
    EXPECT_FALSE(text->TypeNext());
}

TEST_F(Widgets, TheDumpHoldsObjectsOffTheRootToo) {
    Show(R"(<panel><text name="t" text="hello"/><controller name="c" pages="one"/></panel>)")->RemoveFromParent();
    std::string dump;
    Toolkit::Dump(dump);
    EXPECT_THAT(dump, testing::ContainsRegex("\"Main\".* c:one\n  ui \"t\".*\"hello\""));
}

TEST_F(Widgets, ABarsTweenTakesOverFromTheValueShown) {
    const auto bar = Show<ProgressBar>(R"(<bar w="110" h="20" max="50" shortest="8">
        <graph name="bar" x="5" w="100" h="20"/><text name="title" text="{0}/{1} {2}%"/></bar>)");
    bar->SetWidth(210);
    bar->SetValue(0.5);
    EXPECT_EQ(bar->Child("bar")->Width(), 8);

    bar->SetValue(0);
    bar->TweenValue(40, 1, Note("first")).WithEase(Ease::Linear);
    RunSeconds(0.5);
    bar->TweenValue(30, 1, Note("second")).WithEase(Ease::Linear);
    RunSeconds(0.5);
    EXPECT_NEAR(bar->Child("bar")->Width(), 100, 1e-3);
    RunSeconds(0.5);
    EXPECT_THAT(TakeDiary(), ElementsAre("second"));
    EXPECT_THAT(Player::Texts(), ElementsAre("30/50 60%"));
}

TEST_F(Widgets, TweensEndExactlyAndThoseOfOneAxisLeaveTheOtherAlone) {
    const auto box = Make<Graph>(), flyer = Make<Graph>();
    TweenX(box, 7, 0.1);
    TweenY(box, 9, 0.3);
    TweenScale(box, {2, 3}, 0.3);
    TweenSize(box, {4, 5}, 0.2);
    TweenAlong(flyer, CurvePath({{{0, 0}, Vec2{50, -100}}, {{100, 0}}}), 0.6).WithEase(Ease::Linear);
    TweenX(nullptr, 1, 0).OnComplete(Note("nobody's"));
    RunSeconds(0.3);
    EXPECT_EQ(box->Box(), (Rect{7, 9, 4, 5}));
    EXPECT_EQ(box->Scale(), (Vec2{2, 3}));
    EXPECT_LT((flyer->Position() - Vec2{50, -50}).Length(), 0.5);
    EXPECT_THAT(TakeDiary(), IsEmpty());
}

TEST_F(Widgets, TimersAreKnownByTheirDelegateAndCarryTimeOver) {
    const Delegate<> tick = Note("tick"), once = Note("once");
    Timers::Every(0.025, tick);
    Timers::After(0.5, once);
    RunSeconds(0.25);
    EXPECT_EQ(TakeDiary().size(), 10u);

    Timers::Every(0.001, tick);
    RunFrames(3);
    EXPECT_EQ(TakeDiary().size(), 3u);

    Timers::Remove(tick);
    Timers::After(0.5, once);
    RunFrames(29);
    EXPECT_THAT(TakeDiary(), IsEmpty());
    RunFrames();
    EXPECT_THAT(TakeDiary(), ElementsAre("once"));
    EXPECT_FALSE(Timers::Has(once));
}

}  // namespace
}  // namespace Engine::UI

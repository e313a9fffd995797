/*
 * Checks how scenes replace each other and how objects are built from scene files and templates.
 * The fixture writes a small content folder, loads the scene First and marks Entry as a survivor,
 * so each test starts with one object that stays and one, Old, that goes. A load asked for with
 * Load takes effect while frames run, whereas LoadNow is finished when it returns. Seeker
 * components record what could be found at the moment they were created.
 */
#include "engine/scene/Scenes.h"

#include "engine/base/Clock.h"
#include "engine/base/Task.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/ObjectPlan.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"

namespace Engine {
namespace {

using namespace TestAssets;

/// Looks for an object as soon as it is created.
struct Seeker final : Component {
    struct Authored {
        std::string wanted;
        static Authored Read(ComponentReader& reader) { return {reader.RequiredText("wants")}; }
    };
    explicit Seeker(const Authored& authored) : wanted(authored.wanted) {}
    void OnCreated() override { found = Scenes::Find(wanted); }

    std::string wanted;
    Ref<SceneObject> found;
};

class ScenesTest : public EngineTest {
protected:
    ScenesTest() {
        ComponentKinds::Register<Seeker>("Seeker");
        BundleEntry first = XmlEntry("Assets/Scenes/First.scene", SceneFile::Kind, R"(<scene>
            <object name="Entry">
              <object name="Badge"><sprite picture="Assets/Res/Badge.png"/></object>
            </object>
            <object name="Old"><camera main="true"/></object></scene>)");
        // The scene names the picture it uses, which lies in a different bundle.
        first.links = {"Assets/Res/Badge.png"};
        WriteContent(DataFolder() + "/content", {first, PictureEntry("Assets/Res/Badge.png", {8, 8}),
                                                 XmlEntry("Assets/Scenes/Second.scene", SceneFile::Kind, R"(<scene>
                          <object name="Early"><Seeker wants="Map/Late"/></object>
                          <object name="Map"><object name="Late"/></object></scene>)"),
                                                 XmlEntry("Assets/Scenes/Broken.scene", SceneFile::Kind,
                                                          "<scene><object><Nobody/></object></scene>")});
        EXPECT_TRUE(Scenes::LoadNow("First"));
        Scenes::Find("Entry")->SetSurvives();
    }
};

// The name is taken by value, because a coroutine outlives the call that started it and a
// reference could dangle. The text is written only if the task is still alive when the load ends.
Task LoadAndNote(std::string name, std::string* seen) {
    const auto loaded = co_await Scenes::Load(name);
    *seen = fmt::format("{} {} in frame {}", loaded.value_or(false), Scenes::ActiveName(), Clock::Frame());
}

TEST_F(ScenesTest, ASceneChangeEndsTheTasksOfItsObjectsAndNoOthers) {
    const auto entry = Scenes::Find("Entry"), old = Scenes::Find("Old");
    std::string bySurvivor, byDoomed;
    // The lambda gets its pointer as an argument and captures nothing: the lambda object is gone
    // after this statement, while the coroutine goes on. Were the task to survive Old, its loop
    // would end and write "ran on".
    StartTask(old, [](std::string* seen) -> Task {
        while (Scenes::Find("Old")) co_await NextFrame();
        *seen = "ran on";
    }(&byDoomed));
    StartTask(entry, LoadAndNote("Second", &bySurvivor));
    // Asking for the load changes nothing yet; the old scene stays until a frame runs.
    EXPECT_TRUE(old && CameraStack::Main() && Scenes::IsLoading());

    RunFrames();
    EXPECT_FALSE(old || CameraStack::Main() || Scenes::IsLoading());
    RunFrames(3);
    // The scene changes in frame 1, and the waiting task goes on in the frame after.
    EXPECT_EQ(bySurvivor, "true Second in frame 2");
    EXPECT_EQ(byDoomed, "");
    EXPECT_TRUE(Scenes::Find("Early")->Find<Seeker>()->found);
}

TEST_F(ScenesTest, ALoadGoesOnWhenItsAskerGoesWithTheOldScene) {
    std::string seen;
    // The task belongs to Old and dies with it, so it never writes its note, but the load it asked
    // for is not tied to it.
    StartTask(Scenes::Find("Old"), LoadAndNote("Second", &seen));
    RunFrames(3);
    EXPECT_EQ(Scenes::ActiveName(), "Second");
    EXPECT_EQ(seen, "");
}

TEST_F(ScenesTest, SurvivorsKeepTheirChildrenAndTheirPictures) {
    const auto old = Scenes::Find("Old"), nested = SceneObject::Create("Nested", old);
    old->SetPosition({3, 0, 0});
    nested->SetSurvives();
    Scenes::Load("Second");
    RunFrames();

    // The parent at x 3 is gone, so the nested survivor has taken its world position over as its
    // own.
    EXPECT_EQ(nested->Position().x, 3);
    EXPECT_TRUE(Scenes::Find("Entry/Badge")->Find<SpriteRenderer>()->GetSprite()->Region().texture);
    // Entry's child held the last use of the picture. Once it is gone and another load has run, a
    // single bundle is left open.
    Scenes::Find("Entry")->DestroyNow();
    ASSERT_TRUE(Scenes::LoadNow("Second"));
    EXPECT_EQ(Bundle::OpenCount(), 1);
}

TEST_F(ScenesTest, AFailedOrRefusedLoadLeavesTheOldScene) {
    const auto old = Scenes::Find("Old");
    Files::Write(Bundle::FileOf("scene_cut"), "YG");
    // Names are case-sensitive, so "second" is not the scene Second. The file of Cut exists but
    // holds just two bytes.
    const auto missing = Scenes::Load("Nowhere"), misspelt = Scenes::Load("second"), cut = Scenes::Load("Cut");
    // Second is a sound scene, as other tests show; here it is refused because the load of Broken
    // is still under way.
    const auto broken = Scenes::Load("Broken"), refused = Scenes::Load("Second");
    RunFrames(2);
    for (const auto& load : {missing, misspelt, cut, broken, refused}) EXPECT_EQ(load.Result(), false);
    EXPECT_TRUE(old);
    EXPECT_EQ(Scenes::ActiveName(), "First");
    // The leading quote matches the name as the message quotes it and keeps the two spellings
    // apart.
    for (const char* name : {"Nowhere", "\"second", "scene_cut", "Broken.scene", "\"Second"}) {
        EXPECT_EQ(TakeMessages(name), 1) << name;
    }
}

TEST_F(ScenesTest, ASceneWhosePicturesAreCutOffComesWithoutThemAfterOneLine) {
    Files::Write(Bundle::FileOf("res"), "YG");
    // The constructor has already loaded this content, so a new run is begun to make the engine
    // read the damaged file.
    NewRun();
    Folders::SetContent(DataFolder() + "/content");
    ASSERT_TRUE(Scenes::LoadNow("First"));
    EXPECT_FALSE(Scenes::Find("Badge")->Find<SpriteRenderer>()->GetSprite());
    EXPECT_EQ(TakeMessages("content/res is broken"), 1);
}

TEST_F(ScenesTest, ACopyIsNamedLikeItsTemplateAndWakesAsAuthored) {
    // Lamp is written nowhere in the template: the copy gets the name from the file, and the
    // Seeker's path "Lamp/Flame" depends on that.
    const auto bundle = MakeBundle({XmlEntry("Assets/Lamp.prefab", Template::Kind, R"(
        <object position="1 2" scale="100" layer="13" tag="Grid" active="false">
          <Seeker wants="Lamp/Flame"/>
          <object name="Flame"><sprite sorting="Forward" order="3" enabled="false"/></object>
        </object>)")});
    const auto lamp = bundle->Load<Template>("Assets/Lamp.prefab");
    const auto copy = lamp->Instantiate(), flame = copy->Child("Flame");
    // An object created inactive hasn't had OnCreated yet; activating it makes up for that.
    EXPECT_FALSE(copy->Find<Seeker>()->found);
    copy->SetActive(true);
    EXPECT_EQ(copy->Find<Seeker>()->found, flame);
    // Flame states neither position nor layer and gets both from its parent: (1, 2) and layer 13,
    // which is Effect.
    EXPECT_EQ(flame->Position(), (Vec3{1, 2, 0}));
    EXPECT_EQ(flame->EngineLayer(), Layer::Effect);
    EXPECT_FALSE(flame->Find<Renderer>()->IsRunning());
    EXPECT_NE(lamp->Instantiate()->InstanceId(), copy->InstanceId());

    bundle->Close();
    // A template is of no use once its bundle is closed: it returns an empty Ref.
    EXPECT_FALSE(lamp->Instantiate());
}

TEST_F(ScenesTest, FaultsOfATemplateAreNamedWithTheirLine) {
    for (const char* fault :
         {R"(<object layer="32"/>)", R"(<object postion="1 2"/>)", "<sprit/>", R"(<sprite sorting="Top"/>)",
          R"(<camera halfHeight="0"/>)", R"(<particles burst="-1"/>)", R"(<particles sizeOverLife="1:0 0:1"/>)"}) {
        // The wrapper puts each fault on the second line. Exactly one problem is expected, so a
        // fault must not cause others after it.
        DataReport report;
        ObjectPlan::ReadObject(Xml(fmt::format("<object>\n{}</object>", fault)), report, Reading::Check);
        ASSERT_EQ(report.problems.size(), 1) << fault;
        EXPECT_EQ(report.problems[0].line, 2) << fault;
    }
}

}  // namespace
}  // namespace Engine

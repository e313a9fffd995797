// What the board's code takes for granted of its content.

#include <fmt/core.h>

#include <filesystem>
#include <regex>
#include <set>

#include "core/resources/ResourceManager.h"
#include "engine/anim/Animator.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/Skeleton.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/assets/NodeReader.h"
#include "engine/audio/SoundClip.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "match/MatchDefines.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

/// Templates of one folder, with spaces between their names.
struct Templates {
    // The names are split at spaces, and adjacent string literals join with nothing between them.
    // A list that runs over several lines therefore needs a space at the end of each piece, or
    // "SnailDestroy" and "SnailHeadGlowIn" would become one name.
    std::string_view folder, names;
};

// Make puts the name straight behind the folder, so the slash at the end belongs to it.
constexpr std::string_view Elements = "ElementParticles/", Grass = "GrassParticles/", Covers = "ObstacleParticles/";
constexpr Templates Specials{
    "Combine/", "CombineCross CombineWholeRow CombineWholeColumn CombineBigBoom CombineYurbelBoom CombineColorfulBoom"};

class BoardContent : public EngineTest {
protected:
    BoardContent() {
        Play::StartGame();
        Travel::ToMain();
    }

    // Loads and instantiates each named template. A missing one fails the test but does not stop
    // it, so the result can be shorter than the list of names.
    static std::vector<Ref<SceneObject>> Make(const Templates& templates) {
        std::vector<Ref<SceneObject>> objects;
        for (const std::string& name : SplitWords(templates.names)) {
            const auto path =
                MatchPath(MatchPathDefine::MATCH_ROOT_TEMPLATE_PATH, std::string(templates.folder) + name);
            const auto loaded = ResourceManager::Instance().LoadResource<Template>(path);
            EXPECT_TRUE(loaded) << path;
            if (loaded) objects.push_back(loaded->Instantiate());
        }
        return objects;
    }
};

TEST_F(BoardContent, EffectsThatPlayOnceShowSomethingAndGoBackToThePool) {
    const Templates all[] = {
        {Elements,
         "ElementExplode China Stone1 Stone2 Treasure1 Treasure2 WoodBox1 WoodBox2 SnailDestroy "
         "SnailHeadGlowIn SnailHeadGlowOut LanternNumberGlow LanternRed LanternYellow LanternBlue "
         "LanternGreen CombineGlow WholeBirthParticle NewBombPropBoredParticle"},
        {Elements,
         "CrossBomb CrossBombSingleFrame ExplodeSingle WholeBomb WholePreBomb BigBomb BigBombTopGlow "
         "YurbelBombPre YurbelBomb YurbelBombPetalBomb ColorBombGlow"},
        {Elements,
         "AllianceCrossBombGlow SuperCrossCrossBomb SuperWholeWholeWave SuperWholeBigSpiral "
         "SuperWholeBigGlow SuperBigBigLight AllianceBigBomb AllianceColorBombBottom AllianceColorBombTop"},
        {Grass, "LeavesExplode LeavesGlow CeramicExplode"},
        {Covers, "RopeBroken RopeBrokenTurn VineBroken IceSnow Ice1 Ice2"},
        {"UI/", "HelpfulPropTiangongchui HelpfulPropBishuizhuTop HelpfulPropBishuizhuBottom HelpfulPropShanzi"},
    };
    // All effects are made before any time passes, so they run side by side and share the same two
    // waits. The references are kept to ask each effect again after it has ended.
    std::vector<Ref<SceneObject>> effects;
    for (const Templates& templates : all) std::ranges::copy(Make(templates), std::back_inserter(effects));

    RunSeconds(0.2);
    for (const auto& effect : effects) {
        // One emitter with living particles is enough, as an effect may hold others that start
        // later or have already finished.
        const auto shows = [](const auto& emitter) { return !emitter->Particles().empty(); };
        EXPECT_TRUE(std::ranges::any_of(effect->FindAllBelow<ParticleEmitter>(), shows)) << effect->Name();
    }
    // With the first 0.2 seconds this makes 3.7 in all, the longest an effect may last before it
    // has to be inactive.
    RunSeconds(3.5);
    for (const auto& effect : effects) EXPECT_FALSE(effect->IsActive()) << effect->Name();
}

TEST_F(BoardContent, LoopingEffectsLastUntilTheyAreTakenBack) {
    const auto effects = Make({Elements,
                               "HintGlow SingleHint CombineHint StepLight NewBombPropChangeTrail YurbelFlower "
                               "ColorBombGlowTop ColorBombGlowBottom ColorBombLineNormal ColorBombLineCombine "
                               "ColorBombHighGlow ColorBombTargetNormal ColorBombTargetCombineCross "
                               "ColorBombTargetCombineWholeRow ColorBombTargetCombineWholeColumn "
                               "ColorBombTargetCombineBigBoom"});
    // Longer than the 3.7 seconds granted to effects that play once, so one that wrongly ends by
    // itself would be noticed.
    RunSeconds(5);
    for (const auto& effect : effects) {
        EXPECT_TRUE(effect->IsActive() && effect->Find<ParticleEmitter>()->IsPlaying()) << effect->Name();
    }
}

TEST_F(BoardContent, SkeletonsHaveTheirAnimationsAndKeepNobodyWaiting) {
    // Upper limits in seconds. The first two hold for animations that keep the play waiting; Any
    // merely rules out absurd lengths.
    constexpr float Birth = 0.35f, WaitedFor = 0.6f, Any = 10;
    const struct {
        Templates templates;
        std::string_view animations;
        float longest;
    } cases[] = {
        {Specials, "shengzhang", Birth},
        {Specials, "xiaoshi jianyin jianxian", WaitedFor},
        {Specials, "idle baozha", Any},
        {{"Combine/", "CombineWholeRow CombineWholeColumn CombineBigBoom"}, "lianhe", WaitedFor},
        {{"Combine/", "CombineColorfulBoom"}, "yasuo", Any},
        {{Elements, "Crane"}, "zhen hide", WaitedFor},
        {{Elements, "Crane"}, "idle feixing", Any},
        {{Elements, "PondFish"}, "idle shangzhang you", Any},
        {{Elements, "WholeRowFishRed WholeRowFishBlack WholeColumnFishRed WholeColumnFishBlack"}, "idle", Any},
        {{Elements, "YurbelBombSkeletonAnim"}, "idle", 0.7f},
        {{Elements, "LanternRedSkeleton LanternYellowSkeleton LanternBlueSkeleton LanternGreenSkeleton"},
         "shengzhang",
         WaitedFor},
        {{Elements, "SnailSubstitude"}, "shengzhang xiaoshi", WaitedFor},
        {{Covers, "IceSnowSkeleton"}, "shengzhang", WaitedFor},
        {{"UI/", "HelpfulPropTiangongchuiSkeleton"}, "idle", WaitedFor},
        {{"UI/", "HelpfulPropJingtianleiSkeleton"}, "idle", Any},
        {{"UI/", "helpfulPropBishuizhu"}, "shengzhang", WaitedFor},
    };
    // Every animation of a case is looked up in every template of that case: the six Specials with
    // "xiaoshi jianyin jianxian" give 18 checks.
    for (const auto& [templates, animations, longest] : cases) {
        for (const auto& object : Make(templates)) {
            for (const std::string& animation : SplitWords(animations)) {
                const float length = object->FindBelow<SkeletonPlayer>()->LengthOf(animation);
                // The limit itself still passes and 0 does not, so an animation without any length
                // fails as well.
                EXPECT_TRUE(length > 0 && length <= longest) << object->Name() << " " << animation << " " << length;
            }
        }
    }
}

TEST_F(BoardContent, OtherTemplatesHaveWhatTheCodeLooksUp) {
    // The results of these calls are dropped on purpose: Make itself reports each template that
    // cannot be loaded, and nothing more is asked of them.
    Make({"", "Grid Grass Obstacle DeepColorGrid HollowOutGrid SparkGrid SelectedShow MatchCoin PortalCollect"});
    Make({"Chessboard/",
          "Square Lack1 Lack2 Lack3 Lack4 Line1 Line2 Line3 Line4 Diagonal1 Diagonal2 Corner1 Corner2 "
          "Corner3 Corner4"});
    Make({Elements, "YurbelBombScreenMask MoveBombRow MoveBombCol MoveBombSlantLeft MoveBombSlantRight"});
    Make({Grass, "LeavesFly"});

    for (const auto& portal : Make({"", "PortalEnter PortalGetout"})) {
        // The child bears its parent's name with "Show" added, so PortalEnter must hold
        // PortalEnterShow. Renaming only one of the two breaks the pair.
        EXPECT_TRUE(portal->Child(portal->Name() + "Show")) << portal->Name();
    }
    // at() throws if the template was missing and the list came back empty, where [] would read
    // past its end.
    const auto element = Make({"", "Element"}).at(0);
    EXPECT_TRUE(element->Child("UI"));
    EXPECT_TRUE(element->Find<Animator>()->HasState("Lantern"));

    // Takes the child that carries the renderer. The message names its parent, because that is the
    // effect to look for in the content.
    const auto expectTile = [](const Ref<SceneObject>& child) {
        EXPECT_TRUE(child->Find<Renderer>()->HasEffect(MaterialEffect::Tile)) << child->Parent()->Name();
    };
    // In these effects the first two children need the tile effect, in the next group only the
    // first. The children are found by index, so their order in the template counts.
    for (const auto& effect : Make({Elements, "ElementExplode HintGlow ColorBombLineNormal"})) {
        for (const int index : {0, 1}) expectTile(effect->ChildAt(index));
    }
    for (const auto& effect : Make({Elements, "ColorBombHighGlow ColorBombTargetNormal"}))
        expectTile(effect->ChildAt(0));
    expectTile(Make({Grass, "CeramicExplode"}).at(0)->Child("suipian"));
}

// One picture too many opens a second page, and the board is then drawn in dozens of batches.
TEST_F(BoardContent, AllThatRestsOnABoardSharesOneTexture) {
    // A set keeps equal pointers once, so its size is the number of different textures, however
    // many pictures are asked.
    std::set<const Texture*> textures;
    for (const char* name : {"elements/Blue", "elements/Doll", "obstacles/Ice3", "grasses/Leaves1", "grids/Square",
                             "grids/checker", "grids/portal-in"}) {
        const auto path = fmt::format("Assets/Res/Sprites/Match/{}.png", name);
        textures.insert(ResourceManager::Instance().LoadResource<Sprite>(path)->Region().texture.get());
    }
    // Skeletons draw from sheets of their own, so their textures have to be the same one that
    // holds the single pictures.
    for (const Templates& templates : {Specials, Templates{Elements, "PondFish"}}) {
        for (const auto& object : Make(templates)) {
            textures.insert(object->FindBelow<SkeletonPlayer>()->GetSkeleton()->Sheet()->Region().texture.get());
        }
    }
    EXPECT_EQ(textures.size(), 1u);
    // If no picture had a texture, the set would hold a single null and pass the check of its
    // size.
    EXPECT_FALSE(textures.contains(nullptr));
}

TEST_F(BoardContent, EverySoundInItsCodeIsThere) {
    // Finds quoted names that begin with match_ and captures them without the quotes, so "match_x"
    // leads to Match/match_x.mp3. A name put together while the game runs is not found this way.
    const std::regex sound("\"(match_\\w+)\"");
    int found = 0;
    // The folders are relative, so the test has to run from the directory that holds src; the
    // iterator throws if a folder is not there.
    for (const char* folder : {"src/match/board", "src/match/specials"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file()) continue;
            // The text needs a name of its own, because the regex iterators point into it for as
            // long as the loop runs.
            const std::string code = Files::Read(file.path().string()).value();
            for (std::sregex_iterator name(code.begin(), code.end(), sound), end; name != end; ++name, ++found) {
                const auto path = fmt::format("Assets/Res/Audios/Match/{}.mp3", name->str(1));
                EXPECT_TRUE(ResourceManager::Instance().LoadResource<SoundClip>(path)) << file.path() << " " << path;
            }
        }
    }
    // Without a single hit the loops would check nothing and the test would pass, for instance
    // after a change in how the sounds are named.
    EXPECT_GT(found, 0);
}

}  // namespace
}  // namespace Game

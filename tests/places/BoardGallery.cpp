// The board's templates side by side, without its rules. Study them with --strip.

#include <fmt/core.h>

#include "core/resources/ResourceManager.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/assets/NodeReader.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Root.h"
#include "support/driver/Place.h"

namespace Game {
namespace {

/// Room for exhibits of one size, filled row by row.
class Shelves {
public:
    /// Each exhibit gets a square of `side` units, and the whole is scaled to fill the screen.
    Shelves(int columns, float side) : columns_(columns), side_(side) {
        Play::StartGame();  // for the atlas and the components of the game
        Play::Wait(0.5);
        // Hidden only after the game has started, so that its interface does not cover the
        // exhibits.
        UI::Root::Instance().SetVisible(false);
        Scenes::LoadNow("GalleryBoard");
        stage_ = Scenes::Find("Stage");
        // Only the width is fitted: 9 columns of 1.7 make 15.3 units, which gives a scale of about
        // 1.07. The caller has to choose columns and side so that the rows fit the height as well.
        const float scale = ScreenWidth / (static_cast<float>(columns) * side);
        stage_->SetLocalScale({scale, scale, 1});
        // Puts the middle of the first square half a square in from the top left corner. With 9
        // columns of 1.7 a scaled square measures about 1.82, so the stage goes to about (-7.29,
        // 3.71).
        stage_->SetLocalPosition({(side * scale - ScreenWidth) / 2, (ScreenHeight - side * scale) / 2, 0});
    }

    /// Templates of one folder, by their names with spaces between.
    std::vector<Ref<SceneObject>> Put(std::string_view folder, std::string_view names) {
        std::vector<Ref<SceneObject>> objects;
        for (const std::string& name : SplitWords(names)) {
            const auto spot = SceneObject::Create("Spot", stage_);
            // Left to right, then downwards: with 9 columns of 1.7, exhibit 10 stands in column 1
            // of row 1, at (1.7, -1.7).
            spot->SetLocalPosition(
                {static_cast<float>(next_ % columns_) * side_, static_cast<float>(next_ / columns_) * -side_, 0});
            // The count runs on between calls, so the next group continues in the row where this
            // one stopped.
            ++next_;
            // The folder is joined as it stands and must bring its own slash; an empty one means
            // the Match folder itself.
            const std::string path = fmt::format("Assets/Res/Prefabs/Match/{}{}.prefab", folder, name);
            objects.push_back(ResourceManager::Instance().LoadResource<Template>(path)->Instantiate(spot));
        }
        return objects;
    }

    // Each template named here needs a SkeletonPlayer that FindBelow can reach, since its result
    // is used at once.
    void Animate(std::string_view folder, std::string_view names, std::string_view animation, bool loop = false) {
        for (const auto& object : Put(folder, names)) object->FindBelow<SkeletonPlayer>()->Play(0, animation, loop);
    }

    /// For trails: they cross their square along their own x axis.
    void Fly(std::string_view folder, std::string_view names) {
        for (const auto& object : Put(folder, names)) {
            const auto move = [object](float x) { object->SetLocalPosition({x, 0, 0}); };
            // Moved to the start before the tween begins, so that the trail does not set out from
            // the middle of the square. With a side of 3.4 the flight goes from -1.53 to 1.36.
            move(-side_ * 0.45f);
            TweenNumber(object, -side_ * 0.45f, side_ * 0.4f, 0.4, Bind(object, move));
        }
    }

private:
    // The visible area in world units, close to 16 by 9.
    static constexpr float ScreenWidth = 16.4f, ScreenHeight = 9.24f;

    int columns_;
    float side_;
    // Squares filled so far, which is also the index of the next free one.
    int next_ = 0;
    Ref<SceneObject> stage_;
};

constexpr std::string_view Elements = "ElementParticles/";

// 34 exhibits make three full rows of nine and one of seven. The six looping ones come first,
// followed by the same six once for each further animation.
const Place specials("gallery-board-specials", "the six specials: birth, idle, blast, fading and pairing", [] {
    constexpr std::string_view All =
        "CombineCross CombineWholeRow CombineWholeColumn CombineBigBoom CombineYurbelBoom CombineColorfulBoom";
    Shelves shelves(9, 1.7f);
    shelves.Animate("Combine/", All, "idle", true);
    for (const char* animation : {"shengzhang", "baozha", "xiaoshi", "jianxian"}) {
        shelves.Animate("Combine/", All, animation);
    }
    // This animation is played on three of the six only, and the next one on a single template.
    shelves.Animate("Combine/", "CombineWholeRow CombineWholeColumn CombineBigBoom", "lianhe");
    shelves.Animate("Combine/", "CombineColorfulBoom", "yasuo", true);
});

const Place figures("gallery-board-figures", "the winged pearl, tips, lanterns, snail, fish, snow and tools", [] {
    Shelves shelves(7, 2.2f);
    for (const char* animation : {"idle", "hide", "zhen", "feixing"}) shelves.Animate(Elements, "Crane", animation);
    for (const char* animation : {"idle", "shangzhang", "you"}) shelves.Animate(Elements, "PondFish", animation);
    shelves.Animate(Elements, "LanternRedSkeleton LanternYellowSkeleton LanternBlueSkeleton LanternGreenSkeleton",
                    "shengzhang");
    for (const char* animation : {"shengzhang", "xiaoshi"}) shelves.Animate(Elements, "SnailSubstitude", animation);
    shelves.Animate("ObstacleParticles/", "IceSnowSkeleton", "shengzhang");
    shelves.Animate("UI/", "HelpfulPropTiangongchuiSkeleton HelpfulPropJingtianleiSkeleton", "idle");
    // Put alone starts no animation, so this one shows whatever the template does by itself.
    shelves.Put("UI/", "helpfulPropBishuizhu");
    shelves.Animate(Elements, "WholeRowFishRed WholeColumnFishBlack YurbelBombSkeletonAnim", "idle");
    shelves.Put("", "PortalEnter PortalGetout PortalCollect SelectedShow SparkGrid HollowOutGrid");
});

const Place debris("gallery-board-debris", "what pieces, obstacles, covers and grass break into; hints and births", [] {
    Shelves shelves(9, 2);
    // The same template eight times, once for each tile. Put gets a single name here, so its first
    // object is the only one.
    for (int tile = 0; tile < 8; ++tile) {
        for (const auto& renderer : shelves.Put(Elements, "ElementExplode")[0]->FindAllBelow<Renderer>()) {
            renderer->SetTile(tile);
        }
    }
    shelves.Put(Elements,
                "China Stone2 Stone1 WoodBox2 WoodBox1 Treasure2 Treasure1 SnailDestroy SnailHeadGlowOut "
                "SnailHeadGlowIn LanternNumberGlow");
    shelves.Put("GrassParticles/", "LeavesExplode LeavesGlow CeramicExplode");
    shelves.Put("ObstacleParticles/", "RopeBroken RopeBrokenTurn VineBroken IceSnow Ice1 Ice2");
    shelves.Put("UI/", "HelpfulPropTiangongchui HelpfulPropBishuizhuBottom");
    shelves.Put(Elements,
                "CombineGlow WholeBirthParticle NewBombPropBoredParticle HintGlow SingleHint CombineHint "
                "CrossBombSingleFrame ExplodeSingle ColorBombHighGlow ColorBombTargetNormal "
                "ColorBombTargetCombineCross ColorBombTargetCombineWholeRow "
                "ColorBombTargetCombineWholeColumn ColorBombTargetCombineBigBoom ColorBombGlowTop");
});

// Ten templates fill two rows of five. The squares are wide because every exhibit needs room for
// its flight.
const Place trails("gallery-board-trails", "what flies over the board, with its trail", [] {
    Shelves shelves(5, 3.4f);
    shelves.Fly(Elements,
                "StepLight NewBombPropChangeTrail YurbelFlower ColorBombLineNormal ColorBombLineCombine "
                "Crane MoveBombRow MoveBombSlantLeft");
    shelves.Fly("GrassParticles/", "LeavesFly");
    shelves.Fly("", "MatchCoin");
});

// The blasts need the largest squares: 6 columns of 5 units are scaled down to about 0.55, and 17
// templates take three rows.
const Place blasts("gallery-board-blasts", "the blasts of single specials, and the smaller ones of pairs", [] {
    Shelves shelves(6, 5);
    shelves.Put(Elements,
                "CrossBomb WholeBomb WholePreBomb BigBomb BigBombTopGlow YurbelBombPetalBomb LanternRed "
                "LanternYellow LanternBlue LanternGreen ColorBombGlowBottom ColorBombGlow YurbelBombPre "
                "AllianceCrossBombGlow SuperCrossCrossBomb SuperWholeWholeWave SuperWholeBigSpiral");
});

}  // namespace
}  // namespace Game

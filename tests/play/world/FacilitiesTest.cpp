/*
 * Checks how the garden's buildings and props appear, answer taps, change style, vanish and
 * survive a restart or a trip to a level. Tests begin in the fixture's new garden, change it
 * through World() or its Preview(), and then compare the scene's objects, found by GUID, with the
 * player's records. Objects that are hidden or still vanishing are found too, so tests wait for an
 * animation to end before they count.
 */
#include <fmt/core.h>

#include <cmath>

#include "FacilitiesFixture.h"
#include "core/resources/ObjectManager.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/audio/SoundSource.h"
#include "engine/iso/Iso.h"
#include "engine/iso/IsoBox.h"
#include "engine/scene/SceneTree.h"
#include "engine/scene/SpriteRenderer.h"
#include "support/EditRow.h"
#include "support/driver/Census.h"
#include "userdata/WorldFacilityTemplate.h"
#include "world/FacilityUtils.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Facilities : public FacilitiesFixture {
protected:
    static constexpr int Crates = 6052001, Picnic = 6052002, SmallThings = 4040002;

    // The group has to be loaded before a style is chosen, and choosing is only a preview until
    // the last call confirms it. For Cottage and style 1 the option is 4030000 + 1 * 10 + 1 =
    // 4030011, and its first facility is 6060110.
    static void Apply(int group, int style) {
        World().Preview().LoadFacilityGroupOption(group, false);
        World().Preview().ChangeOptionAllFacilityStyle(OptionOf(group, style));
        World().Preview().SetOptionAllFacilityStyle();
        Play::Wait(1.5);
    }
    /// A single tap counts once it can no longer become a double one.
    static void Tap(int guid) {
        Play::TapExactly(LookAt(guid));
        Play::Wait(0.36);
    }
    // Zero means that the object is really gone, since Objects() finds inactive ones as well.
    static int CountOf(int guid) {
        return static_cast<int>(std::ranges::count_if(Objects(), [=](auto& one) { return one->ModelGUID == guid; }));
    }
};

TEST_F(Facilities, ANewGardenIsNeglectedAndStandsWhereItsRecordsSay) {
    const auto land = Scenes::Find("IsometricLand")->FindAllBelow<FacilityComponent>();
    for (const auto& record : LoadWorldFacilityTemplate()) {
        SCOPED_TRACE(record->GUID);
        // Land lies under a root of its own, so its records are looked up there and skip the
        // checks on style and place.
        if (record->FacilityType == static_cast<int>(FacilityComponent::FacilityType::LandFacility)) {
            EXPECT_TRUE(std::ranges::any_of(land, [&](auto& one) { return one->ModelGUID == record->GUID; }));
            continue;
        }
        // The last digit of an option is its style, and a new garden shows style 0: 4030010 stands
        // and 4030011 does not.
        const bool stands = !record->IsHide && record->FacilityOption % 10 == 0;
        ASSERT_EQ(CountOf(record->GUID), stands ? 1 : 0);
        if (!stands) continue;
        // The ground position decides x and y, while the depth comes from the record as it is.
        const Vec2 corner = Iso::ToWorld({record->FacilityPosition[0], record->FacilityPosition[1], 0});
        EXPECT_LT((ObjectOf(record->GUID)->Owner().Position() - Vec3{corner.x, corner.y, record->depthZ}).Length(),
                  1e-3);
    }
    const auto before = Objects().size();
    // Loading the same scene again must not put a second copy of anything into it.
    World().LoadWorldFacilityBySceneIndex(1);
    EXPECT_EQ(Objects().size(), before);
    EXPECT_NEAR(FacilityUtils::CalculateSimulateZ(-2, 0, 0.5f), 79.08579f, 1e-4f);
}

TEST_F(Facilities, ATapSquashesABuildingAndItsEffectIsMadeOnce) {
    Apply(Cottage, 1);
    SceneObject& cottage = ObjectOf(GuidOf(Cottage, 1))->Owner();
    // Counted before the first tap. Both rounds expect one child more, so the second tap has to
    // use the effect that the first one made.
    const int children = cottage.ChildCount();
    for (int tap = 0; tap < 2; ++tap) {
        Tap(GuidOf(Cottage, 1));
        EXPECT_LT(cottage.LocalScale().y, 0.99f);
        ASSERT_EQ(cottage.ChildCount(), children + 1);
        const auto sparkles = cottage.Child("click_sparkle");
        EXPECT_TRUE(sparkles->Find<ParticleEmitter>()->IsPlaying());
        Play::Wait(2);
        // The scale must come back exactly, or repeated taps would slowly deform the building.
        EXPECT_EQ(cottage.LocalScale(), (Vec3{1, 1, 1}));
        EXPECT_FALSE(sparkles->IsActive());
    }

    Tap(Crates);
    // The crates answer with a clip of their own.
    Play::Frames(3);
    EXPECT_TRUE(ObjectOf(Crates)->Owner().Find<ClipPlayer>()->IsPlaying());
}

TEST_F(Facilities, TapsInQuickSuccessionSoundOnce) {
    // Compares the number of playing sources before and after the click, so sounds that are
    // already going do not matter.
    const auto soundsOfATap = [] {
        const auto playing = [] {
            int count = 0;
            SceneTree::Walk(SceneTree::Instance().roots, [&](const SceneObject& object) {
                for (const auto& component : object.OwnedComponents()) {
                    const auto* source = dynamic_cast<const SoundSource*>(component.Get());
                    count += source && source->IsPlaying();
                }
                // Going on into the children, so that sources anywhere in the tree are counted.
                return true;
            });
            return count;
        };
        const int before = playing();
        // Clicks the facility directly, because a tap through the screen would add its own waiting
        // time to the interval.
        ObjectOf(Crates)->OnClickFacility();
        return playing() - before;
    };
    EXPECT_EQ(soundsOfATap(), 1);
    Play::Wait(0.7);
    // Silent at 0.7 seconds after the first sound, and heard again at 0.85. The silent click must
    // not start the interval anew, or the third would be silent too.
    EXPECT_EQ(soundsOfATap(), 0);
    Play::Wait(0.15);
    EXPECT_EQ(soundsOfATap(), 1);
}

TEST_F(Facilities, ASkeletonGrowsAnswersAndVanishesByItsAnimations) {
    World().Preview().LoadFacilityGroupOption(Windmill, false);
    World().Preview().ChangeOptionAllFacilityStyle(OptionOf(Windmill, 1));
    const auto mill = ObjectOf(GuidOf(Windmill, 1));
    const auto skeleton = mill->Owner().FindBelow<SkeletonPlayer>();
    const auto playing = [&] { return skeleton->Current(0)->Name(); };
    // The unconfirmed style is tinted while it is previewed. The tint must be back at 0 once the
    // choice is confirmed and the animations have run.
    Play::Wait(0.5);
    EXPECT_NEAR(skeleton->Effect(MaterialEffect::FillPhase), 0.3f, 0.02f);

    World().Preview().SetOptionAllFacilityStyle();
    EXPECT_EQ(playing(), "shengzhang");
    Play::WaitUntil("it has grown", [&] { return playing() == "idle"; }, 5);
    mill->OnClickFacility();
    EXPECT_EQ(playing(), "dianji");
    Play::WaitUntil("it has answered", [&] { return playing() == "idle"; }, 5);
    EXPECT_EQ(skeleton->Effect(MaterialEffect::FillPhase), 0);

    World().HideStoryFacility(mill->ModelGUID);
    EXPECT_EQ(playing(), "xiaoshi");
    // Waits for the length of the animation itself, so the check holds if its data changes. The
    // reference then reads as empty because the object has been released.
    Play::Wait(skeleton->LengthOf("xiaoshi") + 0.1);
    EXPECT_FALSE(mill);
}

TEST_F(Facilities, WhatVanishesTakesNoTapsAndIsReleasedInEveryMode) {
    for (const auto& [outType, isSeenGoing] : {std::pair{0, false}, {1, true}, {2, true}}) {
        SCOPED_TRACE(outType);
        // Takes away the crates so that the next ShowStoryFacility makes a fresh object under the
        // edited mode.
        World().HideStoryFacility(Crates);
        Play::Wait(1.1);
        EditRow<ModelStyleCfgManager>(SmallThings, [mode = outType](auto& row) { row.outType = mode; });
        World().ShowStoryFacility(Crates);
        Play::Wait(1.1);
        const auto crates = ObjectOf(Crates);
        const auto box = crates->Owner().Find<IsoBox>();

        World().HideStoryFacility(Crates);
        // The tap area must stop at once, even in the modes where the picture is still there 0.2
        // seconds later.
        EXPECT_FALSE(box->IsRunning());
        Play::Wait(0.2);
        // Mode 0 releases the object straight away, while modes 1 and 2 let it be seen going.
        EXPECT_EQ(static_cast<bool>(crates), isSeenGoing);
        Play::Wait(0.9);
        EXPECT_FALSE(crates);
    }
}

TEST_F(Facilities, AStorysPropsStayAsItLeftThemAndComeBackFromTheTemplate) {
    World().ShowStoryFacility(Picnic);
    World().ChangeStoryFacility(Picnic, true);
    World().ChangeStoryFacility(Crates, false);
    // No facility has this id, so neither call may disturb the ones that do exist.
    World().ShowStoryFacility(77);
    World().HideStoryFacility(77);
    Play::Wait(1);
    EXPECT_THAT((Ids{CountOf(Picnic), CountOf(Crates)}), ElementsAre(1, 0));

    Play::Restart();
    EnterGarden();
    EXPECT_THAT((Ids{CountOf(Picnic), CountOf(Crates)}), ElementsAre(1, 0));
    // The removed crates have no player record left, so showing them has to build one from the
    // template. The second restart proves that this record was saved.
    ASSERT_FALSE(PlayerFacilityInfo::GetFacilityModel(Crates));
    World().ShowStoryFacility(Crates);
    EXPECT_TRUE(ObjectOf(Crates)->Owner().IsActive());

    Play::Restart();
    EnterGarden();
    EXPECT_EQ(CountOf(Crates), 1);
}

TEST_F(Facilities, WhatStandsStaysStillWhenAStoryShowsIt) {
    const Vec3 place = ObjectOf(Crates)->Owner().Position();
    World().ShowStoryFacility(Crates);
    Play::Frames(2);
    EXPECT_EQ(CountOf(Crates), 1);
    EXPECT_EQ(ObjectOf(Crates)->Owner().Position(), place) << "it falls from the sky again";
}

TEST_F(Facilities, AReplacementIsLookedUpBeforeTheOldOneGoes) {
    Play::Restart();  // the hidden picnic is no longer among the player's records
    EnterGarden();
    const int swing = GuidOf(Swing, 0);
    // The new facility is unknown, so the swing must stay. Removing the old one first would leave
    // an empty place.
    World().ChangeWorldFacility(swing, 77);
    World().ChangeWorldFacility(Crates, Picnic);  // of no style
    Play::Wait(1);
    EXPECT_THAT((Ids{CountOf(swing), CountOf(Crates), CountOf(Picnic)}), ElementsAre(1, 1, 0));

    // This swap succeeds although the picnic has no player record after the restart. It is made
    // from the template, and its new record must not be marked as hidden.
    World().ChangeWorldFacility(swing, Picnic);
    Play::Wait(1);
    EXPECT_THAT(Showing(Swing), IsEmpty());
    EXPECT_TRUE(ObjectOf(Picnic)->Owner().IsActive());
    EXPECT_FALSE(PlayerFacilityInfo::GetFacilityModel(Picnic)->IsHide);
}

TEST_F(Facilities, AGroupTellsWhereItStandsOrThatItDoesNot) {
    const auto swing = ObjectOf(GuidOf(Swing, 0));
    Vec3 world;
    EXPECT_EQ(World().GetGroupModelPosition(Swing), swing->ISOPosition());
    EXPECT_TRUE(World().GetModelWorldPos(Swing, world));
    EXPECT_EQ(world, swing->Owner().Position());

    World().HideStoryFacility(swing->ModelGUID);
    // A known group with nothing standing answers infinity, while an unknown group answers 99 on
    // each axis and reports it. Callers can tell the two apart.
    EXPECT_TRUE(std::isinf(World().GetGroupModelPosition(Swing).x));
    EXPECT_FALSE(World().GetModelWorldPos(Swing, world));
    EXPECT_EQ(World().GetGroupModelPosition(4020099), (Vec3{99, 99, 99}));
    EXPECT_EQ(TakeMessages("cannot find the right position by groupID：4020099"), 1);
}

TEST_F(Facilities, AMissingTemplateIsReportedAndKeepsItsRecord) {
    // The garden is built anew on the way back from the match, and that is when the changed name
    // is first looked up. One object is missing and the others still load.
    PlayerFacilityInfo::GetFacilityModel(Crates)->PrefabName = "CJ_1_lost";
    const auto before = Objects().size();
    Travel::ToMatch();
    Travel::ToMain();
    EXPECT_EQ(Objects().size(), before - 1);

    World().ShowStoryFacility(Crates);
    World().HideStoryFacility(Crates);
    // The total covers the loading of the garden as well as the two story calls after it.
    EXPECT_EQ(TakeMessages("CJ_1_lost"), 2);
    TakeMessages("CRC32");
    EXPECT_TRUE(PlayerFacilityInfo::GetFacilityModel(Crates));
}

TEST_F(Facilities, TwentyTripsToALevelLeaveNothingBehind) {
    const auto trips = [](int count) {
        for (int trip = 0; trip < count; ++trip) {
            Tap(GuidOf(Windmill, 0));  // its effect goes with the scene, not through the facility
            Raise(Event::MainView_AddUserResource, ResourceType::Power, 1);
            Travel::ToMatch();
            Travel::ToMain();
            Play::Wait(3);
        }
    };
    trips(2);  // the second is the first to hear every sound of the way
    // Taken after two trips, when caches and pools have filled. Something left behind on each trip
    // would then show as a growth of twenty.
    const Census first = Census::Take();
    trips(20);
    Census last = Census::Take();
    last.counts.erase("sound sources");  // a pool, as large as the most that ever sounded at once
    EXPECT_EQ(last.GrowthSince(first), "");
}

TEST_F(Facilities, EveryTemplateIsWhatItsRecordSays) {
    for (const auto& record : LoadWorldFacilityTemplate()) {
        SCOPED_TRACE(record->PrefabName);
        // Builds each template directly, so styles that a new garden does not show are checked
        // too.
        const auto object = ObjectManager::Instance().InstantiateObject(
            fmt::format(SysPathDefine::WORLD_FACILITY_TEMPLATE_PATH, record->PrefabName));
        const bool isLand = record->FacilityType == static_cast<int>(FacilityComponent::FacilityType::LandFacility);
        EXPECT_EQ(object->Tag(), isLand ? "" : "Facility");
        if (record->AssetType == static_cast<int>(FacilityComponent::AssetType::Skeleton)) {
            // The names that growing, answering a tap and vanishing play, with "idle" between
            // them. A template lacking one would fail only when that moment came in the game.
            for (const char* animation : {"idle", "shengzhang", "dianji", "xiaoshi"}) {
                EXPECT_TRUE(object->Child("Picture")->Find<SkeletonPlayer>()->HasAnimation(animation)) << animation;
            }
        } else {
            EXPECT_TRUE(object->Child("Picture")->Find<SpriteRenderer>());
        }
        // Dropping the cached template as well keeps the loop from holding all of them in memory.
        ObjectManager::Instance().ReleaseObject(object, /*destoryCache=*/true);
    }
}

}  // namespace
}  // namespace Game

/*
 * Launches characters' acts, each a walk, some animations and a line, and checks how they play,
 * are chosen, are interrupted and give way. The fixture begins in story mode, and tests that need
 * taps or characters choosing for themselves call EndStory first. An act counts as running while
 * startAIFlag in the behaviour tree is not 0, and most waits poll that flag. Several tests edit
 * configuration rows or move the camera to bring about a condition before launching the act.
 */
#include <gmock/gmock.h>

#include <functional>
#include <map>
#include <set>

#include "config/SystemTables.h"
#include "config/WorldTables.h"
#include "core/types/TutorialSource.h"
#include "engine/ai/BehaviourTree.h"
#include "engine/app/Screen.h"
#include "engine/iso/Iso.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/Scenes.h"
#include "play/world/CharactersFixture.h"
#include "support/EditRow.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CameraController.h"
#include "world/characters/RoleAIAction.h"

namespace Game {
namespace {

constexpr int GardenerAtCottage = 5060101, GardenerAtBeds = 5060103, PuffAtBeds = 5060202, GlimmerAtBeds = 5060701,
              GlimmerAtPond = 5060702;

// The coordinates are stored as text, and the first two parts give the place on the ground. The
// act has to be a configured one.
Vec3 SpotOf(int act) {
    const auto& parts = NpcActCfgManager::Instance().GetConfigByID(act)->actCoordinate;
    return {std::stof(parts[0]), std::stof(parts[1]), 0};
}

bool IsBusy(const Ref<RoleComponent>& role) {
    return role->Owner().Find<BehaviourTree>()->Get("startAIFlag") != 0;
}

/// The story's mode keeps the characters from choosing, so each does only the act that a test launches.
class CharacterLife : public CharactersFixture {
protected:
    CharacterLife() {
        Garden::Enter(0);
        BeginStory();
        gardener_ = Garden::Role(Garden::Gardener);
        puff_ = Garden::Role(Garden::Puff);
    }
    static void WaitForRest(const Role& role) {
        Play::WaitUntil("the act's end", [&] { return !IsBusy(role); }, 60);
    }
    // Aims half a unit above the role's origin, so that a tap meets the body. The flip is needed
    // because world-to-screen points and taps count y from opposite edges.
    static Vec2 OnScreen(const Role& role) {
        return Screen::FlipY(CameraStack::Main()->WorldToScreen(role->Owner().Position() + Vec3{0, 0.5f, 0}));
    }

    Role gardener_, puff_;
};

TEST_F(CharacterLife, AnActIsAWalkItsAnimationsAndALineAndItsPlaceIsSaved) {
    gardener_->CharacterLaunchAI(GardenerAtBeds);
    // The list starts with "idle" so that back() is valid at the first poll. A state is added only
    // when it differs from the last, so a long walk gives one entry.
    std::vector<std::string> states{"idle"};
    std::string line;
    Play::WaitUntil("the act's end", [&] {
        if (StateOf(gardener_) != states.back()) states.push_back(StateOf(gardener_));
        // Keeps the first line seen, since the bubble may be gone before the act ends.
        if (line.empty()) line = LineOf(gardener_);
        return !IsBusy(gardener_);
    });
    EXPECT_THAT(states, testing::ElementsAre("idle", "walk", "water", "cheer", "idle"));
    EXPECT_THAT(line, testing::AnyOf("Drink up and grow tall.", "Another one has opened!",
                                     "No pushing! There's plenty for everyone."));

    // Starting again proves that the place and heading come from the save and not from the object
    // that walked there.
    Play::Restart();
    Travel::ThroughLogin();
    EXPECT_TRUE(IsAt(Garden::Role(Garden::Gardener), SpotOf(GardenerAtBeds)));
    EXPECT_EQ(HeadingOf(Garden::Role(Garden::Gardener)), 15);
}

TEST_F(CharacterLife, AnActsLineIsLeftUnsaidWhereItCouldNotBeRead) {
    const Vec3 spot = SpotOf(GardenerAtBeds);
    // Silences the last line and waits for it to go, then starts the act on its own spot. With no
    // way to walk, the line is there as soon as the launch returns, so no frame is needed before
    // reading it.
    const auto speaks = [&] {
        gardener_->FallSilent();
        Play::Wait(1);
        gardener_->PlaceAt(spot);
        gardener_->CharacterLaunchAI(GardenerAtBeds);
        return !LineOf(gardener_).empty();
    };
    // Another speaker 2 units away keeps the act's line back, and one 12 units away does not.
    for (const auto& [apart, isSaid] : {std::pair{2.0f, false}, {12.0f, true}}) {
        puff_->PlaceAt(spot + Vec3{0, apart, 0});
        puff_->CharacterSingleClick();
        EXPECT_EQ(speaks(), isSaid) << apart;
    }

    Play::Wait(5);
    // The bubble is taken to be 3 units above the spot. Moving the camera by an offset moves the
    // bubble the other way on the screen: with the camera 9 lower it lies near the top, and with
    // the camera 16 to the right it lies near the left edge.
    const Vec2 head = Iso::ToWorld(spot) + Vec2{0, 3};
    const std::tuple<const char*, Vec2, bool> cameras[] = {{"in the middle", {0, 0}, true},
                                                           {"under the resource bar", {0, -9}, false},
                                                           {"under the buttons", {16, 0}, false}};
    for (const auto& [where, away, isSaid] : cameras) {
        CameraController::Instance()->OnMoveCameraTeleport({head.x + away.x, head.y + away.y, 0});
        EXPECT_EQ(speaks(), isSaid) << where;
        // A line that answers a tap is said even where an act's own line is held back.
        gardener_->CharacterSingleClick();
        EXPECT_NE(LineOf(gardener_), "") << where;
    }
    CameraController::Instance()->OnMoveCameraTeleport({head.x, head.y, 0});
    constexpr int PointsAtLevelButton = 9010201;
    Tutorial::SwitchOn();
    for (const auto& [look, isSaid] : {std::pair{TutorialType::UIHighLight, false}, {TutorialType::NoMask, true}}) {
        // The row is edited before Begin so that the step starts with this look. A highlight holds
        // the line back, and a step without a mask lets it through.
        EditRow<GuideCfgManager>(PointsAtLevelButton, [&](auto& step) { step.highlightType = static_cast<int>(look); });
        Tutorial::Begin(PointsAtLevelButton);
        EXPECT_EQ(speaks(), isSaid);
    }
    // The last case left a line showing. Opening the building view must take it away and hold back
    // new ones.
    Raise(GameEventType::Facility_BuildBuildingMediator, 4020001, 0, true, false);
    Play::Wait(1);
    EXPECT_EQ(LineOf(gardener_), "");
    EXPECT_FALSE(speaks());
}

TEST_F(CharacterLife, NoLineOfAnActComesAgainBeforeItsOthers) {
    const std::size_t count = NpcActCfgManager::Instance().GetConfigByID(GardenerAtBeds)->actTalk.size();
    // Standing on the spot lets each launch bring its line at once, before any frame.
    gardener_->PlaceAt(SpotOf(GardenerAtBeds));
    std::vector<std::string> lines;
    while (lines.size() < 3 * count) {
        gardener_->CharacterLaunchAI(GardenerAtBeds);
        lines.push_back(LineOf(gardener_));
        Play::Wait(6);
    }
    // Checks a window of count neighbouring lines at each start, not just at whole rounds, so a
    // repeat across the seam of two rounds fails too. With three lines, nine are collected and the
    // windows start at 0 to 6.
    for (std::size_t i = 0; i + count <= lines.size(); ++i) {
        EXPECT_EQ(std::set(lines.begin() + i, lines.begin() + i + count).size(), count) << i;
    }
}

TEST_F(CharacterLife, TheActsFollowTheLastFinishedTask) {
    // The cases build on each other, because finished tasks stay finished, so their order matters.
    // A task of 0 adds none, and a pick of -1 means that the character has no act.
    const std::tuple<int, int, std::set<int>> cases[] = {
        {0, Garden::Gardener, {5060101, 5060102}},
        {0, Garden::Fairy, {-1}},
        {3020204, Garden::Gardener, {5060101, 5060102, 5060103}},
        {3020205, Garden::Gardener, {5060102, 5060103, 5060104}},
        {3020901, Garden::Gardener, {5060102, 5060103, 5060104}},  // a side task changes nothing
    };
    for (const auto& [task, role, acts] : cases) {
        if (task != 0) PlayerTaskInfo::AddFinishedTaskId(task);
        std::set<int> picked;
        // With three equally likely acts, the chance that 200 picks miss one is vanishingly small.
        for (int i = 0; i < 200; ++i) picked.insert(RoleAIAction::GetRandomActId(role));
        EXPECT_EQ(picked, acts) << task;
    }
}

TEST_F(CharacterLife, NobodyBeginsAnActDuringAStoryOrBehindTheLogin) {
    Play::Wait(20);
    EndStory();
    // With the story over, this flag alone must keep the characters from beginning an act.
    Characters().IsInCharacterScene = false;
    Play::Wait(20);
    EXPECT_FALSE(gardener_->GetRoleActConfig());
    Characters().IsInCharacterScene = true;
    Play::Wait(16);
    EXPECT_TRUE(gardener_->GetRoleActConfig());
}

TEST_F(CharacterLife, AnActWithoutAWayOrAnimationsEndsLikeAnyOther) {
    // An act without animations has to end within the launch call itself.
    EditRow<NpcActCfgManager>(GardenerAtCottage, [](NpcActConfig& act) { act.ActName.clear(); });
    gardener_->CharacterLaunchAI(GardenerAtCottage);
    EXPECT_FALSE(IsBusy(gardener_));

    // Without its root there is no path to find. The failure comes a little later than the launch,
    // hence the two frames, and must clear the busy flag.
    Scenes::Find("AIPathRoot")->DestroyNow();
    gardener_->CharacterLaunchAI(GardenerAtBeds);
    Play::Frames(2);
    EXPECT_EQ(TakeMessages("---CusPos:"), 1);
    EXPECT_FALSE(IsBusy(gardener_));
}

TEST_F(CharacterLife, AStoryTakesAWalkerWithoutLeavingItsLegsMoving) {
    const std::function<void()> takings[] = {
        [&] { gardener_->CharacterAct("wave", 0); },
        [&] { Characters().CreateCharacter(PlayerRoleAndNPCInfo::GetCharacterData(Garden::Gardener), false); },
        [&] { Characters().ReleaseTheStoryOnRoles(); },
    };
    for (const auto& take : takings) {
        // With 0 frames the path arrives after the role has been taken, and must not start a walk
        // then.
        for (const int frames : {0, 30}) {  // before its path has come, and on its way
            gardener_->CharacterLaunchAI(GardenerAtBeds);
            Play::Frames(frames);
            take();
            // Read after the taking, since creating the character again may itself move it. From
            // here on the place must not change, and 4 seconds are enough for the wave to end in
            // "idle".
            const Vec3 place = PlaceOf(gardener_);
            Play::Wait(4);
            EXPECT_EQ(PlaceOf(gardener_), place);
            EXPECT_EQ(StateOf(gardener_), "idle");
            EXPECT_FALSE(IsBusy(gardener_));
        }
    }
}

TEST_F(CharacterLife, WalkersPassEachOtherAndWhoeverStandsAndGiveUpAnActThatHasNoRoom) {
    const Vec3 west{-35, 8, 0};
    // Answers the least distance between the two at any poll, whichever of them walks. It starts
    // at 9, above the 6 and 3 units that they are set apart.
    const auto walkUntilRest = [&](std::initializer_list<Role> walkers) {
        float nearest = 9;
        Play::WaitUntil(
            "everybody's rest",
            [&] {
                nearest = std::min(nearest, (PlaceOf(gardener_) - PlaceOf(puff_)).Length());
                return std::ranges::none_of(walkers, IsBusy);
            },
            60);
        return nearest;
    };
    gardener_->PlaceAt(west);
    puff_->PlaceAt(west + Vec3{6, 0, 0});
    gardener_->CharacterLaunchAI(GardenerAtCottage);
    puff_->CharacterLaunchAI(PuffAtBeds);
    EXPECT_GT(walkUntilRest({gardener_, puff_}), 0.6f);
    EXPECT_TRUE(IsAt(gardener_, SpotOf(GardenerAtCottage)));
    EXPECT_TRUE(IsAt(puff_, SpotOf(PuffAtBeds)));

    gardener_->PlaceAt(west);
    puff_->PlaceAt(west + Vec3{3, 0, 0});
    gardener_->CharacterLaunchAI(GardenerAtCottage);
    // Only the gardener was launched, so only the gardener is waited for while Puff stands in the
    // way.
    EXPECT_GT(walkUntilRest({gardener_}), 0.6f);
    EXPECT_TRUE(IsAt(gardener_, SpotOf(GardenerAtCottage)));

    gardener_->PlaceAt(west);
    // The goal itself is taken, so the walker must stop short, give up the act and leave its line
    // unsaid.
    puff_->PlaceAt(SpotOf(GardenerAtCottage));
    gardener_->CharacterLaunchAI(GardenerAtCottage);
    EXPECT_GT(walkUntilRest({gardener_}), 0.6f);
    EXPECT_EQ(StateOf(gardener_), "idle");
    EXPECT_EQ(LineOf(gardener_), "");
}

TEST_F(CharacterLife, TheButterflyLooksWhereItFlies) {
    const Role glimmer = Garden::Role(Garden::Glimmer);
    // The second flight starts where the first ended, so the expected sides depend on this order.
    // A scale of -1 in x mirrors the picture.
    for (const auto& [act, flip] : {std::pair{GlimmerAtPond, -1}, {GlimmerAtBeds, 1}}) {
        glimmer->CharacterLaunchAI(act);
        Play::Wait(1);
        EXPECT_EQ(glimmer->Owner().LocalScale().x, flip);
        WaitForRest(glimmer);
        EXPECT_TRUE(IsAt(glimmer, SpotOf(act)));
    }
}

TEST_F(CharacterLife, ATapBringsALineAndADoubleTapHoldsTheWalkForAMoment) {
    // The story has to end before the launch, because releasing the roles also stops a walk.
    EndStory();
    gardener_->PlaceAt({-35, 8, 0});
    gardener_->CharacterLaunchAI(GardenerAtCottage);
    Play::Tap(OnScreen(gardener_));
    Play::Wait(0.5);
    EXPECT_NE(LineOf(gardener_), "");
    EXPECT_EQ(StateOf(gardener_), "walk");

    // The second replaces the bubble of the first, whose end must not let the walk go on.
    for (int round = 0; round < 2; ++round) {
        Play::DoubleTap(OnScreen(gardener_));
        const Vec3 place = PlaceOf(gardener_);
        // Short enough to fall within the pause. The second round then begins while the first
        // answer may still be showing.
        Play::Wait(1.2);
        EXPECT_EQ(PlaceOf(gardener_), place);
        EXPECT_EQ(HeadingOf(gardener_), -30);
        EXPECT_THAT(StateOf(gardener_), testing::AnyOf("wave", "cheer", "think"));
    }
    // Reaching the act's spot shows that the pauses only held the walk and did not drop it.
    Play::WaitUntil("the walk's end", [&] { return IsAt(gardener_, SpotOf(GardenerAtCottage)); });
}

TEST_F(CharacterLife, NoDoubleTapPausesACharacterForGood) {
    // Each edit spoils what a double tap needs to answer: its lines or its animation. The answer
    // that would end the pause may then never play, so pauseAI has to be cleared without it.
    const std::function<void(RoleConfig&)> faults[] = {
        [](RoleConfig& role) { role.ClickTalk = {1}; },
        [](RoleConfig& role) { role.ClickTalk = {}; },
        [](RoleConfig& role) { role.doubleClickAct = {"juggle"}; },
    };
    for (const auto& fault : faults) {
        EditRow<RoleCfgManager>(Garden::Gardener, fault);
        gardener_->CharacterDoubleClick();
        Play::Frames(2);
        EXPECT_FALSE(gardener_->Owner().Find<BehaviourTree>()->Get("pauseAI"));
    }
}

}  // namespace
}  // namespace Game

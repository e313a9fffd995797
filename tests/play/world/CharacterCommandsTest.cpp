/*
 * Gives the gardener single commands (move, turn, act, speak, hide, create again) and checks where
 * the role ends and when the callback runs. The tests on CharacterCommands start in a story with
 * the role at Crossing, and they advance time through Play. Callbacks made by Counting add to
 * calls_, which runs on through a test unless it is reset, so a later expected count includes the
 * earlier commands. The last test uses the plain fixture instead, because it has to swap the saved
 * records before the garden is entered.
 */
#include <functional>

#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "play/world/CharactersFixture.h"
#include "support/driver/Census.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "world/FacilityUtils.h"

namespace Game {
namespace {

constexpr Vec3 Crossing{-29, 8, 0}, AboveHead = RoleComponent::AboveHead;

// The angle of 105 is what later heading checks expect. The position is a plain vector, so a test
// can pass one that is too short.
std::shared_ptr<CharacterData> RecordOf(int id, std::string prefab, std::vector<float> position) {
    return std::make_shared<CharacterData>(CharacterData{id, prefab, "", position, {0, 105, 0}, {1, 1, 1}});
}

class CharacterCommands : public CharactersFixture {
protected:
    CharacterCommands() {
        Garden::Enter(0);
        BeginStory();
        role_ = Garden::Role(Garden::Gardener);
        role_->PlaceAt(Crossing);
    }

    Role role_;
    int calls_ = 0;
};

TEST_F(CharacterCommands, AMoveAdvancesOnlyInAStoryAndEndsAtItsTarget) {
    const Vec3 target{-29, 12, 0};
    // Outside a story the move is accepted but stands still. It is not lost: BeginStory lets the
    // same command run on to its target.
    Characters().SetCurrentCharactersState(CharacterMode::None);
    role_->CharacterMove(target, 2, "walk", Counting(calls_));
    Play::Frames(10);
    EXPECT_EQ(PlaceOf(role_), Crossing);

    BeginStory();
    Play::Wait(1.9);
    EXPECT_EQ(calls_, 0);
    EXPECT_EQ(StateOf(role_), "walk");
    EXPECT_NEAR(HeadingOf(role_), 105, 0.01);
    Play::Wait(2);
    EXPECT_EQ(calls_, 1);
    EXPECT_EQ(PlaceOf(role_), target);
    EXPECT_EQ(StateOf(role_), "idle");

    // No frame passes between the two calls, so the cancel itself has to put the role at the given
    // place and bring its depth up to date.
    role_->CharacterMove({-20, 8, 0}, 2, "walk", {});
    role_->CharacterMoveCancel({-20, 8, 0});
    EXPECT_FLOAT_EQ(role_->Owner().Position().z, FacilityUtils::CalculateSimulateZ(-20, 8, 0));
}

TEST_F(CharacterCommands, WhateverIsCutShortCallsBackOnceInTheNextFrame) {
    using Command = std::function<void(Delegate<>)>;
    // The target is worked out when the command runs, so each move is one unit long wherever the
    // case before left the role.
    const Command move = [&](auto done) { role_->CharacterMove(PlaceOf(role_) + Vec3{1, 0, 0}, 1, "walk", done); };
    const Command turn = [&](auto done) { role_->CharacterRotate({0, 90, 0}, 1, "walk", done); };
    const Command act = [&](auto done) { role_->CharacterAct("wave", 0, done); };
    const Command talk = [&](auto done) { role_->Show3DHeadBubble("Hello", AboveHead, 1, done); };
    const Command cancel = [&](auto) { role_->CharacterMoveCancel(Crossing); };
    // Hiding is used in the last pair because nothing in the loop shows the role again.
    const Command hide = [&](auto) { Characters().DuringStoryHideRoleObj(Garden::Gardener); };
    const std::pair<Command, Command> cases[] = {{move, move}, {turn, turn}, {talk, talk},   {act, act},
                                                 {act, move},  {move, act},  {move, cancel}, {move, hide}};
    for (int index = 0; const auto& [first, second] : cases) {
        SCOPED_TRACE(index++);
        calls_ = 0;
        first(Counting(calls_));
        Play::Frames(5);
        // The second command gets an empty callback, so calls_ can count only the first one's.
        second({});
        // The interrupted callback must not run inside the command that interrupts it, but one
        // frame later. The wait of 4 then catches a second call from the first command's own end.
        EXPECT_EQ(calls_, 0);
        Play::Frames();
        EXPECT_EQ(calls_, 1);
        Play::Wait(4);
        EXPECT_EQ(calls_, 1);
        EXPECT_FALSE(role_->IsRunning() && role_->Owner().Find<Animator>()->IsMoving());
    }

    calls_ = 0;
    // The last case has left role_ hidden. Two characters with two bubbles each make four
    // callbacks after one frame, although the 3D bubbles were asked to last 5.
    for (const Role& mute : {role_, Garden::Role(Garden::Glimmer)}) {
        mute->Show3DHeadBubble("Hello", AboveHead, 5, Counting(calls_));
        mute->Show2DHeadBubble({}, Counting(calls_));
    }
    Play::Frames();
    EXPECT_EQ(calls_, 4);
}

TEST_F(CharacterCommands, ATurnEndsOnItsOwnAnglesHoweverItEnds) {
    role_->RoleDoSetAngle({0, 170, 0});
    // Angles are added to the present heading: 170 + 30 = 200, which reads as -160. A time of 0
    // still gives a visible turn, halfway at 185 after a quarter of a second.
    role_->CharacterRotate({0, 30, 0}, 0, "walk", Counting(calls_));
    Play::Wait(0.25);
    EXPECT_NEAR(HeadingOf(role_), 185, 0.1);
    Play::Wait(0.3);
    EXPECT_EQ(calls_, 1);
    EXPECT_EQ(HeadingOf(role_), -160);

    role_->CharacterRotate({0, -90, 0}, 1, "", Counting(calls_));
    Play::Wait(0.5);
    // Cancelling a running turn finishes it from where it began, -160 - 90 = -250, which reads as
    // 110, and calls back at once. With no turn running, the next cancel simply adds its angle:
    // 110 + 20 = 130.
    role_->CharacterRotateCancel({0, -90, 0});
    EXPECT_EQ(calls_, 2);
    EXPECT_EQ(HeadingOf(role_), 110);
    role_->CharacterRotateCancel({0, 20, 0});
    EXPECT_EQ(HeadingOf(role_), 130);

    role_->CharacterRotate({0, 90, 0}, 1, "", {});
    Play::Wait(0.9);
    // The turn before has 0.1 left when this one replaces it. After another 0.9 the new turn must
    // still be running, so its callback has not come.
    role_->CharacterRotate({0, 40, 0}, 1, "", Counting(calls_));
    Play::Wait(0.9);
    EXPECT_EQ(calls_, 2) << "it went on counting from the turn before";
}

TEST_F(CharacterCommands, ALoopingActLastsItsTimeAndAnyOtherOnePass) {
    role_->CharacterAct("walk", 5, Counting(calls_));
    Play::Wait(4.9);
    EXPECT_EQ(StateOf(role_), "walk");
    Play::Wait(0.2);
    EXPECT_EQ(StateOf(role_), "idle");
    EXPECT_EQ(calls_, 1);

    // "wave" does not loop, so the 60 is ignored and the callback comes after one pass, between 1
    // and 4 seconds.
    role_->CharacterAct("wave", 60, Counting(calls_));
    Play::Wait(1);
    EXPECT_EQ(calls_, 1);
    Play::Wait(3);
    EXPECT_EQ(calls_, 2);

    role_->CharacterAct("wave", 0, Counting(calls_));
    // Unlike an act cut short by another command, a cancelled act never calls back.
    role_->CharacterActCancel();
    Play::Wait(10);
    EXPECT_EQ(calls_, 2);
}

TEST_F(CharacterCommands, ABubbleShowsGivenNamesAndOutlivesTheOneThatIsLeaving) {
    PlayerBaseInfo::SetRoleName(Garden::Coo, "Pip");
    // In the raw string \n is a backslash and a letter, which the bubble must turn into a line
    // break. A name that was set replaces the key, and one that was not leaves it.
    role_->Show3DHeadBubble(R"({player=Gardener}\nand {pigeon=Coo})", AboveHead, 1, {});
    EXPECT_EQ(LineOf(role_), "Gardener\nand Pip");
    // The next bubble has to arrive while the old one is still visible and fading, so that the old
    // one's end could hide it.
    Play::WaitUntil("it to leave",
                    [&] { return LineOf(role_) != "" && BubbleOf(role_)->GetTransition("bubbleHide")->IsPlaying(); });

    role_->Show3DHeadBubble("Again", AboveHead, 1, Counting(calls_));
    Play::Wait(1);
    EXPECT_EQ(LineOf(role_), "Again");
    EXPECT_EQ(BubbleOf(role_)->Alpha(), 1);
    Play::Wait(0.5);
    EXPECT_EQ(LineOf(role_), "");
    EXPECT_EQ(calls_, 1);
}

TEST_F(CharacterCommands, TheSpeakersMarkStaysUntilSomebodyElseSpeaks) {
    role_->Show3DHeadBubble("Hello", AboveHead, 1, Counting(calls_));
    // The 2D bubble takes the 3D one's place at once, and the callback of the replaced line still
    // runs once.
    role_->Show2DHeadBubble({});
    EXPECT_EQ(LineOf(role_), "");
    for (const int speaker : {Garden::Gardener, Garden::Puff}) {
        Raise(GameEventType::Story_Change2DHeadBubbleAfterUpdateConversationInfo, speaker);
        Play::Wait(1);
        EXPECT_EQ(BubbleOf(role_, "bubbleIn2D")->IsVisible(), speaker == Garden::Gardener);
    }
    EXPECT_EQ(calls_, 1);
}

TEST_F(CharacterCommands, CreatingARoleAgainMovesItsObjectAndAHiddenOneIsMadeAnew) {
    const auto record = RecordOf(Garden::Gardener, "role_gardener", {-20, 8, 0});
    const Census before = Census::Take();
    Characters().CreateCharacter(record, /*bFromDisk=*/false);
    // No growth means that the existing object was moved and no second one made.
    EXPECT_EQ(Census::Take().GrowthSince(before), "");
    EXPECT_EQ(PlaceOf(role_), (Vec3{-20, 8, 0}));
    EXPECT_EQ(HeadingOf(role_), 105);
    EXPECT_EQ(PlayerRoleAndNPCInfo::GetCharacterData(Garden::Gardener), record);

    // The second call finds nothing left to hide and answers false.
    EXPECT_TRUE(Characters().DuringStoryHideRoleObj(Garden::Gardener));
    EXPECT_FALSE(Characters().DuringStoryHideRoleObj(Garden::Gardener));
    Characters().CreateCharacter(record, /*bFromDisk=*/false);
    // The lookup now gives the new object, while role_ still refers to the hidden one.
    EXPECT_TRUE(Garden::Role(Garden::Gardener)->Owner().IsActive());
    EXPECT_FALSE(role_->Owner().IsActive());
}

using CharacterRecords = CharactersFixture;

TEST_F(CharacterRecords, OneThatCannotBeBuiltIsALineAndStaysInTheSave) {
    Play::StartGame();
    Travel::WaitForScene("Login");
    // The first has a prefab that cannot be loaded and the second lacks a third coordinate. The
    // sound one comes last, to show that a failure does not stop those after it.
    PlayerRoleAndNPCInfo::SetAllCharactersDatas({RecordOf(Garden::Coo, "role_gone", {0, 0, 0}),
                                                 RecordOf(Garden::Hazel, "role_hazel", {0, 0}),
                                                 RecordOf(Garden::Puff, "role_puff", {-29, 8, 0})});
    Travel::ThroughLogin();
    EXPECT_EQ(TakeMessages("role_gone"), 1);
    EXPECT_EQ(TakeMessages("5010005"), 1);
    EXPECT_TRUE(Garden::Role(Garden::Puff));
    EXPECT_EQ(PlayerRoleAndNPCInfo::GetAllCharacterDatas().size(), 3u);
}

}  // namespace
}  // namespace Game

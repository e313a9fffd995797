/*
 * Plays short conversations through the story panel and checks what the player would see and hear,
 * and what stays loaded afterwards. A test builds its lines as Conversation values, starts them
 * with Talk::Begin, lets game time pass with Play::Wait and then looks up nodes by name. The
 * fixture enters the garden and listens to the story events, so a test can tell one end from two
 * or none. Many waits are part of the check: they sit just before or after the moment at which a
 * line has to move on.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>

#include "core/audio/AudioManager.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/app/Screen.h"
#include "engine/ui/SkeletonLoader.h"
#include "engine/ui/Timers.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Talk.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerStoryInfo.h"

namespace Game {
namespace {

using namespace Garden;
using Event = GameEventType;
using Talk::Portrait;
using Talk::WithItem;
using testing::ElementsAre;
using enum StoryLittleItemShowType;

// WaitForLine recognises a line by its text alone, so lines that follow each other in one story
// need different texts.
const Conversation First{.dialogText = "First"}, Second{.dialogText = "Second"}, Third{.dialogText = "Third"};

// Changes its own copy of the line, so the shared constants stay as they are. With no pan given,
// dialogAnimaBg is set to an empty string, even if the line had one.
Conversation Over(const std::string& background, Conversation line, const std::string& pan = {}) {
    line.dialogBg = background;
    line.dialogAnimaBg = pan;
    return line;
}

// Also works on a copy, so it can wrap a line that WithItem has made or be wrapped by Over.
Conversation WithEffect(Conversation line, StoryEffectType effect) {
    line.conversationEffect.effectType = effect;
    return line;
}

// The counters and the list are filled by listeners while a test lets time pass. GoogleTest builds
// a new fixture for each test, so they start empty there; a test that plays several stories in a
// loop resets what it compares.
class StoryPanel : public EngineTest {
protected:
    void SetUp() override {
        // The garden is entered before the listeners are added, so nothing raised while entering
        // is counted.
        Enter(YardRestored);
        EventCenter& events = EventCenter::Instance();
        events.AddEventListener(Event::Story_CurrentConversationFinished,
                                Bind(scope_, [this] { ++conversationEnds_; }));
        events.AddEventListener(Event::Story_StoryFinished, Bind(scope_, [this](int) { ++storyEnds_; }));
        events.AddEventListener(Event::Story_StoryLittleItemAnimaPlay,
                                Bind(scope_, [this](const std::string& name) { items_.push_back(name); }));
    }

    /// Empty while there is no box.
    static std::string Line() {
        // Looks the node up again on each call, because the box comes and goes with the
        // conversation. That lets WaitForLine poll before there is a box.
        const auto text = Play::Find("m_dialogText").As<UI::Text>();
        return text ? text->GetText() : "";
    }
    // Text counts as complete in two cases: when the layout shows TextLayout::All, or when the
    // visible count has reached the character count. Unlike Line(), this needs the box to be
    // there, as the node is used without a check.
    static bool IsTyping() {
        const TextLayout& layout = Play::Find("m_dialogText").As<UI::Text>()->Layout();
        return layout.VisibleCount() != TextLayout::All && layout.VisibleCount() < layout.CharacterCount();
    }
    /// When it has been typed and everything is in place.
    static void WaitForLine(const std::string& text) {
        // Line() returns the whole text even while it is still being typed, so a match tells no
        // more than that the line has begun. The wait after it gives the typing and the portraits
        // time to settle.
        Play::WaitUntil(text, [&] { return Line() == text; }, 10);
        Play::Wait(0.7);
    }
    static void Tap() { Play::Press("m_bgBtn"); }
    static void TapThrough() {
        // Stops when the story's view is gone, or after 200 taps 0.2 seconds apart, which is 40
        // seconds. A story that hangs therefore leaves the loop too, so callers that care have to
        // check storyEnds_ themselves.
        for (int taps = 0; Play::Find("StoryMediator") && taps < 200; ++taps, Play::Wait(0.2)) Play::Tap({960, 500});
    }
    // Empty when nobody stands at that position, which tests use to see that a portrait has left.
    static Ref<UI::SkeletonLoader> PortraitAt(int position) {
        return Play::Find(fmt::format("roleSkeleton{}/loader3D", position)).As<UI::SkeletonLoader>();
    }
    // Takes the path below Assets/Res/. A resource without a count is treated as one with zero
    // users.
    static bool IsHeld(const std::string& path) {
        return ResourceManager::Instance().UsedCountOf("Assets/Res/" + path).value_or(0) > 0;
    }

    int conversationEnds_ = 0, storyEnds_ = 0;
    std::vector<std::string> items_;
};

// The player's name holds something that looks like a size tag. It has to appear letter by letter
// in the line and on the label, not act as markup.
TEST_F(StoryPanel, ATapCompletesTheTextTheNextMovesOnAndTheEndGivesTheGardenBack) {
    PlayerBaseInfo::SetRoleName(Gardener, "[size=99]Lily");
    // The first text is a key: the panel shows the sentence found for it, with the player's name
    // put in. "Second" has no such entry and appears as it is.
    Talk::Begin({{.dialogText = "6104001", .roleList = {Portrait(Hazel, "hazel", 3, "talk")}},
                 {.dialogText = "Second", .roleList = {Portrait(Gardener, "gardener", 1, "talk")}}});
    Play::Wait(1);
    EXPECT_FALSE(Play::Find("MainViewMediator"));
    EXPECT_THAT(Line(), testing::HasSubstr("You must be [size=99]Lily!"));
    EXPECT_THAT(Play::Texts("roleNameLabel3"), ElementsAre(testing::HasSubstr("Granny Hazel")));
    EXPECT_TRUE(IsTyping());
    Tap();
    EXPECT_FALSE(IsTyping());
    // Five seconds without a tap must not move the conversation on while autoplay is off.
    Play::Wait(5);
    EXPECT_NE(Line(), "Second");

    Tap();
    WaitForLine("Second");
    EXPECT_FALSE(PortraitAt(3));
    // The tag "[size=99]" has 9 characters and "Lily" has 4, so 13 are laid out if none was
    // swallowed as markup.
    EXPECT_EQ(Play::Find("roleNameLabel1/title").As<UI::Text>()->Layout().CharacterCount(), 13);
    // Three taps with no time between them land on the last line. They may still end the
    // conversation and the story no more than once.
    for (int taps = 0; taps < 3; ++taps) Tap();
    Play::Wait(2);
    EXPECT_EQ(conversationEnds_, 1);
    EXPECT_EQ(storyEnds_, 1);
    EXPECT_TRUE(Play::Find("MainViewMediator"));
}

// Seats five portraits in a narrow and a wide window and moves the speaker from position 1 to
// position 4. The second line also turns each portrait round, so a mirroring left over from the
// first line would show.
TEST_F(StoryPanel, TheSpeakerIsBrightAndEveryPortraitStandsInItsFifth) {
    for (const Vec2 screen : {Vec2{1440, 1080}, Vec2{2520, 1080}}) {
        Screen::SetSize(screen);
        Conversation first = First, second = Second;
        for (int position = 0; position < 5; ++position) {
            first.roleList.push_back(Portrait(Puff, "puff", position, position == 1 ? "talk" : "idle"));
            second.roleList.push_back(Portrait(Puff, "puff", position, position == 4 ? "talk" : "idle"));
            second.roleList.back().needFlip ^= true;
        }
        Talk::Begin({first, second});
        for (const Conversation& line : {first, second}) {
            WaitForLine(line.dialogText);
            for (const RoleData2D& role : line.roleList) {
                SCOPED_TRACE(fmt::format("{} at {}, {} wide", line.dialogText, role.rolePosition, screen.x));
                const auto portrait = PortraitAt(role.rolePosition);
                // The centre of position p lies at (p + 0.5) / 5 of the width: position 2 in a
                // 1440 wide window is at 720, and 720 / 1440 * 5 = 2.5. The tolerance of 0.01 is
                // about 3 units there.
                EXPECT_NEAR(portrait->LocalToGlobal({}).x / screen.x * 5, role.rolePosition + 0.5, 0.01);
                EXPECT_EQ(portrait->IsMirrored(), role.needFlip);
                // Compared as two truth values, so a bright listener fails just as a dimmed
                // speaker does. The name label follows the same flag.
                EXPECT_EQ(portrait->Player()->GetColor() == Color(), role.roleHighLight);
                EXPECT_EQ(bool(Play::Find(fmt::format("roleNameLabel{}", role.rolePosition))), role.roleHighLight);
            }
            Tap();
        }
        Play::Wait(1);
    }
}

// Two portraits at the far ends keep their full size. A third one next to the first makes them
// shrink, and the neighbours have to share one scale.
TEST_F(StoryPanel, PortraitsMakeRoomForANeighbourAndStayOnTheBoxWhenTheWindowChanges) {
    Conversation pair = First, three = Second;
    pair.roleList = three.roleList = {Portrait(Gardener, "gardener", 0), Portrait(Rowan, "rowan", 4)};
    three.roleList.push_back(Portrait(Puff, "puff", 1, "talk"));
    Talk::Begin({pair, three});
    WaitForLine("First");
    // The same node is read again after the tap, so the portrait is expected to be rescaled in
    // place and not replaced.
    const auto gardener = Play::Find("roleSkeleton0");
    EXPECT_EQ(gardener->Scale().x, 1);
    Tap();
    WaitForLine("Second");
    EXPECT_LT(gardener->Scale().x, 0.8f);
    EXPECT_EQ(Play::Find("roleSkeleton1")->Scale(), gardener->Scale());

    // Measured from the top of the box and not from the screen, since both move when the window
    // changes and just their distance has to stay.
    const auto belowBoxTop = [&] { return gardener->Y() - Play::Find("m_bottomView")->Y(); };
    const float before = belowBoxTop();
    Screen::SetSize({1440, 1080});
    Play::Frames(2);
    EXPECT_NEAR(belowBoxTop(), before, 0.1);
}

TEST_F(StoryPanel, AutoPlayWaitsThreeSecondsAndIsRememberedForTheNextStory) {
    Talk::Begin({First, Second, Third});
    WaitForLine("First");
    Play::Press("m_autoPlayBtn");
    // Switching autoplay on at a line that is already typed moves on at once. The next line then
    // stands for a bit more than three seconds: still there at 3.0, gone at 3.4.
    EXPECT_EQ(Line(), "Second");
    Play::Wait(3);
    EXPECT_EQ(Line(), "Second");
    Play::Wait(0.4);
    EXPECT_EQ(Line(), "Third");
    Play::Press("m_skipBtn");

    // A line without a text must not hold it up.
    Talk::Begin({Over("bg_room", {}), First});
    Play::Wait(9);
    // Two ends: the skip above closed the first story, and this one ran through without a press,
    // because autoplay was still on from before.
    EXPECT_EQ(storyEnds_, 2);

    const auto fixed = Talk::StoryOf({{First}});
    // The remembered autoplay must not apply to a story that forbids it, so after nine seconds the
    // first line still stands.
    fixed->canSkip = fixed->canAutoPlay = false;
    Talk::Begin(fixed);
    Play::Wait(9);
    EXPECT_EQ(Line(), "First");
    EXPECT_FALSE(Play::Find("m_autoPlayBtn") || Play::Find("m_skipBtn"));
}

// In each case several things could move the first line on: the autoplay wait, an effect, an item,
// a pan or the player. The first to do so has to cancel the rest, or the leftover one would cut
// the next line short.
TEST_F(StoryPanel, WhateverMovesOnFirstCancelsTheOthers) {
    // 70 characters take long to type, which delays the autoplay wait until after the awakening
    // has ended. With the short First the order is the other way round.
    const Conversation slow{.dialogText = std::string(70, '.')};
    const struct {
        const char* name;
        Conversation line;
        std::function<void()> touch;
    } cases[] = {
        {"an awakening before the wait", WithEffect(slow, StoryEffectType::Awake)},
        {"the wait before an awakening", WithEffect(First, StoryEffectType::Awake)},
        {"a skeleton", WithItem(First, Skeleton, "item_yurbel")},
        {"a template", WithItem({.dialogText = std::string(90, '.')}, Prefeb, "item_cup")},
        {"the wait before a pan's end", Over("bg_lanterns", First, "pan_lanterns")},
        {"a tap", First, Tap},
        {"the button, off and on", First,
         [] {
             // Autoplay is on already, so the first press turns it off and the second on again.
             // The wait that was running before must not survive beside the new one.
             for (int presses = 0; presses < 2; ++presses) Play::Press("m_autoPlayBtn");
         }},
    };
    PlayerStoryInfo::SetUserAutoPlayBtnStatus(1);
    for (const auto& [name, line, touch] : cases) {
        SCOPED_TRACE(name);
        conversationEnds_ = 0;
        const Conversation next = Over(line.dialogBg, {.dialogText = std::string(60, '!')});
        Talk::Begin({line, next});
        Play::Wait(2);
        // Cases without a touch leave the line to move on by itself.
        if (touch) touch();
        WaitForLine(next.dialogText);
        // With the 0.7 seconds in WaitForLine, the next line has stood for 4.6 seconds here. A
        // timer left from the first line would have fired by now. Six seconds later its own wait
        // must have ended the conversation, exactly once.
        Play::Wait(3.9);
        EXPECT_EQ(Line(), next.dialogText);
        Play::Wait(6);
        EXPECT_EQ(conversationEnds_, 1);
    }
}

TEST_F(StoryPanel, TaskTipsGoWithTheirLine) {
    // Cleared first, so that the dot found below can be credited to the line with the tips.
    RedDotManager::Instance().SetRedDotData(RedDotType::Task_MainTask, false);
    Talk::Begin({{.dialogText = "First", .taskTips = {{{3020101}, {3020102}}}}, Second, Third});
    WaitForLine("First");
    EXPECT_THAT(Play::Texts("m_taskTipsList"),
                testing::IsSupersetOf({"Mend the cottage", "Put your name on the door"}));
    EXPECT_TRUE(RedDotManager::Instance().Check({RedDotType::Task_MainTask}));
    EXPECT_EQ(Play::Find("m_taskTipContainer")->Alpha(), 1);
    Tap();
    WaitForLine("Second");
    // The container stays in the panel and is faded out, so its alpha is checked and not its
    // absence.
    EXPECT_EQ(Play::Find("m_taskTipContainer")->Alpha(), 0);
    TapThrough();
    EXPECT_EQ(storyEnds_, 1);
}

// While a pan runs, the two pictures slide left side by side, the second 1919 units to the right
// of the first. The next line has to put the first back to x = 0 and release the panned picture,
// whether it names a background of its own or none.
TEST_F(StoryPanel, ALineEndsAPanAndGivesTheBackgroundBeforeItBack) {
    for (const std::string next : {"bg_room", ""}) {
        SCOPED_TRACE(next);
        Talk::Begin({Over("bg_lanterns", First, "pan_lanterns"), Over(next, Second)});
        WaitForLine("First");
        EXPECT_LT(Play::Find("m_bgBtn/icon")->X(), 0);
        EXPECT_NEAR(Play::Find("iconAnima")->X(), Play::Find("m_bgBtn/icon")->X() + 1919, 0.1);
        EXPECT_TRUE(IsHeld("Sprites/Story/bg_lanterns.png"));
        Tap();
        WaitForLine("Second");
        EXPECT_EQ(Play::Find("m_bgBtn/icon")->X(), 0);
        EXPECT_FALSE(IsHeld("Sprites/Story/bg_lanterns.png"));
        EXPECT_EQ(bool(Play::Find("black")), !next.empty());
        TapThrough();
    }
}

// An aside names no background. In the first conversation it keeps the dark picture of the line
// before it; in the third, after a conversation without one, the same aside must not bring that
// picture back. The star prefab is held for as long as the dark background is.
TEST_F(StoryPanel, AnAsideKeepsThePictureButNotThatOfAnEarlierConversation) {
    const Conversation aside{.dialogText = "Aside", .isAside = true};
    Talk::Begin(Talk::StoryOf({{Over("bg_black", First), aside}, {Second}, {aside}}));
    for (const auto& [text, isDark] :
         {std::pair{"First", true}, {"Aside", true}, {"Second", false}, {"Aside", false}}) {
        WaitForLine(text);
        EXPECT_EQ(IsHeld("Sprites/Story/bg_black.png"), isDark) << text;
        EXPECT_EQ(IsHeld("Prefabs/Story/JQ_Star_Prefab.prefab"), isDark) << text;
        Tap();
    }
}

// After seven seconds the item is still playing, and neither the tap nor the skip may cut it. The
// line then moves on without a press, and from there the skip works again.
TEST_F(StoryPanel, AnAnimatedItemRefusesTapsAndTheSkipUntilItMovesOn) {
    Talk::Begin({WithItem(First, Skeleton, "item_yurbel;item_yurbel"), Second});
    Play::Wait(7);
    Tap();
    Play::Press("m_skipBtn");
    Play::Wait(1);
    EXPECT_EQ(Line(), "First");
    WaitForLine("Second");
    Play::Press("m_skipBtn");
    EXPECT_EQ(storyEnds_, 1);
}

// The skip silences the voice, removes the fog and drops the lines without an animated item. It
// stops at the two lines that have one, and taps or further skips there change nothing until the
// item is through.
TEST_F(StoryPanel, ASkipStillShowsEachAnimatedItemOnce) {
    const std::string voice = "voice_fairy_sad";
    Talk::Begin(Talk::StoryOf({{WithEffect({.dialogText = "Fog", .dialogAudio = voice}, StoryEffectType::StoryFogHold),
                                WithItem(First, Skeleton, "item_yurbel"), Third},
                               {Over("bg_room", WithItem(Second, Prefeb, "item_cup"))}}));
    WaitForLine("Fog");
    const SoundPlayer& speaker = AudioManager::Instance().GetPlayer("Story/StoryConversation/" + voice);
    EXPECT_TRUE(speaker.isPlaying());
    Play::Press("m_skipBtn");
    EXPECT_FALSE(speaker.isPlaying());
    EXPECT_FALSE(Play::Find("StoryEffectView"));
    for (const char* text : {"First", "Second"}) {
        WaitForLine(text);
        Tap();
        Play::Press("m_skipBtn");
        EXPECT_EQ(Line(), text);
    }
    Play::Wait(5);
    EXPECT_THAT(items_, ElementsAre("item_yurbel", "item_cup"));
    EXPECT_EQ(storyEnds_, 1);
}

// A missing skeleton, a missing prefab, a prefab that cannot play as an item and a skeleton
// without the named animation all have to count as finished at once. Otherwise the story would
// wait for an end that never comes.
TEST_F(StoryPanel, AnItemThatCannotPlayHasEnded) {
    Conversation noAnimation = WithItem(Second, Skeleton, "item_yurbel");
    noAnimation.littleItemAnimName = "missing";
    for (const Conversation& line : {WithItem(Second, Skeleton, "missing"), WithItem(Second, Prefeb, "missing"),
                                     WithItem(Second, Prefeb, "JQ_Star_Prefab"), noAnimation}) {
        for (const bool skips : {false, true}) {
            SCOPED_TRACE(fmt::format("{}, skipped: {}", line.littleItemImage, skips));
            storyEnds_ = 0;
            Talk::Begin({First, line});
            WaitForLine("First");
            // One press has to be enough on either route: a tap reaches the item's line, which
            // then ends by itself, and the skip passes over it.
            Play::Press(skips ? "m_skipBtn" : "m_bgBtn");
            Play::Wait(1);
            EXPECT_EQ(storyEnds_, 1);
        }
    }
    TakeMessages("");
}

TEST_F(StoryPanel, BetweenConversationsTheTipShowsAndTheMaskIsHeldIfAsked) {
    const auto held = Talk::ConversationOf({First}), late = Talk::ConversationOf({Over("bg_room", Second)});
    held->holdSceneMask = late->preSceneMask = true;
    // Leaves a gap of two seconds between the conversations, so that the tip can be seen one
    // second after the tap.
    late->startTime = 2;
    const auto story = Talk::StoryOf({});
    story->storyConfigs = {held, late};
    Talk::Begin(story);
    WaitForLine("First");
    EXPECT_THAT(Play::Texts("TopView"), ElementsAre("Skip"));
    Tap();
    Play::Wait(1);
    EXPECT_THAT(Play::Texts("StoryMediator"), ElementsAre("Skip", "The story goes on..."));
    Play::WaitFor("ConversationView");
    // The mask is still up when the next conversation's view appears, and has to be gone once its
    // line is in place.
    EXPECT_TRUE(Play::Find("SceneMask"));
    WaitForLine("Second");
    EXPECT_FALSE(Play::Find("SceneMask"));
}

// The four lines between them use portraits, a pan, tips, fog, an awakening and the three kinds of
// item. Autoplay carries the story through them, so each later cut falls at a later point of it.
TEST_F(StoryPanel, KeepsNothingWhereverItIsCutOff) {
    Conversation crowd = Over("bg_lanterns", WithItem(First, Image, "item_letter"), "pan_lanterns");
    crowd.roleList = {Portrait(Hazel, "hazel", 0, "talk"), {.roleImg = "portrait_grandma", .rolePosition = 4}};
    crowd.taskTips = {{{3020101}}};
    const std::vector lines{crowd, Over("bg_black", WithEffect(Second, StoryEffectType::StoryFogHold)),
                            WithEffect(WithItem(Third, Prefeb, "item_cup"), StoryEffectType::StoryFogDisappear),
                            WithEffect(WithItem(Third, Skeleton, "item_yurbel"), StoryEffectType::Awake)};
    PlayerStoryInfo::SetUserAutoPlayBtnStatus(1);
    const int timersBefore = UI::Timers::Count();
    // Cuts at 0.2, 1.5, 2.8 and so on up to 19.7 seconds, which makes 16 stories. After each one
    // the listed resources must be unused and the number of timers back to what it was before the
    // first.
    for (double seconds = 0.2; seconds < 20; seconds += 1.3) {
        Talk::Begin(lines);
        Play::Wait(seconds);
        StoryManager::Instance().Stop(/*interrupt=*/true);
        Play::Wait(0.1);
        for (const char* path :
             {"UI/Res_StorySkeleton/portrait_hazel.skel", "UI/Res_StorySkeleton/item_yurbel.skel",
              "Sprites/Story/bg_lanterns.png", "Sprites/Story/bg_black.png", "Prefabs/Story/item_cup.prefab",
              "Prefabs/Story/JQ_fog_baowuPrefab.prefab", "Prefabs/Story/JQ_fog_xiaosanPrefab.prefab"}) {
            EXPECT_FALSE(IsHeld(path)) << path << " after " << seconds;
        }
        EXPECT_EQ(UI::Timers::Count(), timersBefore);
    }
}

}  // namespace
}  // namespace Game

/*
 * Plays a level to its win with presses and waits, then follows the gold, Yurbel, diamonds and
 * clothes from the result screen through the doors to home. Pass brings a test to that screen, and
 * WaitForGold has to come before Collect, since an earlier Collect pays nothing. Gained is
 * compared with totals that run on through a test, so the loops keep their own count of what is
 * due. Closing the game or ending an ad at different moments must still lead to those totals.
 */
#include "PopupsFixture.h"
#include "config/MatchTables.h"
#include "config/SystemTables.h"
#include "engine/ui/List.h"
#include "support/EditRow.h"
#include "userdata/PlayerClothesInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int PassGold = 50;

class LevelResult : public PopupsFixture {
protected:
    static void Pass() {
        Start();
        MakeTheWinningMove();
        Play::WaitFor("MatchResultMediator");
    }
    static void FinishAnAd() { Raise(Event::Ad_OnADPlayComplete, ADType::ResultDouble, static_cast<int>(Gold)); }
    // The factor belongs to the current pass, so read this before the level is left. The cast cuts
    // off fractions: 50 at 1.5 gives 75, and 50 at 1.25 gives 62.
    static int Multiplied() { return static_cast<int>(PassGold * Level().Rewards().ResultCoinDoubleTimes()); }
};

TEST_F(LevelResult, AFirstTryBringsTheYurbelTheCoinsOneByOneAndAtHomeTheDiamonds) {
    Pass();
    EXPECT_EQ(Gained(Yurbel), 0);
    Play::WaitFor("m_advertisementBtn");
    Collect();  // too early
    WaitForGold();
    EXPECT_EQ(Gained(Yurbel), 1);
    EXPECT_TRUE(Shows("+50"));

    Play::Wait(5);
    const Lines drawn{fmt::format("x{}", Level().Rewards().ResultCoinDoubleTimes())};
    EXPECT_EQ(Play::Texts("m_multipleList"), drawn);
    EXPECT_EQ(Gained(Gold), 0);

    NoteAll(Event::MainView_AddUserResource, "add");
    Collect();
    // The second press must add nothing, as the twelve notes below are all that may be heard.
    Collect();
    Play::WaitUntil("the last coin", [] { return !Level().IsPassCurrentInstance(); });
    // Fifty gold in twelve coins is 4 each with 2 left over, which the last two coins carry: 10 *
    // 4 + 2 * 5 = 50.
    Lines coins(10, "add 1010002 4");  // each its share
    coins.resize(12, "add 1010002 5");
    EXPECT_EQ(Heard(), coins);

    Travel::WaitForDoors();
    EXPECT_TRUE(IsHome());
    EXPECT_TRUE(Play::Find("RewardWindow"));
    EXPECT_EQ(Gained(Diamond), 30);
    EXPECT_EQ(Gained(Power), 0);
    // The twelve additions are recorded as a single event with the whole sum.
    EXPECT_THAT(Play::RecordedEvents("player_reward_gold"), ElementsAre(HasSubstr("=50")));
}

TEST_F(LevelResult, TheClothesOfAHardLevelReachTheWardrobeOnceAlsoAfterAKill) {
    const struct {
        int level, clothes;
        bool isKilled;
    } cases[] = {{HardLevel, 10006, false}, {17, 10007, true}};
    for (const auto& [level, clothes, isKilled] : cases) {
        SCOPED_TRACE(level);
        Start(level);
        MakeTheWinningMove();
        WaitForGold();
        // The killed case never reaches Collect, so its clothes have to come from what was saved
        // at the pass.
        if (isKilled) {
            Play::Restart(Play::Ending::Kill);
            Travel::ThroughLogin();
        } else {
            Collect();
            Travel::WaitForDoors();
        }
        Play::WaitFor("ClothesGetWindow");

        // Another start shows that the clothes were kept and that their window does not come back.
        Play::Restart(Play::Ending::Kill);
        Travel::ThroughLogin();
        EXPECT_EQ(std::ranges::count(PlayerClothesInfo::Wardrobe().ClothesList, clothes), 1);
        EXPECT_FALSE(Play::Find("ClothesGetWindow"));
    }
    EXPECT_EQ(Gained(Diamond), 0);
}

TEST_F(LevelResult, TheAdStopsTheReelCanBeTriedAgainAndMultipliesOnce) {
    Pass();
    WaitForGold();
    const int multiplied = Multiplied();
    Play::Press("m_advertisementBtn");
    EXPECT_EQ(Play::Texts("m_multipleList"), Lines{fmt::format("x{}", Level().Rewards().ResultCoinDoubleTimes())});
    Play::CloseAd();
    Play::Wait(0.5);
    Play::Press("m_advertisementBtn");
    Play::WatchAd();
    // This completion comes on top of the watched ad and must not multiply again: at a factor of 2
    // the gold stays at 100 and does not become 200.
    FinishAnAd();
    EXPECT_TRUE(Shows(fmt::format("+{}", multiplied)));
    EXPECT_FALSE(Play::Find("m_advertisementBtn"));
    Collect();
    Travel::WaitForDoors();
    EXPECT_EQ(Gained(Gold), multiplied);
}

TEST_F(LevelResult, AnAdThatEndsLateIsStillPaid) {
    // While the coins fly, behind the doors, and at home.
    int earned = 0;
    for (const double seconds : {1.0, 2.2, 7.0}) {
        Pass();
        WaitForGold();
        // Added up before Collect, while the factor of this pass can still be read.
        earned += Multiplied();
        Collect();
        Play::Wait(seconds);
        FinishAnAd();
        Play::Wait(8);
        EXPECT_EQ(Gained(Gold), earned) << seconds;
        TapBeside();
        Play::Wait(1);
    }
}

TEST_F(LevelResult, NoTuningKeepsThePlayerThereOrChangesTheGold) {
    // The coin counts are none, one and more than there is gold to share (60 coins for 50 gold).
    // The first stop is a text that is not a number.
    const struct {
        int coins;
        const char* mascotStop;
    } cases[] = {{0, "none"}, {1, "3"}, {PassGold + 10, "0.5"}};
    for (int passes = 1; const auto& tuning : cases) {
        EditRow<StuffCfgManager>(1040008, [&](StuffConfig& row) {
            row.config5 = tuning.coins;
            row.config11 = tuning.mascotStop;
        });
        Pass();
        WaitForGold();
        Collect();
        Travel::WaitForDoors();
        EXPECT_EQ(Gained(Gold), passes * PassGold);
        // The count rises here, after the gold line has used it, so both lines judge the same
        // round.
        EXPECT_EQ(Gained(Yurbel), passes++);
        Play::Wait(2);
        TapBeside();
        Play::Wait(1);
    }
}

TEST_F(LevelResult, AFactorThatIsNotOnTheReelStillStopsIt) {
    // The pass decides which row is drawn from, so all rows are changed. The whole weight lies on
    // 0, which makes the draw certain.
    for (const auto& [id, unused] : GoldDoubleCfgManager::Instance().TableDataDict()) {
        EditRow<GoldDoubleCfgManager>(id, [](GoldDoubleConfig& row) {
            row.doubleTimes = {0, 2, 3};
            row.doubleRate = {1, 0, 0};
        });
    }
    Pass();
    WaitForGold();
    Play::Wait(8);
    const auto reel = Play::Find("m_multipleList").As<UI::List>();
    const float restsAt = reel->ScrollPosition();
    Play::Frames(3);
    EXPECT_EQ(reel->ScrollPosition(), restsAt);
}

TEST_F(LevelResult, ClosingTheGameAtAnyStagePaysEverythingOnce) {
    const auto cheer = [] { Play::WaitUntil("the pass", [] { return Level().IsPassCurrentInstance(); }); };
    const std::function<void()> stages[] = {
        cheer,
        [] { Play::WaitFor("MatchResultMediator"); },
        [] { Play::WaitFor("m_yurbelReward"); },
        WaitForGold,
        [] { Collect(), Play::Wait(1.2); },  // half of the coins have arrived
        [] { Play::Wait(1.2); },             // the doors are closing
        [] { Play::WaitUntil("the garden", IsHome); },
        Travel::WaitForDoors,
    };
    int passes = 0;
    for (const auto ending : {Play::Ending::Quit, Play::Ending::Kill}) {
        for (std::size_t last = 0; last < std::size(stages); ++last) {
            SCOPED_TRACE(fmt::format("ending {} at stage {}", static_cast<int>(ending), last));
            // Forgetting the entered levels and the wins makes each round a first try without a
            // streak. Otherwise the diamonds would not stay at 30 a pass.
            PlayerMatchInfo::SetEnteredInstanceList({});
            PlayerMatchInfo::SetWinTimes(0);
            Start();
            MakeTheWinningMove();
            // The stages build on each other: with last = 3, stages 0 to 3 run in order and the
            // game closes once the gold is there.
            for (std::size_t stage = 0; stage <= last; ++stage) stages[stage]();
            Play::Restart(ending);
            Travel::ThroughLogin();
            ++passes;
            // The totals carry over between rounds, so the first wrong one ends the test. The
            // third round, for example, expects 150 gold and 90 diamonds.
            ASSERT_EQ(PlayerMatchInfo::CurrentLevelId(), PlainLevel + 1);
            ASSERT_EQ(Gained(Gold), passes * PassGold);
            ASSERT_EQ(Gained(Yurbel), passes);
            ASSERT_EQ(Gained(Diamond), passes * 30);
            ASSERT_EQ(Gained(Power), 0);
            Play::Wait(2);
            if (Play::Find("RewardWindow")) TapBeside();
            Play::Wait(1);
        }
    }
}

}  // namespace
}  // namespace Game

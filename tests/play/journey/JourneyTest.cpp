/*
 * Plays long automatic journeys and checks the checker itself. LongJourney runs a whole game from
 * a seed, listens for the sounds and compares the yurbels with the last level. The two plain tests
 * make their own sandboxes: one compares the touches of two equal runs, the other plays on from a
 * save, disturbs it on purpose and expects the journey to throw a report.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "support/EngineTest.h"
#include "support/journey/Journey.h"
#include "support/journey/SoundDiary.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StillToCome.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

class LongJourney : public EngineTest {
protected:
    /// A journey checks its balances and its end by itself. Wherever the player waits for a sound, one has to come.
    static Journey::Figures PlayThrough(int seed, Journey::Plan plan = {}) {
        plan.habits.TakeSeed(seed);
        // Set after the seed is taken, so it holds whatever the seed has chosen.
        plan.habits.misjudges = true;
        Journey journey(plan);
        // Declared after the journey, so it is destroyed before the journey whose player it was
        // given.
        const SoundDiary diary(journey.GetPlayer());
        journey.PlayToEnd();
        for (const auto& [name, moment] : diary.Moments()) {
            EXPECT_GT(moment.times, 0) << name;
            EXPECT_THAT(moment.silent, testing::IsEmpty()) << "No sound answered: " << name;
        }
        // One more than the last level's number: with a last level of 40, 41 must have come.
        EXPECT_EQ(journey.SoFar().yurbels.came, 1 + StillToCome::LastLevel());
        EXPECT_EQ(StillToCome::Yurbels(), 0);
        return journey.SoFar();
    }
};

TEST_F(LongJourney, LeadsFromANewSaveToTheLastTask) {
    PlayThrough(1);
}

TEST_F(LongJourney, LosesNothingAndGainsNothingByQuitting) {
    EXPECT_GT(PlayThrough(2, {.interruptions = Interruptions::When::Seeded}).restarts, 15);
}

TEST(Journey, TheSameSeedMakesTheSameTouchesThroughItsRestarts) {
    const auto play = [] {
        // A sandbox for each call, so the second run finds nothing of the first. Points and times
        // are compared exactly, without a tolerance.
        const Sandbox sandbox;
        Journey journey({.habits = {.seed = 5}, .interruptions = Interruptions::When::Seeded});
        journey.PlayUntil([] { return PlayerMatchInfo::CurrentLevelId() > 2; });
        std::vector<std::tuple<float, float, double>> touches;
        for (const auto& touch : sandbox.touches) touches.emplace_back(touch.point.x, touch.point.y, touch.time);
        return touches;
    };
    EXPECT_EQ(play(), play());
}

TEST(Journey, ItsSavesCanBePlayedOnAndEachKindOfFaultFailsItWithAReport) {
    namespace fs = std::filesystem;
    // The process id keeps test runs that go on at the same time out of each other's folders.
    const fs::path saves = fs::temp_directory_path() / fmt::format("journey-{}", getpid());
    const Sandbox::Setup second{.save = saves / "level-02"};
    {
        const Sandbox sandbox;
        // Stops as soon as the save of level 2 exists; each fault below starts from that save.
        Journey({.saves = saves}).PlayUntil([&] { return fs::exists(second.save); });
    }
    // Changes the balance in memory alone, while saveCoin also writes it. The two faults therefore
    // bring different reports.
    const auto addCoin = [] { PlayerResourceInfo::AddResource(ResourceType::Gold, 1); };
    const auto saveCoin = [&] {
        addCoin();
        UserDataManager::Instance().SerializeResourceUserData();
    };
    // Copies the old save over the current one at a start, so what was played since is lost.
    const auto loseProgress = [&] {
        fs::copy(second.save, Sandbox::Current().DataFolder(),
                 fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    };
    const std::pair<Journey::Plan, std::string> faults[] = {
        {{.onRest = saveCoin}, "The player has .* of 1010002"},
        {{.onRest = addCoin}, "Without a save, .* of 1010002"},
        {{.interruptions = Interruptions::When::EveryTaskAndStory, .onStart = loseProgress}, "After a new start"},
    };
    for (auto [plan, words] : faults) {
        const Sandbox sandbox(second);
        plan.habits.seed = 77;
        try {
            Journey(plan).PlayUntil([] { return PlayerMatchInfo::CurrentLevelId() > 4; });
            ADD_FAILURE() << "The book has not noticed: " << words;
        } catch (const std::runtime_error& fault) {
            const std::string report = fault.what();
            EXPECT_THAT(report, testing::ContainsRegex("^Seed 77: " + words + ".*At level.*s: up at"));
            // The report's last line is the path of a file. Removing it returns true only if it
            // was there, so this checks the file and tidies up at once.
            EXPECT_TRUE(fs::remove(report.substr(report.rfind('\n') + 1))) << report;
        }
    }
    fs::remove_all(saves);
}

}  // namespace
}  // namespace Game

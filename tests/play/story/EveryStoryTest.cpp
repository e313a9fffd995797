/*
 * Plays the whole list from Stories::All() in different ways and compares what stays in the
 * garden. Skipping, autoplay or a restart must leave the same facts as tapping through, and a
 * second round must not leave more objects behind than the first. WhatLastsOf turns the player
 * data into a set of strings, so that two runs can be compared and a difference can be read in the
 * failure. The last test follows one chosen tree through its night, ended by taps, by a skip and
 * by a restart.
 */
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "core/audio/AudioManager.h"
#include "core/events/EventCenter.h"
#include "core/module/ModuleManager.h"
#include "engine/base/Hold.h"
#include "engine/base/Random.h"
#include "formats/StoryPanelConfigs.h"
#include "formats/StoryRoleConfigs.h"
#include "formats/StoryWorldConfigs.h"
#include "story/StoryManager.h"
#include "support/EngineTest.h"
#include "support/driver/Census.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Stories.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerCloudInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerSceneEffectInfo.h"
#include "world/FacilityComponent.h"
#include "world/RoleAndNPCController.h"
#include "world/SceneEffectController.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

using Stories::Way;
using Facts = std::set<std::string>;

// Picks the commands of one type out of a story's script, in script order. The id needs a script
// that can be read, because the result is used without a check.
template <class Config>
std::vector<std::shared_ptr<const Config>> CommandsOf(int storyId) {
    std::vector<std::shared_ptr<const Config>> found;
    const auto story = StoryManager::GetStoryDataWithPath(StoryFilePath(storyId));
    for (const auto& config : story->storyConfigs) {
        if (auto kind = std::dynamic_pointer_cast<const Config>(config)) found.push_back(std::move(kind));
    }
    return found;
}

/// Of the characters only the story's own cast: the others wander meanwhile.
Facts WhatLastsOf(int storyId) {
    Facts facts;
    for (const auto& [guid, facility] : PlayerFacilityInfo::FacilityModelDict()) {
        // Just what can be seen is noted, so a facility that is hidden in one run and absent in
        // another makes no difference.
        if (!facility->IsHide) facts.insert(fmt::format("facility {}", guid));
    }
    for (const auto& [area, covered] : *PlayerCloudInfo::CloudVisibleDic()) {
        if (covered) facts.insert("cloud " + area);
    }
    for (const auto& [id, effect] : PlayerSceneEffectInfo::SceneEffectModelDict()) {
        // The position is part of the fact, so an effect that stands in the wrong place counts as
        // a difference too.
        facts.insert(fmt::format("{} {} at {} {}", effect->effectName, id, effect->position3D.x, effect->position3D.y));
    }
    for (const auto& creation : CommandsOf<StoryConfigRoleCreate>(storyId)) {
        const auto role = PlayerRoleAndNPCInfo::GetCharacterData(creation->roleId);
        // A character that the story has removed again adds no fact. If it stays in one run and
        // not in the other, the sets differ.
        if (!role) continue;
        // Brings equal headings to one number: -90 becomes 630 and then 270, the same as for 270
        // itself, and 360 becomes 0. Adding 720 keeps the sum from going below zero for turns down
        // to -720.
        const long heading = (std::lround(role->characterRotation[1]) + 720) % 360;
        facts.insert(
            fmt::format("{} at {} facing {}", role->prefabName, fmt::join(role->characterPosition, " "), heading));
    }
    return facts;
}

// The algorithm needs sorted input, which std::set provides. The failure lists facts found on one
// side alone, without saying which side.
void ExpectSame(const Facts& facts, const Facts& expected) {
    std::vector<std::string> differing;
    std::ranges::set_symmetric_difference(facts, expected, std::back_inserter(differing));
    EXPECT_THAT(differing, testing::IsEmpty());
}

// Looks just at looping sounds and temporary effects. A sound that plays once may still run out,
// and a lasting effect is meant to stay.
void ExpectNothingLeftOf(int storyId) {
    for (const auto& sound : CommandsOf<StoryConfigPlayAudio>(storyId)) {
        EXPECT_FALSE(sound->loop && AudioManager::Instance().GetPlayer(sound->ClipPath()).isPlaying());
    }
    for (const auto& effect : CommandsOf<StoryConfigSceneEffectCreate>(storyId)) {
        const bool stands = bool(SceneEffectController::Instance().GetSceneEffectFromObjDic(effect->effectId));
        EXPECT_FALSE(effect->isTemporary && stands) << effect->effectName << " " << effect->effectId;
    }
}

// Runs all the stories one after another in a single garden, so each starts from what the ones
// before it left.
class LongEveryStory : public EngineTest {
protected:
    /// On a new save. Answers what each story has left behind.
    std::map<int, Facts> PlayAll(Way way, std::uint64_t seed = 0) {
        NewRun();
        // Emptied before the garden is entered, so that no progress from an earlier pass is
        // loaded.
        std::filesystem::remove_all(DataFolder());
        std::filesystem::create_directories(DataFolder());
        Garden::Enter(0);
        ModuleManager::RemoveModule("TaskFacde");  // or the ends of stories would move tasks
        Play::Wait(3);
        // Taken before the first story and compared after the last, so a hold that any of them
        // forgot to give back shows up.
        const int holds = Hold::TokensHeld();

        // The same seed gives the same moments, so a failing run can be repeated from the numbers
        // in the trace. Seed 0 stands for no watching at all: the story is finished right after
        // its start.
        Random moments(seed);
        std::map<int, Facts> results;
        for (const int id : Stories::All()) {
            SCOPED_TRACE(fmt::format("story {}, way {}, seed {}", id, static_cast<int>(way), seed));
            Scope listening;
            int ends = 0;
            // The facts are taken inside the event, at the moment the story ends, before the four
            // seconds below can change them. The handler refers to ends, so it is bound to a scope
            // that lasts for one pass of the loop.
            EventCenter::Instance().AddEventListener(GameEventType::Story_StoryFinished, Bind(listening, [&](int) {
                                                         ++ends;
                                                         results[id] = WhatLastsOf(id);
                                                     }));
            Stories::Start(id);
            if (seed != 0) Stories::WatchFor(moments.Float(0, 25));
            Stories::Finish(way);
            // A story may pause at a choice of style. Once one is chosen it goes on, so it has to
            // be finished a second time.
            if (Stories::ChooseStyle()) Stories::Finish(way);
            Play::Wait(4);
            // Checked after the wait, so that a second, late end would be counted as well.
            EXPECT_EQ(ends, 1);
            ExpectNothingLeftOf(id);
        }
        EXPECT_EQ(Hold::TokensHeld(), holds);
        for (const ConsoleMessage& message : Messages()) EXPECT_EQ(message.type, MessageType::Log) << message.text;
        return results;
    }

    void ExpectToSurviveARestart() {
        // Facilities, clouds and effects are compared for the whole garden; just the cast is that
        // of the last story. The facts are noted before the restart, as the data is loaded anew by
        // it.
        const int last = Stories::All().back();
        const Facts facts = WhatLastsOf(last);
        Play::Restart();
        Travel::WaitForScene("Login");
        ExpectSame(WhatLastsOf(last), facts);
    }
};

// Tapping through gives the reference. The other runs use autoplay, a skip at the start, and skips
// at moments drawn from seeds 1 and 2. A story without a reference entry would make at() throw.
TEST_F(LongEveryStory, SkippingChangesNothing) {
    const auto tapped = PlayAll(Way::Taps);
    ExpectToSurviveARestart();
    const std::pair<Way, int> others[] = {{Way::AutoPlay, 0}, {Way::Skip, 0}, {Way::Skip, 1}, {Way::Skip, 2}};
    for (const auto& [way, seed] : others) {
        for (const auto& [id, facts] : PlayAll(way, seed)) {
            SCOPED_TRACE(fmt::format("story {}, way {}, seed {}", id, static_cast<int>(way), seed));
            ExpectSame(facts, tapped.at(id));
        }
        ExpectToSurviveARestart();
    }
}

TEST_F(LongEveryStory, ASecondRoundKeepsNothing) {
    const auto round = [] {
        for (const int id : Stories::All()) {
            Stories::Start(id);
            Stories::Finish(Way::Taps);
            // A story that opened no choice of style needs no cancelling.
            if (!Play::Find("BuildingMediator")) continue;
            Play::Wait(0.5);
            Play::Press("m_cancelBtn");  // another style would have other pictures
        }
        // Left to their own life, the characters would be counted with whatever they happen to be doing.
        RoleAndNPCController::Instance().SetCurrentCharactersState(CharacterMode::InScenarioMode);
        // Gives whatever is still fading or waiting to be released time to go before the count.
        Play::Wait(8);
        Census census = Census::Take();
        census.counts.erase("sound sources");  // pooled for each clip, and the characters' own acts play some
        return census;
    };
    Garden::Enter(Garden::AllRestored);
    ModuleManager::RemoveModule("TaskFacde");  // or the ends of stories would move tasks
    const Census first = round();
    // Measured against the end of the first round and not its start, so what is loaded once and
    // then kept does not count as growth.
    EXPECT_EQ(round().GrowthSince(first), "");
}

using TheSunrise = EngineTest;

TEST_F(TheSunrise, TheChosenTreeShowsOnlyAfterTheNightHoweverItEnds) {
    const auto shows = [] {
        // at(0) throws if the facility is not there at all, so a wrong id cannot pass for a hidden
        // tree.
        return WorldFacilityController::Instance().CurrentFacilitiesOf(4020020).at(0)->Owner().IsActive();
    };
    // Five seconds into the story the tree must be hidden. From the second call on it was shown
    // before, so the story has to hide it again.
    const auto waitForNight = [&] {
        Stories::Start(3091);
        Stories::WatchFor(5);
        EXPECT_FALSE(shows());
    };
    Garden::Enter(Garden::AllRestored);
    ModuleManager::RemoveModule("TaskFacde");  // or the ends of stories would move tasks
    for (const Way way : {Way::Taps, Way::Skip}) {
        waitForNight();
        Stories::Finish(way);
        EXPECT_TRUE(shows());
        Play::Wait(2);
    }
    // This time the night is neither tapped nor skipped but broken off by a restart, and the tree
    // still has to show in the reloaded garden.
    waitForNight();
    Play::Restart();
    Travel::WaitForScene("Login");
    Play::Wait(5);
    EXPECT_TRUE(shows());
}

}  // namespace
}  // namespace Game

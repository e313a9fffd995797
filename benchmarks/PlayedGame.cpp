#include "PlayedGame.h"

#include <fmt/core.h>
#include <unistd.h>

#include <filesystem>

#include "Costs.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/scenes/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/video/VideoDecoder.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/journey/Journey.h"
#include "userdata/StillToCome.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

namespace fs = std::filesystem;

void CopySave(const std::string& folder) {
    UserDataManager::Instance().SaveNow();
    fs::create_directories(folder);
    fs::copy(Sandbox::Current().DataFolder() + "/user", folder + "/user");
}

/// People come and go and some bird is always calling, so the birds are hushed and the least of each count within a
/// while is taken. It ends before the task window opens by itself.
Census RestingCensus() {
    Play::Wait(10);
    Census least = Census::TakeWithoutCaches();
    for (int second = 0; second < 24; ++second) {
        Play::Wait(1);
        AudioManager::Instance().Effect().StopAll();
        AudioManager::Instance().GC();
        for (const auto& [what, count] : Census::TakeWithoutCaches().counts) {
            least.counts[what] = std::min(least.counts[what], count);
        }
    }
    return least;
}

}  // namespace

const PlayedGame& PlayedGame::Once() {
    static const PlayedGame game;
    return game;
}

PlayedGame::PlayedGame() : finishedSave(fs::temp_directory_path() / fmt::format("yurbel-played-{}", getpid())) {
    const std::string lastLevelSave = finishedSave + "-levels";
    double utcAfterLastLevel = 0;
    {
        const Sandbox sandbox;
        // Loads the film libraries, which no frame is charged with: the game waits for them only without a window.
        VideoDecoder::Open(SysPathDefine::VIDEO_CLIP_PATH("JQ_arrival_Video"));

        bool wasSwitching = false;
        Journey journey({.onFrame = [&](double seconds) {
            const bool isSwitching = SceneController::Instance() && SceneController::Instance()->IsSwitching();
            frames.push_back({seconds, std::exchange(wasSwitching, isSwitching) || isSwitching});
        }});
        secondsTaken -= Costs::RealSeconds();
        journey.PlayUntil([&] { return StillToCome::Levels() == 0 && journey.GetPlayer().IsAtRest(); });
        secondsTaken += Costs::RealSeconds();

        afterLastLevel = RestingCensus();
        CopySave(lastLevelSave);
        utcAfterLastLevel = Clock::UtcMilliseconds();

        secondsTaken -= Costs::RealSeconds();
        journey.PlayToEnd();
        secondsTaken += Costs::RealSeconds();
        secondsPlayed = journey.SoFar().secondsPlayed;
        CopySave(finishedSave);
    }

    const Sandbox sandbox({.save = lastLevelSave});
    fs::remove_all(lastLevelSave);
    Clock::SetVirtualUtc(utcAfterLastLevel);
    Journey again({});  // the robot's listeners are in both counts
    again.PlayUntil([&] { return again.GetPlayer().IsAtRest(); });
    afterRestart = RestingCensus();
}

PlayedGame::~PlayedGame() {
    fs::remove_all(finishedSave);
}

}  // namespace Game

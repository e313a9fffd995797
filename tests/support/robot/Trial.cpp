/*
 * Loads level files and brings the game to a board that two runs with the same seed can repeat.
 * StartGame comes before either way of entering, and both ways pin one level number and seed two
 * things, the rules' stream and the hand that plays.
 */
#include "support/robot/Trial.h"

#include <filesystem>
#include <stdexcept>

#include "engine/base/Random.h"
#include "engine/io/Files.h"
#include "match/MatchProxy.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game::Trial {
namespace {

constexpr int LevelNumber = 39;

}  // namespace

int CountLevels() {
    // The numbers must run on without a gap, since counting stops at the first one that has no
    // file: with 1, 2 and 4 present the answer is 2.
    int count = 0;
    while (std::filesystem::exists(LevelFilePath(LevelFileNumber(count + 1)))) ++count;
    return count;
}

LevelData Load(int levelId) {
    const std::string path = LevelFilePath(LevelFileNumber(levelId));
    const auto text = Files::Read(path);
    if (!text) throw std::runtime_error("Cannot read " + path);
    const auto level = ReadLevel(*text);
    if (!level) throw std::runtime_error(path + ": " + level.error);
    return *level;
}

void StartGame() {
    Play::StartGame();
    Travel::ToMain();
}

void Enter(const LevelData& level, std::uint64_t seed) {
    PlayerMatchInfo::SetCurrentLevelIDByGM(LevelNumber);
    Random::SeedRun(seed);
    Travel::ToMatch(level);
    Play::SeedHand(seed);  // only now, as the way from the garden has taken taps
}

void EnterThroughDoors(const LevelData& level, std::uint64_t seed) {
    PlayerMatchInfo::SetCurrentLevelIDByGM(LevelNumber);
    MatchProxy::Find()->SetLevel(LevelNumber, level);
    Random::SeedRun(seed);
    Play::SeedHand(seed);
    Travel::CloseDoorsToMatch();
    Travel::WaitForDoors();
}

ErrorWatch::ErrorWatch()
    : listener_([this](const ConsoleMessage& message) {
          // Whatever is neither a plain log nor a warning counts. It is only noted here and thrown
          // later by Check, so that no exception runs through the code that wrote the line.
          const bool isError = message.type != MessageType::Log && message.type != MessageType::Warning;
          if (isError && first_.empty()) first_ = message.text;
      }) {}

void ErrorWatch::Check() const {
    if (!first_.empty()) throw std::runtime_error("An error line was written: " + first_);
}

}  // namespace Game::Trial

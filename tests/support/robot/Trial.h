#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Console.h"
#include "formats/LevelData.h"

/// A level played for its own sake: to measure it, or to find faults.
namespace Game::Trial {

/// The numbers of the level files in `Assets/`, from 1 to this.
int CountLevels();
/// Reads a level's file as it is now, not as the content build last saw it. Throws when it is missing or faulty.
LevelData Load(int levelId);

/// Starts the game in a bare run, as a new player who has come to the garden.
void StartGame();
/// From the garden or another level into play, with the rules' stream seeded. All levels go by one number here, at
/// which every booster is open and no tutorial shows.
void Enter(const LevelData& level, std::uint64_t seed);

/// The same by the long way, on which the doors close whatever the garden has opened.
void EnterThroughDoors(const LevelData& level, std::uint64_t seed);

/// Keeps the first error line that is written while it exists.
class ErrorWatch {
public:
    ErrorWatch();
    /// Throws that line, if there was one.
    void Check() const;

private:
    std::string first_;
    ConsoleListener listener_;
};

}  // namespace Game::Trial

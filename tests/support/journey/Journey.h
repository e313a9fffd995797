#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "engine/base/Console.h"
#include "support/driver/SharedMemory.h"
#include "support/journey/Doom.h"
#include "support/journey/Interruptions.h"
#include "support/journey/Ledger.h"
#include "support/journey/Player.h"

namespace Game {

/// A `Player`'s way through the game in the open `Sandbox`, with the tutorial, from that save on: it starts the game,
/// ends and restarts it as planned, audits the player's `Ledger` whenever the garden is at rest, and measures. The same
/// plan gives the same touches. An error line, a wrong balance or ten minutes without progress throw a report with the
/// seed, the last touches and the path of a picture.
class Journey {
public:
    struct Plan {
        Habits habits;
        Interruptions::When interruptions = Interruptions::When::Never;
        /// Each run is a process of its own, which SIGKILL ends in place of the quit. The hooks are called there.
        bool kills = false;
        /// Now and then the device's clock is wrong when the game starts, by up to ten years, and right again later.
        bool hasWrongClock = false;
        /// A folder that gets a copy of the data folder for each level, "level-01" and so on, for `Sandbox::Setup`.
        std::string saves;
        /// Before each start of the game.
        std::function<void()> onStart;
        /// After each frame, with the real seconds that it took.
        std::function<void(double)> onFrame;
        /// Each time the garden is at rest before the player goes on.
        std::function<void()> onRest;
    };

    /// From the beginning up to some point.
    struct Figures {
        int levelsPassed = 0, attempts = 0, moves = 0, waits = 0, ads = 0, restarts = 0;
        double secondsPlayed = 0, secondsWaited = 0;
        Ledger::Account gold, diamonds, yurbels;
    };

    explicit Journey(Plan plan);
    ~Journey();

    /// Until the player has nothing left to do; the game then rests in the garden, and all has been done.
    void PlayToEnd();
    /// Until that holds between two of the player's steps. It can be called again. Not with `kills`.
    void PlayUntil(const std::function<bool()>& isFarEnough);

    Figures SoFar() const;
    /// When the last task of each chapter was finished.
    const std::array<Figures, 3>& AtChapterEnds() const;
    const Ledger& Book() const { return ledger_; }
    Player& GetPlayer() { return player_; }

private:
    struct Diary;

    void StartGame();
    void PrepareRun();
    void SetClock();
    void OpenRun();
    void PlayOn(const std::function<bool()>& isFarEnough);
    /// True when it has reached the end.
    bool PlayInDoomedProcess();
    void AfterFrame(double seconds);
    void AtRest();
    void CheckProgress();
    std::string Report(const std::string& fault) const;

    const Plan plan_;
    const SharedMemory<Diary> diary_;
    Ledger ledger_;
    Player player_;
    std::optional<Doom> doom_;  ///< in a process that will be killed
    bool hasStarted_ = false;
    bool isBookOpen_ = false, mayBeInterrupted_ = false;
    std::string firstError_;
    ConsoleListener errors_;
};

}  // namespace Game

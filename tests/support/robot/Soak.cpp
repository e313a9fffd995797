/*
 * Plays random levels with random actions, good and bad, and reports the first fault together with
 * a log that leads up to it. All choices come from one seed. An Attempt runs one board: its
 * actions happen between frames, while OnFrameEnd inspects the board after each frame and stores
 * what it finds. The waits then throw that fault, and SoakOneSeed turns the exception into the
 * report.
 */
#include "support/robot/Soak.h"

#include <fmt/core.h>

#include <stdexcept>

#include "core/types/RewardItem.h"
#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/base/Guard.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/level/LevelTuning.h"
#include "match/specials/boosters/MatchPropController.h"
#include "match/specials/hints/MatchHintController.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Travel.h"
#include "support/robot/Board.h"
#include "support/robot/BoosterBar.h"
#include "support/robot/Inspector.h"
#include "support/robot/RandomLevel.h"
#include "support/robot/Robot.h"
#include "support/robot/Trial.h"

namespace Game {
namespace {

/// A board that has been at rest and untouched for this long is quiet: bounces, sways and fades have ended.
constexpr double Settling = 1.05;
/// A hint or a reshuffle comes after 4.5 s.
constexpr double LongestSilence = 6;
constexpr int MostActions = 60, MostBoards = 3;
// The height stays the same while the shape goes from 16:9 to 4:3 and 21:9.
constexpr Vec2 WindowSizes[] = {{1920, 1080}, {1440, 1080}, {2520, 1080}};

MatchOperationController& Flow() {
    return MatchOperationController::Instance();
}

/// One board, from the start of play to a popup or to the garden.
class Attempt final : public Object {
public:
    Attempt(Random& random, const Trial::ErrorWatch& errors, std::string& log)
        : random_(random), errors_(errors), log_(log), robot_(random.Next()) {
        Frame::AtEnd().Add(Bind(this, &Attempt::OnFrameEnd));
    }

    /// False when it was left midway.
    bool PlayOut() {
        // Drawn once for the board, so some boards are played mostly in a hurry and others mostly
        // at rest.
        const float haste = random_.Float();
        // One board in five gets at most 15 actions and is then left midway, unless it ends
        // sooner.
        const int actions = Chance(0.2f) ? random_.Range(0, MostActions / 4) : MostActions;
        for (int action = 0; action < actions; ++action) {
            Chance(haste) ? Hurry() : WaitForHelp();
            if (!Flow().HasInstanceCompleted) {
                Act();
            } else if (Chance(0.1f) && !MatchProxy::Find()->IsPassCurrentInstance()) {
                break;
            } else if (!FinishOrBuy()) {
                return true;
            }
        }
        Hurry();
        // Leave fails when the level ended first, and that counts as played out.
        return !Leave();
    }

private:
    bool Chance(float share) { return random_.Float() < share; }
    void Note(std::string_view what) { log_ += fmt::format("frame {}: {}\n", Clock::Frame(), what); }

    // A frame can't be left by an exception, so what it finds is thrown afterwards.
    void OnFrameEnd() {
        // The first fault is kept, since later ones may only follow from it.
        if (!fault_.empty() || !isInspecting_) return;
        if (std::exchange(reshuffles_, robot_.GetScore().reshuffles) != reshuffles_) {
            // This has to come before Watch, or pieces that vanish in this frame would be counted
            // as collected.
            inspector_.ExpectRebuild();
            stillFrames_ = 0;
        }
        inspector_.Watch();
        const bool isStill = !Flow().HasInstanceCompleted && Robot::TakesTouches() && Robot::IsBoardAtRest();
        stillFrames_ = isStill ? stillFrames_ + 1 : 0;
        // True only in the first frame that shows a hint since the last action.
        const bool hintAppears = MatchHintController::Instance().ShownHint() && !std::exchange(hasSeenHint_, true);
        // The equality makes for one inspection in each stretch of rest. A hint that appears later
        // in the same stretch brings one more.
        if (stillFrames_ == Clock::FramesIn(Settling) || (IsQuiet() && hintAppears)) fault_ = inspector_.Faults();
    }

    bool IsQuiet() const { return stillFrames_ >= Clock::FramesIn(Settling); }

    void WaitUntil(std::string_view what, const std::function<bool()>& condition, double limit) {
        const auto isOver = [&] {
            // Errors and stored faults surface here, on the way through a wait and outside the
            // frame's end.
            errors_.Check();
            if (!fault_.empty()) throw std::runtime_error(fault_);
            // The end of the level also ends the wait, so callers have to ask afterwards whether
            // play goes on.
            return Flow().HasInstanceCompleted || condition();
        };
        Play::WaitUntil(what, isOver, limit);
    }

    void Hurry() {
        int frames = random_.Range(0, Chance(0.5f) ? 20 : 150);
        // With 0 drawn the wait is over at once; with 20 the condition fails twenty times first.
        WaitUntil("a moment", [&] { return frames-- == 0; }, Robot::Patience);
    }

    void WaitForHelp() {
        WaitUntil("a quiet board", [&] { return IsQuiet(); }, Robot::Patience);
        // Taken after the board is quiet, so that only a reshuffle from here on counts as help.
        const int reshuffles = reshuffles_;
        const auto isHelped = [&] { return MatchHintController::Instance().ShownHint() || reshuffles_ > reshuffles; };
        WaitUntil("a hint or a reshuffle", isHelped, LongestSilence);
    }

    Cell AnyCell(const BoardView& view) {
        Cell cell = *random_.Pick(AllCells);
        while (!view.HasCell(cell) && Chance(0.95f)) cell = *random_.Pick(AllCells);
        return cell;
    }

    void Act() {
        const BoardView view = BoardView::Look();
        const std::vector<Move> moves = ValidMoves(view);
        const Cell cell = AnyCell(view), beside = cell + *random_.Pick(FourSides);
        const float draw = random_.Float();
        // The touches below may run frames of their own, and those must not count as untouched
        // time. OnFrameEnd was added earlier; this second handler sets its count back to 0.
        Frame::AtEnd().Add(Bind(this, &Attempt::KeepRestless));
        // The draw splits into a booster (0.1), a blind touch (0.15), a random valid move (0.35)
        // and the robot's own choice (0.4). A board without moves gets the blind touch, so the
        // last two always have a move to take.
        if (draw < 0.1f) {
            const int place = random_.Range(0, static_cast<int>(LevelTuning::Boosters().size()));
            Note(fmt::format("booster {} on {};{}", place, cell.row, cell.col));
            // On a screen of 1920 by 1080 this taps near 307;1069, away from the cell, to put down
            // a booster that is still in hand.
            if (Robot::UseBooster(place, cell)) Play::Tap(Screen::Size() * Vec2{0.16f, 0.99f});  // if it was refused
            if (MatchPropController::CheckIsUseMatchProp()) throw std::runtime_error("A booster is still being aimed");
        } else if (draw < 0.25f || moves.empty()) {
            // The neighbour may be a hole or off the board; such touches are part of the play.
            Make({cell, Chance(0.2f) ? cell : beside});
        } else {
            Make(draw < 0.6f ? *random_.Pick(moves) : *robot_.Choose(view));
        }
        Frame::AtEnd().Remove(Bind(this, &Attempt::KeepRestless));
        // The next hint belongs to a changed board and is worth an inspection again.
        hasSeenHint_ = false;
    }

    void KeepRestless() { stillFrames_ = 0; }

    void Make(Move move) {
        // Turns the drag round half the time, but a touch must not begin off the board.
        if (Chance(0.5f) && move.to.IsOnBoard()) std::swap(move.from, move.to);
        // Two single taps stand in for a drag only between two different cells on the board, and
        // then in 15 of 100 cases.
        if (move.IsDoubleTap() || !move.to.IsOnBoard() || Chance(0.85f)) {
            Note(move.Text());
            return Robot::Make(move);
        }
        Note("by two taps: " + move.Text());
        Board::Tap(move.to);
        Board::Tap(move.from);
    }

    /// True when play goes on.
    bool FinishOrBuy() {
        const bool isPassed = robot_.WaitForPopup().passed;
        errors_.Check();
        Play::WaitFor(isPassed ? "tapHint" : "m_endingCheckBtn");
        // A failed level is given up in six of ten cases; otherwise more steps are bought and the
        // same board goes on.
        if (isPassed || Chance(0.6f)) return false;
        Note("buys steps");
        robot_.BuySteps();
        return true;
    }

    /// False when the level has been passed meanwhile.
    bool Leave() {
        Note("leaves");
        // From here on the popup and the way out are in play, not a board at rest.
        isInspecting_ = false;
        return robot_.Leave();
    }

    Random& random_;
    const Trial::ErrorWatch& errors_;
    // Belongs to SoakOneSeed, which still needs it for the report after this object has gone.
    std::string& log_;
    Robot robot_;
    Inspector inspector_;
    std::string fault_;
    std::int64_t stillFrames_ = 0;
    int reshuffles_ = 0;
    bool hasSeenHint_ = false;
    bool isInspecting_ = true;
};

void PlayBoards(Random& random, const Trial::ErrorWatch& errors, std::string& log) {
    BoosterBar::StartGameWith(999);
    // Gold for the steps that FinishOrBuy may buy.
    RewardItem(static_cast<int>(ResourceType::Gold), 99'999).Receive();
    for (int board = 0; board < MostBoards; ++board) {
        std::vector<int> helpers;
        for (const auto& helper : LevelTuning::PreLevelBombs()) {
            if (random.Range(0, 6) == 0) helpers.push_back(helper.itemId);
        }
        // The helpers are announced before the level is entered, so that it can begin with them.
        Raise(GameEventType::Match_SaveSelectedBombProp, helpers, /*bGuideUse=*/true);
        const LevelData level = RandomLevel(random);
        Trial::EnterThroughDoors(level, random.Next());
        log += fmt::format("frame {}: begins with {} helpers on\n{}", Clock::Frame(), helpers.size(),
                           BoardView::Look().Picture());
        // A board played to its end finishes the run. One left midway leads back to the garden and
        // on to the next, up to MostBoards.
        if (Attempt(random, errors, log).PlayOut()) break;
    }
    errors.Check();
}

}  // namespace

std::string SoakOneSeed(std::uint64_t seed) {
    Random random(seed);
    const Trial::ErrorWatch errors;
    // Made outside the try, so the game still stands when the handler below draws the board.
    const Sandbox sandbox({.size = *random.Pick(WindowSizes)});
    std::string log;
    try {
        PlayBoards(random, errors, log);
        return {};
    } catch (const std::exception& fault) {
        std::string report =
            fmt::format("{}\nSeed {} (./levels --soak --show {} plays it again)\n{}", fault.what(), seed, seed, log);
        // A fault outside play, such as in the garden, has no board to show.
        if (Flow().IsGameStart) {
            report +=
                fmt::format("frame {}: ends as\n{}{}", Clock::Frame(), BoardView::Look().Picture(), Board::Disorder());
        }
        return report;
    }
}

}  // namespace Game

/*
 * Turns the results of robot games into printed tables and a verdict. ReportCurve compares how
 * often the casual player passes each level with the band from PassBand, and judges averages over
 * the levels when the whole game was played. ReportStepsNeeded reads the same kind of results to
 * tell how many games would have passed within smaller step limits. Both end in ReportFaults,
 * which lists broken games and makes the answer false. The spans own nothing, so the results must
 * outlive the call.
 */
#include "Curve.h"

#include <fmt/core.h>

#include <algorithm>

namespace Game {
namespace {

// Both ends belong to the band.
struct Band {
    int least, most;
    bool Holds(double value) const { return value >= least && value <= most; }
};

constexpr Band Gold{80, 150};
constexpr int MostReshuffled = 20;
constexpr int LeastLeadOverChance = 25, FirstLevelOfSkill = 7;
constexpr int FaultsShown = 3;

/// The percentage of games that the casual player is to pass.
Band PassBand(int level) {
    const auto isAmong = [&](std::initializer_list<int> levels) { return std::ranges::count(levels, level) > 0; };
    // The first match wins, so the special levels must stand before the ranges that contain them.
    // Level 7 gets 65 to 80 here, though `level <= 11` would give it 85 to 95.
    if (isAmong({1, 2, 3, 23})) return {97, 100};
    if (level == 7) return {65, 80};
    if (level <= 11) return {85, 95};
    if (isAmong({12, 17, 21, 25})) return {45, 60};
    if (isAmong({30, 35, 40})) return {35, 50};
    const bool bringsSomethingNew = level <= 33;
    // Level 33 still gets 70 to 88, level 34 gets 55 to 75. Level 35 has been answered above with
    // 35 to 50.
    return bringsSomethingNew ? Band{70, 88} : Band{55, 75};
}

// A running mean that gives 0 instead of dividing by zero when nothing was added.
class Mean {
public:
    void Add(double value) {
        sum_ += value;
        ++count_;
    }
    double Get() const { return count_ > 0 ? sum_ / count_ : 0; }

private:
    double sum_ = 0;
    int count_ = 0;
};

// Averages 100 for a hit and 0 for a miss, so 3 of 4 games give 75. A game with a fault stays in
// the count but is no hit, whatever the test.
template <class Test>
double Percent(std::span<const GameResult> games, Test test) {
    Mean share;
    for (const GameResult& game : games) share.Add(!game.HasFault() && test(game.score) ? 100 : 0);
    return share.Get();
}

double PercentPassed(std::span<const GameResult> games) {
    return Percent(games, [](const Robot::Score& score) { return score.passed; });
}

// `figure` picks the field of the score to average. When no game was passed the answer is 0, and
// that 0 also enters the gold average of ReportCurve.
double MeanOfPassed(std::span<const GameResult> games, int Robot::Score::* figure) {
    Mean mean;
    for (const GameResult& game : games) {
        if (game.score.passed) mean.Add(game.score.*figure);
    }
    return mean.Get();
}

std::string ShareOf(std::span<const GameResult> games) {
    return games.empty() ? "" : fmt::format("{:.0f}%", PercentPassed(games));
}

bool ReportFaults(std::span<const LevelGames> levels) {
    int total = 0;
    for (const LevelGames& level : levels) {
        int count = 0;
        for (const auto& [games, option] : {std::pair(level.casual, ""), std::pair(level.attentive, " --attentive"),
                                            std::pair(level.careless, " --careless")}) {
            for (std::size_t index = 0; index < games.size(); ++index) {
                // `++count` runs only for a game with a fault, and goes on past the limit: 5
                // faults in a level print three lines and "… and 2 more".
                if (!games[index].HasFault() || ++count > FaultsShown) continue;
                // Prints a command that plays the game again. Index + 1 is the seed because
                // Measure numbers the seeds of each player from 1.
                fmt::print("./levels {} --show {}{}: {}\n", level.level, index + 1, option, games[index].fault.data());
            }
        }
        if (count > FaultsShown) fmt::print("… and {} more in level {}\n", count - FaultsShown, level.level);
        total += count;
    }
    return total == 0;
}

}  // namespace

bool ReportCurve(std::span<const LevelGames> levels, bool isWholeGame) {
    bool holds = true;
    // Returns the remark to print and also clears `holds`. The calls sit among the arguments of a
    // print, whose order is open, which does no harm because `holds` can only go from true to
    // false.
    const auto mark = [&](bool isMet, std::string_view remark) {
        holds &= isMet;
        return isMet ? "" : remark;
    };
    Mean gold, lead;
    fmt::print("level  passed   wanted  attentive  careless  moves  steps left  gold  reshuffled\n");
    for (const auto& [level, casual, attentive, careless] : levels) {
        const Band band = PassBand(level);
        const double passed = PercentPassed(casual), levelGold = MeanOfPassed(casual, &Robot::Score::gold);
        const double reshuffled = Percent(casual, [](const Robot::Score& score) { return score.reshuffles > 0; });
        const double skipped = Percent(casual, [](const Robot::Score& score) { return score.skipped; });
        // Each level weighs the same in this mean, however many of its games were passed.
        gold.Add(levelGold);
        if (level >= FirstLevelOfSkill) lead.Add(passed - PercentPassed(careless));
        fmt::print("{:5} {:6.1f}% {:4}-{:<3} {:>10} {:>9} {:6.1f} {:11.1f} {:5.0f} {:10.0f}%{}{}{}{}\n", level, passed,
                   band.least, band.most, ShareOf(attentive), ShareOf(careless),
                   MeanOfPassed(casual, &Robot::Score::moves), MeanOfPassed(casual, &Robot::Score::stepsLeft),
                   levelGold, reshuffled, mark(passed >= band.least, "  TOO HARD"),
                   mark(passed <= band.most, "  TOO EASY"), mark(reshuffled <= MostReshuffled, "  RESHUFFLES"),
                   mark(skipped == 0, "  THE FINALE WAITS"));
    }
    fmt::print("Gold for a pass: {:.0f} ({} to {}){}\n", gold.Get(), Gold.least, Gold.most,
               mark(!isWholeGame || Gold.Holds(gold.Get()), "  OFF"));
    // Needs at least one level. Without careless games the lead would be just the pass rate, so it
    // is neither printed nor judged.
    if (!levels.front().careless.empty()) {
        fmt::print("Lead over the careless player from level {} on: {:.0f} points (at least {}){}\n", FirstLevelOfSkill,
                   lead.Get(), LeastLeadOverChance, mark(!isWholeGame || lead.Get() >= LeastLeadOverChance, "  OFF"));
    }
    // ReportFaults stands first so that the faults are printed even when `holds` is already false.
    return ReportFaults(levels) && holds;
}

bool ReportStepsNeeded(std::span<const LevelGames> levels, int mostSteps) {
    constexpr int FewestSteps = 10;
    fmt::print("level   wanted  % passed within");
    for (int steps = FewestSteps; steps <= mostSteps; ++steps) fmt::print("{:4}", steps);
    for (const LevelGames& level : levels) {
        const Band band = PassBand(level.level);
        fmt::print("\n{:5} {:4}-{:<20}", level.level, band.least, band.most);
        for (int steps = FewestSteps; steps <= mostSteps; ++steps) {
            // One set of games serves every column: a level passed in 14 moves counts from column
            // 14 on, but not in 10 to 13. The shares therefore never fall from left to right.
            const auto isWithin = [&](const Robot::Score& score) { return score.passed && score.moves <= steps; };
            fmt::print("{:4.0f}", Percent(level.casual, isWithin));
        }
    }
    fmt::print("\n");
    return ReportFaults(levels);
}

}  // namespace Game

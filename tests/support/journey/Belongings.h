#pragma once

#include <array>
#include <string>

namespace Game {

/// All that a player has earned or paid for at one moment, as numbers: no end of the game may change one of them.
struct Belongings {
    /// The balances and the tools.
    static constexpr std::array Kept{1010001, 1010002, 1010004, 1020001, 1020002, 1020003,
                                     1020004, 1020005, 1020006, 1020007, 1020304};

    static Belongings Now();

    /// Of one that is kept. With what a pass still owes, and what a task or a story under way would give back.
    int& Of(int id);
    /// " 3 of 1010004, not 4;" and so on.
    std::string Against(const Belongings& expected) const;
    bool operator==(const Belongings&) const = default;

    std::array<int, Kept.size()> amounts{};
    std::array<int, 8> achievements{};
};

}  // namespace Game

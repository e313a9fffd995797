#pragma once

#include <array>
#include <memory>

namespace Game {

struct StuffConfig;

/// What the Stuff table says about playing levels.
namespace LevelTuning {

/// A booster or a pre-level helper.
struct Prop {
    int itemId = 0;
    /// The file number of the first level in which it can be used.
    int unlockInstanceID = 0;
};

/// In the order of the bar.
std::array<Prop, 4> Boosters();
/// In the order of the level-info popup.
std::array<Prop, 3> PreLevelBombs();
/// The gold that every pass earns.
int PassGold();
/// Throws when the row is missing.
std::shared_ptr<const StuffConfig> Row(int id);

}  // namespace LevelTuning

}  // namespace Game

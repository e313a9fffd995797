#pragma once

#include <array>
#include <memory>

namespace Game {

struct StuffConfig;

/// What the Stuff table says about playing levels.
namespace LevelTuning {

/// Files and tables name main level n as n + this.
inline constexpr int MATCH_INSTANCE_ID_BASE = 100000;
/// The row whose `config1` is the diamonds of a first pass; its id also stands for that reward.
inline constexpr int DiamondRewardId = 1040016;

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

#pragma once

#include "formats/LevelData.h"

namespace Game {

/// A level for the screens round the board: all 108 cells, five colours, nothing in the way.
struct SampleLevel {
    static constexpr int Blue = 6010001, Green = 6010002, Red = 6010004;
    static constexpr int Trowel = 1020001, WateringCan = 1020002, Wand = 1020003;
    static constexpr int TwinPearls = 1020005, SunPearl = 1020006;

    int steps = 18;
    /// Element id and count.
    std::vector<std::pair<int, int>> targets = {{Blue, 40}, {Red, 24}, {Green, 8}};

    operator LevelData() const {
        LevelData level;
        level.CostPower = 1;
        level.StepLimit = steps;
        level.GridDatas.assign(MAX_ROW * MAX_COL, static_cast<int>(GridType::NormalGrid));
        std::fill_n(level.GridDatas.begin(), MAX_COL, static_cast<int>(GridType::BirthPlace));
        level.ElementDatas.assign(MAX_ROW * MAX_COL, static_cast<int>(ElementType::Random));
        level.FillElementWeightDict = {{"Blue", 1}, {"Green", 1}, {"Red", 1}, {"Yellow", 1}, {"Purple", 1}};
        for (const auto& [id, count] : targets) level.TargetCollectionDict[std::to_string(id)] = count;
        return level;
    }
};

/// Counts all that is left of the targets as collected, which passes the level.
void CollectAllTargets();
/// Uses up the steps without a move, and waits until further ones are offered.
void SpendAllSteps();

}  // namespace Game

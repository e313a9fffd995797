#pragma once

#include <memory>
#include <vector>

#include "userdata/SuitData.h"

namespace Game {

/// The collection book's view of one brand and its suits. The wardrobe module makes one for each row of the brand
/// table and keeps it for the run.
struct BrandData {
    explicit BrandData(int id);

    bool Complete() const { return Progress >= std::ssize(AllSuit); }
    /// The reward for the whole brand has been taken.
    bool TakeReward() const;
    /// Passes a newly owned piece to that suit, and reports the suit's progress to the main tasks.
    void AddClothe(int suitID, int clotheId);

    int Id = 0;
    LiveRow<BrandCfgManager> Cfg;
    std::vector<std::shared_ptr<SuitData>> AllSuit;
    int Progress = 0;  ///< complete suits
};

}  // namespace Game

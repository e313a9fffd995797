#pragma once

#include <optional>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/types/ResourceType.h"

namespace Game {

class MatchProxy;

/// What a pass is worth beyond its board: the reward of a first pass with its streak, the factor that an ad would
/// multiply the gold by, and what the player is still owed. The `MatchProxy` owns it.
class PassRewards final : public Object {
public:
    explicit PassRewards(const MatchProxy& level) : level_(level) {}
    void Listen(Subscriptions& subscriptions);

    // The first pass.

    /// A clothes id, the Stuff row of the diamonds, or -1. Asking about a level that was entered before ends the
    /// streak.
    int GetShowClothRewardID();
    bool IsShowClothReward() const { return isShowClothReward_; }
    int GetCurWinStage() const;
    /// What the streak multiplies the diamonds of a first pass by.
    int GetCurMagnification() const;
    /// The reward is saved as won.
    void BookFirstPassReward();
    void ForgetFirstPassReward();

    // The factor.

    /// From a row of the GoldDouble table.
    void DrawFactor(int configID);
    void ForgetFactor() { factor_ = 0; }
    /// 0 before the pass.
    float ResultCoinDoubleTimes() const { return factor_; }
    /// All factors of the row that it was drawn from.
    const std::vector<float>& ResultCoinDoubleArry() const { return resultCoinDoubleArry_; }

    // The Yurbel and the gold of a pass are owed, and saved as owed, from the moment they are earned.

    void OweFirst(int gold);
    void OweGold(int amount);
    /// Once for each pass. Answers what it adds.
    std::optional<int> MultiplyGold(float times);
    /// Gives the player up to `amount` of the Yurbel or gold that is still owed: call it as each flight lands.
    void PayOwed(ResourceType resource, int amount);
    /// Leaving the level, a pause, the quit and the next start do this.
    void PayAllOwed();
    /// The gold of the last pass with what an ad has added. It outlasts leaving the level.
    int GoldOfLastPass() const { return lastPass_.gold; }
    void ForgetLastPass() { lastPass_ = {}; }

private:
    struct LastPass {
        int gold = 0;
        bool canMultiply = false;
    };

    void OnResetClothRewardData();
    void OnGetFirstPassReward();

    const MatchProxy& level_;
    int _showClothRewardID = -1;
    bool isShowClothReward_ = false;
    float factor_ = 0;
    std::vector<float> resultCoinDoubleArry_;
    LastPass lastPass_;
};

}  // namespace Game

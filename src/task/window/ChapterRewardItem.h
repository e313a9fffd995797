#pragma once

#include <vector>

#include "core/types/RewardItem.h"
#include "core/ui/FairyItemBase.h"

namespace Game {

enum class RewardBoxState { CannotGetReward = 0, CanGetReward = 1, AlreadyGotReward = 2 };

/// One reward box on the chapter's bar. A tap on a closed one shows what it holds, a tap on a shaking one claims it.
class ChapterRewardItem final : public FairyItemBase {
public:
    ChapterRewardItem(int boxIndex, std::vector<RewardItem> rewards)
        : _boxIndex(boxIndex), _rewardList(std::move(rewards)) {}

    void SetData(RewardBoxState state);
    void SwitchRewardShowState(bool show);
    /// Its middle, as a screen point.
    Vec3 OnScreen() const;

    void GetUIElement() override;
    void InitComplete() override;

private:
    void OnClick();
    void FillPreview() const;

    int _boxIndex;
    std::vector<RewardItem> _rewardList;
    RewardBoxState _currentBoxState = RewardBoxState::CannotGetReward;
};

}  // namespace Game

#pragma once

#include "core/types/RewardItem.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"

namespace Game {

/// One reward in the reward window, which owns it. The rows pop up from the middle of the list outwards.
class RewardItemView final : public FairyItemBase {
public:
    static constexpr double ANIMATION_INTERVAL = 0.04;

    /// How many rows lie between this one and the middle.
    static int ShowIndex(int index, int total);

    void SetData(RewardItem item, int index, int total);
    void PlayHide();

    void GetUIElement() override;
    void InitComplete() override;

private:
    void PlayShow();
    void OnShowComplete();
    void ShowAmounts(bool shown);

    RewardItem item_;
    int index_ = 0, total_ = 0;
    Ref<UI::Loader> icon_, originIcon_;
    Ref<UI::Text> title_, midTitle_;
};

}  // namespace Game

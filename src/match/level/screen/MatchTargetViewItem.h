#pragma once

#include "core/ui/FairyItemBase.h"

namespace Game {

/// A target with its number in the popups of a level; its row is the component "TargetViewItem".
class MatchTargetViewItem final : public FairyItemBase {
public:
    void SetData(int itemId, int needNum, bool bShowTickImg);
    void InitComplete() override;

private:
    int _itemId = 0;
    int _needNum = 0;
    bool _isShowTickImg = false;
};

}  // namespace Game

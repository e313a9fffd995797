#pragma once

#include "core/ui/FairyBase.h"
#include "match/level/screen/MatchHelpfulPropItem.h"

namespace Game {

/// Shown while a booster is aimed: it darkens all but the board, says what the booster does, and hands the next tap to
/// the board's input. It closes once the booster is used, or when the tap meets no piece.
class MatchPropMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MatchPropMediator";

    MatchPropMediator() : FairyBase(NAME) {}

    /// The position is that of the bar's button, on the UI's root.
    void SetData(int helpfulPropID, Vec2 propItemPosition);

    void GetMediatorData() override;
    std::string SetPackageName() const override;
    std::string GetViewComponentName() const override { return NAME; }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void OnClickBackgroundMask();

    Own<MatchHelpfulPropItem> _matchHelpfulPropItem;
    int _currentHelpfulPropID = 0;
    Vec2 _helpfulPropItemPosition;
    /// The tutorial has a mask of its own.
    bool _isShowingBeginnerTutorial = false;
};

}  // namespace Game

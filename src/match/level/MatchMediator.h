#pragma once

#include <memory>

#include "core/ui/FairyBase.h"
#include "engine/base/Math.h"
#include "engine/base/Task.h"

namespace Game {

/// The screen round the board: level, steps, targets, boosters, the mascot with its meter, and the cheer for a pass.
/// The match module makes a new one for each attempt.
class MatchMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "MatchMediator";

    MatchMediator();
    ~MatchMediator() override;
    /// None while it is not open.
    static Ref<MatchMediator> Find();

    /// The cheer, at whose end the level flow turns the steps that are left into specials.
    Task PlayPassCurrentInstanceAnimation();

    // Where things fly from and to, in screen pixels from the bottom left.
    /// The origin for what is no target.
    Vec3 GetCollectionWorldPosition(int collectionID) const;
    Vec3 GetCollectedCoinPosition() const;
    Vec3 GetLeftStepsPosition() const;
    Vec3 GetImmortalMagicHolderPosition() const;

    /// "HelpfulPropItem_2" is the third booster.
    Ref<UI::Widget> GetUIWidgetByName(std::string_view widgetName) const override;
};

}  // namespace Game

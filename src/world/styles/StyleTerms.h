#pragma once

#include <string>

#include "core/types/ResourceType.h"

namespace Game {

/// What a style asks of the player at this moment: its row of the table beside what they own. A style without a row
/// asks nothing.
struct StyleTerms {
    static StyleTerms Of(int optionId);

    /// A style is paid for once.
    int Due() const { return isBought ? 0 : moneyAmount; }
    bool NeedsAd() const { return isAdOption && !isBought; }
    bool CanPay() const;

    std::string icon;  ///< its address
    ResourceType moneyType{};
    int moneyAmount = 0;
    bool isAdOption = false;
    bool isSpecial = false;  ///< a scene package: the room store sells it, or a room gives it
    bool isRoomReward = false;
    bool isBought = false;
};

}  // namespace Game

#pragma once

#include "economy/shop/OfferPanel.h"

namespace Game {

/// The panel of a raffle. A draw is paid, granted and saved in the frame of the press; then the panel plays how it
/// comes about, and only the prize's window waits for that.
class RafflePanel : public OfferPanel {
public:
    using OfferPanel::OfferPanel;

    std::string SetPackageName() const override { return "Panel_Raffle"; }

protected:
    /// From now on a tap anywhere cuts the play short.
    void BeginPlay();
    /// Jumps to its end, which calls `EndPlay`.
    virtual void CutShort() = 0;
    /// Closes the panel and opens the window of the prize.
    void EndPlay();
};

}  // namespace Game

#pragma once

#include "furnish/windows/FurnishWindow.h"

namespace Game {

/// Names the room that has opened.
class FurnishUnlockWindow final : public FurnishWindow {
public:
    FurnishUnlockWindow() : FurnishWindow("FurnishTipsWindow", Closing::Silent) {}

    void SetData(int roomId);
};

}  // namespace Game

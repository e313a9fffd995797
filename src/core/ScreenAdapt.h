#pragma once

#include "core/Singleton.h"

namespace Game {

/// Whether the screen has a cut-out, measured once at start-up. One for the run.
class ScreenAdapt : public Singleton<ScreenAdapt> {
public:
    void Init();

    /// What `Init` found.
    bool HasCutOut() const { return _isHaveBang; }
    /// The safe area's left edge in screen pixels; 0 without a cut-out there.
    float BangWidth() const { return _bangWidth; }

    /// Always true: the match screen keeps its margin on every device.
    bool IsHaveBang = true;

private:
    bool _isHaveBang = false;
    float _bangWidth = 0;
};

}  // namespace Game

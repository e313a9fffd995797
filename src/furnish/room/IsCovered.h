#pragma once

#include "engine/ui/Root.h"

namespace Game {

/// Whether a window, an ad or another panel lies over the middle of this one.
inline bool IsCovered(const UI::Widget& panel) {
    const Ref<UI::Widget> top = UI::Root::Instance().ObjectAt(panel.LocalToGlobal(panel.Size() / 2));
    return !top || !top->IsWithin(panel);
}

}  // namespace Game

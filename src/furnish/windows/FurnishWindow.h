#pragma once

#include <string>

#include "core/events/EventCenter.h"
#include "core/ui/RequireChild.h"
#include "core/ui/popups/ZoomingWindow.h"
#include "furnish/FurnishPackage.h"

namespace Game {

/// What the rooms' windows share. Some open far from a room, so each keeps the package loaded while it shows. The
/// module opens one, and calls `OnDestroy` and disposes it when it has left the stage.
class FurnishWindow : public ZoomingWindow {
public:
    virtual void OnDestroy();

protected:
    enum class Closing { Silent, Announced };

    /// An announced closing raises `UICommon_CloseWindowPanel` with the component's name.
    FurnishWindow(std::string component, Closing closing);

    template <class T = UI::Widget>
    Ref<T> Part(std::string_view name) const {
        return RequireChild<T>(Content(), name);
    }
    /// Hides the window, which leaves the ad the screen.
    void WatchAd(ADType type, int argument);

private:
    std::string component_;
    Closing closing_;
};

}  // namespace Game

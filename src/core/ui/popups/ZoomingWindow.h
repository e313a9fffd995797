#pragma once

#include "core/Prelude.h"
#include "engine/ui/Window.h"

namespace Game {

/// A window that springs up from its centre, and that shrinks, fades and then disposes itself when it is hidden.
class ZoomingWindow : public UI::Window {
protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    /// The hide animation has ended and the window has been disposed.
    virtual void OnGone() {}

private:
    void FinishHiding();
};

}  // namespace Game

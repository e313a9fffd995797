/*
 * Tweens the scale on showing, and the scale and alpha together on hiding. The end of the fade
 * hides and disposes the window and calls OnGone last, so overrides run on a disposed window.
 */
#include "core/ui/popups/ZoomingWindow.h"

#include "engine/ui/WidgetTweens.h"

namespace Game {

void ZoomingWindow::DoShowAnimation() {
    SetAlpha(1);
    SetScale({0.9f, 0.9f});
    SetPivot({0.5f, 0.5f});
    UI::TweenScale(this, {1, 1}, 0.25).WithEase(Ease::BackInOut).OnComplete(Bind(this, &ZoomingWindow::OnShown));
}

void ZoomingWindow::DoHideAnimation() {
    UI::TweenScale(this, {0.8f, 0.8f}, 0.15);
    UI::TweenAlpha(this, 0.3f, 0.15).OnComplete(Bind(this, &ZoomingWindow::FinishHiding));
}

void ZoomingWindow::FinishHiding() {
    HideImmediately();
    Dispose();
    OnGone();
}

}  // namespace Game

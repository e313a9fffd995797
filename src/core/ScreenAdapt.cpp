/*
 * Infers a cut-out from a safe area whose width differs from the UI root's.
 */
#include "core/ScreenAdapt.h"

#include "engine/app/Screen.h"
#include "engine/ui/Root.h"

namespace Game {

void ScreenAdapt::Init() {
    const Rect safeArea = Screen::SafeArea();
    _isHaveBang = UI::Root::Instance().Width() != safeArea.width;
    if (_isHaveBang && safeArea.x > 0) _bangWidth = safeArea.x;
}

}  // namespace Game

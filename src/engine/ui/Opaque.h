#pragma once

#include "engine/base/Ref.h"

namespace Engine::UI {

class Widget;

/// For a view on the root that paints every pixel of the screen. While it is shown, unfaded and in its place, nothing
/// below it is drawn: neither other views nor what the cameras see. All of that goes on as before.
void MarkOpaque(const Ref<Widget>& view);

/// The topmost view of which that holds now, if any.
Ref<Widget> TopOpaqueView();

}  // namespace Engine::UI

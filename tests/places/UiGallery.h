#pragma once

#include <string_view>

#include "engine/ui/Component.h"

namespace Engine {

/// The kit and the gallery's own panels, in the run's language.
void AddGalleryPackages();
/// Shows a panel of the gallery in front of the garden.
Ref<UI::Component> ShowGalleryPanel(std::string_view name);

}  // namespace Engine

#pragma once

#include <string>
#include <vector>

#include "assets/pictures/Drawing.h"

namespace ContentBuild {

/// Drawings as they ship: on as few texture pages as they fit on.
struct Pages {
    struct Place {
        int page = 0;
        Engine::Rect uv{0, 0, 1, 1};
    };
    /// Each as a `TexturePage` reads it.
    std::vector<Blob> pages;
    /// One for each drawing, in their order.
    std::vector<Place> places;

    /// Draws and packs them, unless the cache (which may be missing) has done so before. Any thread. Throws with file
    /// and line when one can't be drawn.
    static Pages Of(const std::vector<Drawing>& drawings, Cache* cache);
};

}  // namespace ContentBuild

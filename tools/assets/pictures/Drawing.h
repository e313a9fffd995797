#pragma once

#include <string>
#include <vector>

#include "assets/Content.h"
#include "engine/assets/Sprite.h"
#include "engine/render/Pixels.h"

namespace ContentBuild {

/// One picture of an SVG file, ready to be drawn.
struct Drawing {
    std::string path;  ///< "….png"
    const Source* source = nullptr;
    int line = 0;
    /// A document of its own, exactly as large as the pixels.
    std::string svg;
    int width = 0;
    int height = 0;
    /// It shares no page with others.
    bool alone = false;
    /// It shares pages only with the others of its sheet.
    bool apart = false;
    /// Its page is a large one, to have room for all that is drawn in turns with it.
    bool together = false;
    /// Still without its place on a page.
    Engine::SpriteRecord record;

    /// Any thread. Throws when the library refuses it.
    Engine::Pixels Draw() const;
};

/// The one picture of a file, or all those of a sheet. Faults go to `content`.
std::vector<Drawing> ReadDrawings(const Source& source, Content& content);

}  // namespace ContentBuild

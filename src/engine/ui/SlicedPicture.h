#pragma once

#include "engine/assets/Sprite.h"

namespace Engine {
struct PictureGrid;
}

namespace Engine::UI {

struct Painting;

/// A picture as a UI object holds it: it keeps the pixels after their package has gone.
struct SlicedPicture {
    static SlicedPicture Of(const Picture& picture);

    /// Fills the area. The borders keep their size, or shrink together when the area is too small for them.
    void Paint(const Painting& painting, const Rect& area, Color color) const;
    /// The cells that `Paint` fills; all empty without a picture.
    PictureGrid GridOver(const Rect& area) const;

    PictureRegion region;
    Borders borders;
};

}  // namespace Engine::UI

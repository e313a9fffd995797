#pragma once

#include <string>
#include <vector>

#include "engine/render/Pixels.h"

namespace Engine {

/// Pictures of one size in rows, each with a caption, shrunk until all fit on one page. It keeps them at that size
/// only, and outlasts the runs that they come from.
class ContactSheet {
public:
    /// With 0 columns, as many as make the page about as wide as a screen.
    ContactSheet(int pictureCount, int columns) : pictureCount_(pictureCount), columns_(columns) {}

    void Add(const Pixels& picture, std::string caption);
    /// Needs a run, for the fonts. A single picture is answered as it is.
    Pixels Draw() const;

private:
    struct Cell {
        Pixels picture;
        std::string caption;
    };

    void ChooseLayout(const Pixels& picture);

    int pictureCount_, columns_;
    int shrink_ = 1;
    std::vector<Cell> cells_;
};

}  // namespace Engine

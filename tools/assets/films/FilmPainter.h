#pragma once

#include <map>
#include <string>

#include "assets/films/Film.h"
#include "assets/pictures/Drawing.h"

namespace ContentBuild {

/// Paints the pictures of a film from drawings that it draws only once.
class FilmPainter {
public:
    /// The film must outlast it. Throws when a drawing is refused.
    FilmPainter(const Film& film, const std::vector<const Drawing*>& drawings);

    /// Any thread. What no layer covers is black.
    Engine::Pixels Paint(int picture) const;

private:
    struct Cel {
        Engine::Pixels pixels;
        Engine::SpriteRecord record;
    };
    class Canvas;

    const Film& film_;
    std::map<std::string, Cel> cels_;
};

}  // namespace ContentBuild

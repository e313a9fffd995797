/*
 * Turns the stored lines of paths into pictures, whose order gives GetPicture its index.
 */
#include "engine/assets/Material.h"

#include <sstream>

#include "engine/assets/Bundle.h"

namespace Engine {

void Material::Link() {
    std::istringstream lines(paths_);
    for (std::string path; std::getline(lines, path);) pictures_.push_back(Bundle::Find<Picture>(path));
}

}  // namespace Engine

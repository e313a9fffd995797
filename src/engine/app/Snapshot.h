#pragma once

#include <memory>
#include <string>

#include "engine/render/Batch.h"

namespace Engine {
class Picture;
}  // namespace Engine

/// What the player sees, as quads or as pixels. None of this needs a window or changes the game.
namespace Engine::Snapshot {

/// Fills the batch with the whole picture at the screen's size, without the graphics driver.
void Build(Batch& batch);

/// The whole picture, or that of any batch. Empty, with a console line, when there is no graphics driver.
Pixels Take();
Pixels Take(const Batch& batch);

/// The whole picture as one that a loader can show and `PictureFolder` saves. None without a graphics driver.
std::shared_ptr<Picture> OfScreen();

/// Writes the whole picture as a PNG file. False, with a console line, when that fails.
bool Save(const std::string& path);

}  // namespace Engine::Snapshot

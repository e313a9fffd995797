#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/render/Batch.h"

namespace Engine {
class Camera;
class Picture;
}  // namespace Engine

/// What the player sees, as quads or as pixels. None of this needs a window or changes the game.
namespace Engine::Snapshot {

/// Fills the batch with the whole picture at the screen's size, without the graphics driver.
void Build(Batch& batch);

/// The whole picture, or that of any batch. Empty, with a console line, when there is no graphics driver.
Pixels Take();
Pixels Take(const Batch& batch);

/// What one camera sees, without the UI: opaque and of the window's size. A loader can show it, and `PictureFolder`
/// saves it. None without the camera, or without a graphics driver.
std::shared_ptr<Picture> OfCamera(const Ref<Camera>& camera);
/// The same of the whole picture, with the UI.
std::shared_ptr<Picture> OfScreen();

/// Writes the whole picture as a PNG file. False, with a console line, when that fails.
bool Save(const std::string& path);

}  // namespace Engine::Snapshot

/*
 * Turns a camera's place and half height into one map from the world to the window, which drawing
 * and both point conversions share. On creation the camera enters the lists of `CameraStack` that
 * its authored flags ask for.
 */
#include "engine/scene/Camera.h"

#include <fmt/core.h>

#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneDrawing.h"

namespace Engine {

Camera::Authored Camera::Authored::Read(ComponentReader& reader) {
    Authored authored;
    authored.halfHeight = reader.Number("halfHeight", authored.halfHeight);
    if (authored.halfHeight <= 0) reader.Problem("halfHeight must be above 0");
    // Authored layers replace the default set instead of adding to it: 0 and 3 give the bits 1 and
    // 8, so 9.
    if (reader.Has("layers")) authored.layers = 0;
    for (const float layer : reader.Numbers("layers")) {
        if (layer >= 0 && layer < Layer::Count) {
            authored.layers |= LayerBit(static_cast<int>(layer));
        } else {
            reader.Problem("engine layers run from 0 to 31");
        }
    }
    authored.main = reader.Flag("main");
    authored.stacked = reader.Flag("stacked");
    authored.background = reader.Colour("background", authored.background);
    return authored;
}

Camera::Camera() = default;

void Camera::OnCreated() {
    if (settings_.main) CameraStack::AddMain(this);
    if (settings_.stacked) CameraStack::PutBeforeUI(this);
}

Affine Camera::WorldToScreenMap() const {
    const Vec2 centre = Screen::Size() / 2;
    // Pixels per unit: a window 1080 high and a half height of 5.4 give 540 / 5.4 = 100. The test
    // keeps a half height of 0 from dividing.
    const float scale = settings_.halfHeight > 0 ? centre.y / settings_.halfHeight : 0;
    return Affine::Placement(centre, 0, {scale, scale}) * Affine::Translation(-Owner().Position().XY());
}

Vec2 Camera::WorldToScreen(Vec3 world) const {
    return WorldToScreenMap().Apply(world.XY());
}

Vec3 Camera::ScreenToWorld(Vec2 screen) const {
    const Vec2 world = WorldToScreenMap().Inverse().Apply(screen);
    return {world.x, world.y, 0};
}

void Camera::Draw(Batch& batch) const {
    // The batch's y runs down from the top: at height 1080, y 1080 becomes 0.
    const Affine flip = Affine::Placement({0, Screen::Size().y}, 0, {1, -1});
    DrawScene(batch, settings_.layers, flip * WorldToScreenMap());
}

void Camera::Describe(std::string& out) const {
    out += fmt::format(" half height {} layers {:x}", settings_.halfHeight, settings_.layers);
}

}  // namespace Engine

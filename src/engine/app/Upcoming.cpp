#include "engine/app/Upcoming.h"

#include "engine/app/Window.h"

namespace Engine {
namespace {

/// A second is enough for all that a level or the garden shows. At most the driver's fresh memory makes a frame late.
constexpr std::size_t BytesPerFrame = 1 << 20;

}  // namespace

Upcoming::Textures Upcoming::InSight() {
    const Window* window = Window::Current();
    return window ? window->Drawing().Textures().InSight() : Textures();
}

void Upcoming::BringIn(const Textures& textures) {
    if (const Window* window = Window::Current()) window->Drawing().Textures().BringIn(textures, BytesPerFrame);
}

}  // namespace Engine

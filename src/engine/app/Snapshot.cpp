#include "engine/app/Snapshot.h"

#include "engine/app/Screen.h"
#include "engine/app/Window.h"
#include "engine/base/Guard.h"
#include "engine/io/Files.h"
#include "engine/scene/CameraStack.h"

namespace Engine::Snapshot {

void Build(Batch& batch) {
    batch.Begin(Screen::Size());
    Guard([&] { CameraStack::Draw(batch); });
}

Pixels Take() {
    Batch batch;
    Build(batch);
    return Take(batch);
}

Pixels Take(const Batch& batch) {
    Window* window = Window::ForPictures();
    return window ? window->Drawing().DrawToPixels(batch) : Pixels();
}

bool Save(const std::string& path) {
    const std::string file = Take().EncodePng();
    return !file.empty() && Files::Write(path, file);
}

}  // namespace Engine::Snapshot

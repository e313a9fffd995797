/*
 * Keeps the cameras of a run in two lists, the main ones and the stacked ones, and draws a picture
 * from them. The functions that place a camera first take it out of its list, so it is in there
 * once. `Draw` remembers whether the last picture ended up covered and then tries the UI camera
 * and those after it alone.
 */
#include "engine/scene/CameraStack.h"

#include <algorithm>
#include <span>

#include "engine/app/Screen.h"
#include "engine/base/PerRun.h"
#include "engine/render/Batch.h"

namespace Engine {
namespace {

using Cameras = std::vector<Ref<Camera>>;

struct Stack {
    // `stacked` is filled from `ui`, so `ui` must stay declared before it.
    Stack() : ui(SceneObject::CreateApart("UI camera")->Add<Camera>()), stacked{ui} {
        ui->SetLayers(LayerBit(Layer::UI));
        FitUICamera();
        Screen::OnResize().Add(Bind(scope, [this] { FitUICamera(); }));
    }

    void FitUICamera() const {
        // A window 1080 high at a design scale of 1.5 is 720 design pixels high; `PixelsPerUnit`
        // turns these into units, and half of that is the half height.
        if (ui) ui->SetHalfHeight(Screen::Size().y / Screen::DesignScale() / PixelsPerUnit / 2);
    }

    Ref<Camera> ui;
    Cameras stacked, mains;
    Delegate<Batch&> paintUI;
    bool wasCovered = false;
    Scope scope;
};

/// Takes the camera out of the list, and the destroyed ones with it.
Cameras& Without(Cameras& cameras, const Ref<Camera>& camera) {
    std::erase_if(cameras, [&](const Ref<Camera>& other) { return !other || other == camera; });
    return cameras;
}

}  // namespace

Ref<Camera> CameraStack::Main() {
    const Cameras& mains = PerRun<Stack>().mains;
    // Searches from the back, so when the latest main camera is not running, an earlier one takes
    // its place.
    const auto found = std::find_if(mains.rbegin(), mains.rend(), [](auto& main) { return main && main->IsRunning(); });
    return found == mains.rend() ? nullptr : *found;
}

void CameraStack::AddMain(const Ref<Camera>& camera) {
    Without(PerRun<Stack>().mains, camera).push_back(camera);
}

Ref<Camera> CameraStack::UICamera() {
    return PerRun<Stack>().ui;
}

void CameraStack::PutFirst(const Ref<Camera>& camera) {
    Cameras& stacked = Without(PerRun<Stack>().stacked, camera);
    stacked.insert(stacked.begin(), camera);
}

void CameraStack::PutLast(const Ref<Camera>& camera) {
    Without(PerRun<Stack>().stacked, camera).push_back(camera);
}

void CameraStack::PutBeforeUI(const Ref<Camera>& camera) {
    Cameras& stacked = Without(PerRun<Stack>().stacked, camera);
    // The search must follow the removal, which shifts the list. For the UI camera itself it finds
    // nothing, and the camera goes last.
    stacked.insert(std::find(stacked.begin(), stacked.end(), UICamera()), camera);
}

void CameraStack::SetUIPainter(Delegate<Batch&> painter) {
    PerRun<Stack>().paintUI = std::move(painter);
}

void CameraStack::Draw(Batch& batch) {
    Stack& stack = PerRun<Stack>();
    const Ref<Camera> main = Main();
    const auto drawFrom = [&](Cameras::const_iterator first) {
        // The span points into the list, so nothing that draws here may add or move stacked
        // cameras.
        for (const Ref<Camera>& camera : std::span(first, stack.stacked.cend())) {
            if (!camera || camera == main || !camera->IsRunning()) continue;
            if (camera == stack.ui && stack.paintUI) {
                stack.paintUI(batch);
            } else {
                camera->Draw(batch);
            }
        }
    };

    // A panel that hid the scene in the last picture most likely still does, and then the scene need not be gathered.
    if (stack.wasCovered) {
        drawFrom(std::ranges::find(stack.stacked, stack.ui));
        if (batch.IsCovered()) return;
        // Drops what the attempt has gathered, or the UI would be in the batch twice.
        batch.Begin(batch.Size());
    }
    if (main) {
        batch.SetBackground(main->Background());
        main->Draw(batch);
    }
    drawFrom(stack.stacked.begin());
    stack.wasCovered = batch.IsCovered();
}

}  // namespace Engine

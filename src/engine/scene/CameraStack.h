#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/Camera.h"

namespace Engine {

/// The order in which cameras draw: the main one, then the stacked ones. The UI camera is always among them, and last
/// until it is put elsewhere. Destroyed cameras drop out by themselves.
namespace CameraStack {

/// The youngest running camera that was authored as the main one; none between scenes.
Ref<Camera> Main();
/// Centred on the UI world, with half the height of the UI root. It lasts for the run and is not found in the scene.
Ref<Camera> UICamera();

/// These move a camera that is stacked already.
void PutFirst(const Ref<Camera>& camera);
void PutLast(const Ref<Camera>& camera);
void PutBeforeUI(const Ref<Camera>& camera);

/// What the UI camera does at its turn. The painter draws the objects of the UI layer at their place among the panels
/// by `UICamera()->Draw`; without a painter only these are drawn.
void SetUIPainter(Delegate<Batch&> painter);

/// Adds the whole picture to a batch that has been begun.
void Draw(Batch& batch);

/// For cameras that are created as the main one.
void AddMain(const Ref<Camera>& camera);

}  // namespace CameraStack

}  // namespace Engine

#pragma once

#include "engine/scene/Camera.h"

namespace Engine {

/// Draws what lies below a node, sorted among itself and whatever its engine layer; other nodes are left to their own
/// UI objects. `nodeToTarget` maps the node's space (pixels, y up) to the batch's coordinates.
void DrawBelowNode(Batch& batch, const SceneObject& node, const Affine& nodeToTarget, float alpha, bool greyed = false);

/// Draws the scene's objects of these layers, sorted; nothing that lies below a node.
void DrawScene(Batch& batch, LayerSet layers, const Affine& worldToTarget);

}  // namespace Engine

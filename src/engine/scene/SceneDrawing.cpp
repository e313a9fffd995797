/*
 * Collects the renderers below some objects, sorts them and has them draw into a batch. DrawScene
 * starts from the scene's roots and DrawBelowNode from the children of one node. The walk stops at
 * every node it meets, so what lies below one is drawn only by a call for that node.
 */
#include "engine/scene/SceneDrawing.h"

#include <algorithm>

#include "engine/scene/DrawOrder.h"
#include "engine/scene/SceneTree.h"

namespace Engine {
namespace {

/// Collects the renderers below some objects and draws them in their order. It lives for one camera or node.
class DrawList {
public:
    DrawList(LayerSet layers, const Affine& toTarget) : layers_(layers), toTarget_(toTarget) {}

    void AddFamily(const SceneTree::Family& family, const Affine3& parentToSpace) {
        for (const auto& owned : family) {
            const SceneObject& object = *owned;
            // The object's own flag is enough, since an inactive object ends the walk for all that
            // is below it.
            if (!object.IsActive() || object.Host()) continue;
            const Affine3 toSpace = parentToSpace * object.LocalToParent();
            // The layer decides about this object's renderers alone; its children are visited in
            // either case and may be on other layers.
            if (layers_ & LayerBit(object.EngineLayer())) AddRenderers(object, toSpace);
            AddFamily(object.OwnedChildren(), toSpace);
        }
    }

    bool IsEmpty() const { return items_.empty(); }

    void Draw(Batch& batch, const Affine& worldToTarget, float alpha, bool greyed) {
        const auto before = [](const Item& a, const Item& b) { return a.key < b.key; };
        // Equal keys can't occur, as each holds its place in the list, so the unstable std::sort
        // still keeps scene order. A list that is already in order is not sorted again.
        if (!std::is_sorted(items_.begin(), items_.end(), before)) std::sort(items_.begin(), items_.end(), before);
        for (const Item& item : items_) {
            const Color color = item.renderer->GetColor();
            item.renderer->Draw(batch, {item.toTarget, worldToTarget, color.WithAlpha(color.a * alpha), greyed});
        }
    }

private:
    struct Item {
        std::pair<DrawOrder, std::size_t> key;  // and the place in the scene
        const Renderer* renderer;
        Affine toTarget;
    };

    void AddRenderers(const SceneObject& object, const Affine3& toSpace) {
        for (const auto& component : object.OwnedComponents()) {
            const Renderer* renderer = component->AsRenderer();
            if (!renderer || !renderer->IsRunning() || !renderer->IsShown()) continue;
            // The size before the insertion is the item's place in the scene. Depth comes from z:
            // 5 gives a nearness of -5 and 2 gives -2, so the object at 5 is drawn first.
            items_.push_back(
                {{DrawOrder::Of(*renderer, toSpace.origin.z), items_.size()}, renderer, toTarget_ * toSpace.Flat()});
        }
    }

    LayerSet layers_;
    Affine toTarget_;
    std::vector<Item> items_;
};

}  // namespace

void DrawBelowNode(Batch& batch, const SceneObject& node, const Affine& nodeToTarget, float alpha, bool greyed) {
    DrawList list(~LayerSet{0}, nodeToTarget);
    list.AddFamily(node.OwnedChildren(), {});
    // Renderers also need the way from the world to the target, which leads back into the node's
    // space and on from there. An empty list spares the inverse.
    if (!list.IsEmpty()) list.Draw(batch, nodeToTarget * node.LocalToWorld().Flat().Inverse(), alpha, greyed);
}

void DrawScene(Batch& batch, LayerSet layers, const Affine& worldToTarget) {
    DrawList list(layers, worldToTarget);
    list.AddFamily(SceneTree::Instance().roots, {});
    list.Draw(batch, worldToTarget, 1, false);
}

}  // namespace Engine

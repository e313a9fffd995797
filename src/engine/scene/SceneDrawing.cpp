#include "engine/scene/SceneDrawing.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "engine/scene/Renderer.h"
#include "engine/scene/SceneTree.h"

namespace Engine {
namespace {

/// Back to front, by the layer's id.
constexpr std::array<int, 6> RankOfLayer{2, 0, 1, 3, 4, 5};

/// Collects the renderers below some objects and draws them in their order. It lives for one camera or node.
class DrawList {
public:
    DrawList(LayerSet layers, const Affine& toTarget) : layers_(layers), toTarget_(toTarget) {}

    void AddFamily(const SceneTree::Family& family, const Affine3& parentToSpace) {
        for (const auto& owned : family) {
            const SceneObject& object = *owned;
            if (!object.IsActive() || object.Host()) continue;
            const Affine3 toSpace = parentToSpace * object.LocalToParent();
            if (layers_ & LayerBit(object.EngineLayer())) AddRenderers(object, toSpace);
            AddFamily(object.OwnedChildren(), toSpace);
        }
    }

    bool IsEmpty() const { return items_.empty(); }

    void Draw(Batch& batch, const Affine& worldToTarget, float alpha) {
        const auto before = [](const Item& a, const Item& b) { return a.key < b.key; };
        if (!std::is_sorted(items_.begin(), items_.end(), before)) std::sort(items_.begin(), items_.end(), before);
        for (const Item& item : items_) {
            const Color color = item.renderer->GetColor();
            item.renderer->Draw(batch, {item.toTarget, worldToTarget, color.WithAlpha(color.a * alpha)});
        }
    }

private:
    struct Item {
        std::tuple<int, int, float, int> key;  // layer, order, nearness, place in the scene
        const Renderer* renderer;
        Affine toTarget;
    };

    void AddRenderers(const SceneObject& object, const Affine3& toSpace) {
        for (const auto& component : object.OwnedComponents()) {
            const Renderer* renderer = component->AsRenderer();
            if (!renderer || !renderer->IsRunning() || !renderer->IsShown()) continue;
            const int rank = RankOfLayer[static_cast<std::size_t>(renderer->GetSortingLayer())];
            const float nearness = std::isnan(toSpace.origin.z) ? 0 : -toSpace.origin.z;  // a sort needs real numbers
            items_.push_back({{rank, renderer->SortingOrder(), nearness, static_cast<int>(items_.size())},
                              renderer,
                              toTarget_ * toSpace.Flat()});
        }
    }

    LayerSet layers_;
    Affine toTarget_;
    std::vector<Item> items_;
};

}  // namespace

void DrawBelowNode(Batch& batch, const SceneObject& node, const Affine& nodeToTarget, float alpha) {
    DrawList list(~LayerSet{0}, nodeToTarget);
    list.AddFamily(node.OwnedChildren(), {});
    if (!list.IsEmpty()) list.Draw(batch, nodeToTarget * node.LocalToWorld().Flat().Inverse(), alpha);
}

void DrawScene(Batch& batch, LayerSet layers, const Affine& worldToTarget) {
    DrawList list(layers, worldToTarget);
    list.AddFamily(SceneTree::Instance().roots, {});
    list.Draw(batch, worldToTarget, 1);
}

}  // namespace Engine

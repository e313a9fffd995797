/*
 * Finds the object under a point and works out the rectangle that a box covers. A pick walks down
 * from the scene's roots and carries the transform to the world along. It takes the point back
 * into each candidate's own units and tests it against `Area` there. The best hit so far is kept
 * with its rank, so a single walk gives the answer.
 */
#include "engine/scene/Box.h"

#include "engine/scene/CameraStack.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/DrawOrder.h"
#include "engine/scene/Renderer.h"
#include "engine/scene/SceneTree.h"

namespace Engine {
namespace {

/// One search of the scene for the foremost box of a kind.
template <class Kind>
class Search {
public:
    Search(Vec2 world, LayerSet layers, bool looksBelowNodes)
        : world_(world), layers_(layers), looksBelowNodes_(looksBelowNodes) {
        Visit(SceneTree::Instance().roots, {}, false);
    }

    Ref<SceneObject> Found() const { return found_; }

private:
    void Visit(const SceneTree::Family& family, const Affine3& parentToWorld, bool isBelowNode) {
        for (const auto& owned : family) {
            SceneObject& object = *owned;
            const bool isNode = object.Host() != nullptr;
            // Skipping an object also skips all that lies below it.
            if (!object.IsActive() || (isNode && !looksBelowNodes_)) continue;
            const Affine3 toWorld = isNode ? object.LocalToWorld() : parentToWorld * object.LocalToParent();
            // Below a node the layers no longer count; a node with none above it still needs its
            // own layer in the set.
            if (isBelowNode || (layers_ & LayerBit(object.EngineLayer()))) Try(object, toWorld);
            Visit(object.OwnedChildren(), toWorld, isBelowNode || isNode);
        }
    }

    void Try(SceneObject& object, const Affine3& toWorld) {
        const Affine flat = toWorld.Flat();
        // A transform that is squashed flat has no inverse to take the point back with.
        if (flat.Determinant() == 0) return;
        for (const auto& component : object.OwnedComponents()) {
            const auto* box = dynamic_cast<const Kind*>(component.Get());
            if (!box || !box->IsRunning() || !box->Area().Contains(flat.Inverse().Apply(world_))) continue;
            const Ref<Renderer> renderer = object.FindBelow<Renderer>();
            const DrawOrder order = renderer ? DrawOrder::Of(*renderer, toWorld.origin.z) : DrawOrder::Unseen();
            // The walk is in scene order, so the later of two equal ones is drawn last.
            const Rank rank{-toWorld.origin.z, order};
            // The z in the rank is negated so that the smaller one wins: z 1 and z 3 give -1 and
            // -3, and the second loses whatever its draw order is.
            if (found_ && rank < best_) continue;
            found_ = &object;
            best_ = rank;
        }
    }

    using Rank = std::pair<float, DrawOrder>;

    Vec2 world_;
    LayerSet layers_;
    bool looksBelowNodes_;
    SceneObject* found_ = nullptr;
    Rank best_;
};

}  // namespace

Box::Authored Box::Authored::Read(ComponentReader& reader) {
    Authored shape{.offset = reader.Vector2("offset")};
    if (reader.Has("size")) shape.size = reader.Vector2("size");
    if (shape.size && (shape.size->x <= 0 || shape.size->y <= 0)) reader.Problem("its size must be above 0");
    return shape;
}

Rect Box::Area() const {
    Vec2 size = shape_.size.value_or(Vec2()), centre = shape_.offset;
    if (const Ref<Renderer> renderer = shape_.size ? nullptr : Owner().FindBelow<Renderer>()) {
        Affine toOwner;
        // Leaves out the owner's own transform, because the area is in the owner's units.
        for (Ref<SceneObject> object = &renderer->Owner(); object != &Owner(); object = object->Parent()) {
            toOwner = object->LocalToParent().Flat() * toOwner;
        }
        const Rect shown = renderer->Bounds();
        const Vec2 across = toOwner.xAxis * shown.width, up = toOwner.yAxis * shown.height;
        // The upright box round a turned rectangle: 4 by 2 after a quarter turn has across (0, 4)
        // and up (-2, 0), which gives 2 by 4.
        size = {std::abs(across.x) + std::abs(up.x), std::abs(across.y) + std::abs(up.y)};
        centre += toOwner.Apply(shown.Centre());
    }
    return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

Ref<SceneObject> Picking::FlatAt(Vec2 world) {
    return Search<FlatBox>(world, ~LayerSet{0}, false).Found();
}

Ref<SceneObject> Picking::BodyAt(const Ref<Camera>& camera, Vec2 screen) {
    if (!camera) return {};
    return Search<BodyBox>(camera->ScreenToWorld(screen).XY(), camera->Layers(), camera == CameraStack::UICamera())
        .Found();
}

}  // namespace Engine

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Space.h"

namespace Engine {

/// Engine layers, 0 to 31, say which camera draws an object.
namespace Layer {
inline constexpr int Default = 0;
inline constexpr int Unpicked = 2;
inline constexpr int UI = 5;
inline constexpr int WorldTop = 10;
inline constexpr int Effect = 13;
inline constexpr int Count = 32;
}  // namespace Layer

/// What stays the same when an object gets another parent.
enum class Keep { World, Local };
enum class When { Now, EndOfFrame };

/// The UI object that a node stands for. The scene knows no more of the UI than this.
class NodeHost {
public:
    /// From the node's space (pixels, y up, zero at the top left corner) to the UI world.
    virtual Affine NodeToUIWorld() const = 0;

protected:
    ~NodeHost() = default;
};

/// A named thing in the scene, with a placement, components and children. Its parent or the scene owns it; everybody
/// else holds a `Ref`. It goes by `DestroyLater` or `DestroyNow`, with its parent, or with its scene unless it
/// survives.
class SceneObject final : public Object {
public:
    /// A new active object, the last one of its parent or of the scene root.
    static Ref<SceneObject> Create(std::string name = {}, const Ref<SceneObject>& parent = {});
    /// The node of a UI object. Its world placement is its host's, no camera draws what is below it, and neither a
    /// scene load nor the end of its parent destroys it: the host does, before it goes itself.
    static Ref<SceneObject> CreateNode(std::string name, NodeHost& host);
    /// An object outside the scene, which is neither found nor drawn and lasts over scene loads.
    static Ref<SceneObject> CreateApart(std::string name);
    /// The UI object whose node this is; `nullptr` for all other objects.
    NodeHost* Host() const { return host_; }

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    int EngineLayer() const { return layer_; }
    void SetEngineLayer(int layer);
    void SetEngineLayerWithChildren(int layer);
    std::int32_t InstanceId() const { return instanceId_; }

    /// The object's own flag.
    bool IsActive() const { return active_; }
    /// It and all its parents are active.
    bool IsActiveInScene() const { return activeInScene_; }
    void SetActive(bool active);

    /// A survivor stays over scene loads with its children; it moves to the scene root when its parent goes with a
    /// scene.
    bool Survives() const { return survives_; }
    void SetSurvives(bool survives = true) { survives_ = survives; }

    // Family.

    Ref<SceneObject> Parent() const { return parent_; }
    /// Makes it the last child of `parent`, or of the scene root for none. A parent from below itself is refused with a
    /// console line.
    void SetParent(const Ref<SceneObject>& parent, Keep keep = Keep::World);
    int SiblingIndex() const;
    /// An index beyond the ends counts as that end.
    void SetSiblingIndex(int index);
    int ChildCount() const { return static_cast<int>(children_.size()); }
    /// A copy of the list, safe to walk while children come and go.
    std::vector<Ref<SceneObject>> Children() const;
    /// Nodes are spared.
    void DestroyChildren(When when = When::EndOfFrame);
    /// Moves all children to the scene root with their local values. No hook runs before the last one is there.
    void ReleaseChildren();

    // These find inactive objects too; `Scenes` searches the whole scene.

    Ref<SceneObject> ChildAt(int index) const;
    /// A direct child, or with "A/B" a child's child.
    Ref<SceneObject> Child(std::string_view path) const;
    /// This object first, then depth first.
    Ref<SceneObject> Descendant(std::string_view name);

    // Placement. Angles are degrees, applied about z, then x, then y.

    Vec3 LocalPosition() const { return position_; }
    void SetLocalPosition(Vec3 position) { position_ = position; }
    /// Reads back what was set, unwrapped.
    Vec3 LocalAngles() const { return angles_; }
    void SetLocalAngles(Vec3 angles) { angles_ = angles; }
    Quat LocalRotation() const { return Quat::FromAngles(angles_); }
    void SetLocalRotation(Quat rotation) { angles_ = rotation.Angles(); }
    Vec3 LocalScale() const { return scale_; }
    void SetLocalScale(Vec3 scale) { scale_ = scale; }

    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Vec3 Angles() const;
    void SetAngles(Vec3 angles);
    Quat Rotation() const;
    void SetRotation(Quat rotation);
    /// The product of all scales up to the root.
    Vec3 WorldScale() const;
    /// Turns about an axis of the object's own space.
    void Turn(Vec3 axis, float degrees);

    /// From now on its angle about y is a heading: it reads back as before, but turns neither it nor its children.
    void KeepFacingViewer() { facesViewer_ = true; }

    Affine3 LocalToParent() const {
        return Affine3::Placement(position_, {angles_.x, facesViewer_ ? 0 : angles_.y, angles_.z}, scale_);
    }
    /// Below a node the world is the UI world.
    Affine3 LocalToWorld() const;
    Vec3 ToWorld(Vec3 local) const { return LocalToWorld().Apply(local); }
    Vec3 ToLocal(Vec3 world) const { return LocalToWorld().ApplyInverse(world); }

    // Components.

    /// On an active object the component is created and enabled inside the call.
    template <std::derived_from<Component> T, class... Args>
    Ref<T> Add(Args&&... args) {
        Own<T> component = MakeOwn<T>(std::forward<Args>(args)...);
        const Ref<T> added = component;
        Attach(std::move(component));
        return added;
    }
    void Attach(Own<Component> component);

    template <class T>
    Ref<T> Find() const {
        for (const auto& component : components_) {
            if (T* found = dynamic_cast<T*>(component.Get())) return found;
        }
        return {};
    }
    /// The first on this object or below it, depth first; on inactive objects too.
    template <class T>
    Ref<T> FindBelow() const {
        Ref<T> found = Find<T>();
        for (auto child = children_.begin(); !found && child != children_.end(); ++child) {
            found = (*child)->template FindBelow<T>();
        }
        return found;
    }
    /// All on this object and below it, in the same order.
    template <class T>
    std::vector<Ref<T>> FindAllBelow() const {
        std::vector<Ref<T>> all;
        Collect(all);
        return all;
    }

    /// The lists themselves, for walks during which no game code runs.
    const std::vector<Own<SceneObject>>& OwnedChildren() const { return children_; }
    const std::vector<Own<Component>>& OwnedComponents() const { return components_; }

private:
    friend class Component;
    using Family = std::vector<Own<SceneObject>>;

    explicit SceneObject(std::string name);
    void OnDestroying() override;
    /// Hands the object to its new owner; hooks are left to `UpdateActivity`.
    static SceneObject& Join(Own<SceneObject> object, SceneObject* parent, Family& siblings);
    Own<SceneObject> Leave();
    void UpdateActivity();
    void MarkActivity(std::vector<Ref<Component>>& touched);
    static void Settle(const std::vector<Ref<Component>>& touched);
    bool HasTurnedParent() const;

    template <class T>
    void Collect(std::vector<Ref<T>>& all) const {
        for (const auto& component : components_) {
            if (T* found = dynamic_cast<T*>(component.Get())) all.emplace_back(found);
        }
        for (const auto& child : children_) child->Collect(all);
    }

    std::string name_, tag_;
    SceneObject* parent_ = nullptr;
    Family* siblings_ = nullptr;  // the list that owns this object
    NodeHost* host_ = nullptr;
    Family children_;
    std::vector<Own<Component>> components_;
    Vec3 position_, angles_, scale_{1, 1, 1};
    std::int32_t instanceId_;
    std::uint8_t layer_ = Layer::Default;
    bool active_ = true;
    bool activeInScene_ = true;
    bool survives_ = false;
    bool facesViewer_ = false;
};

}  // namespace Engine

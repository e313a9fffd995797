/*
 * Keeps the tree of scene objects: who owns whom, what is active and where things are. The list
 * behind siblings_ owns an object and parent_ points back up; Join and Leave change both together,
 * and SetParent moves an object by one after the other. Whether all objects above are active is
 * cached in activeInScene_, so a change first marks the family and gathers the components
 * concerned, and only then settles them, which may run hooks. Placement is stored relative to the
 * parent, and world values are worked out up the chain as far as a node, whose host supplies them.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/base/InstanceId.h"
#include "engine/scene/SceneTree.h"

namespace Engine {
namespace {

/// From the back, where short-lived objects are.
auto PlaceOf(SceneTree::Family& family, const SceneObject* object) {
    // The base of a reverse iterator lies one past its element, hence the step back. The object
    // must be in the family, or that step would leave the list.
    const auto found = std::find_if(family.rbegin(), family.rend(), [&](auto& other) { return other.Get() == object; });
    return std::prev(found.base());
}

// A parent scaled to zero can't be divided out, so the value stays: 6 by 2 gives 3, and 6 by 0
// gives 6.
float Quotient(float a, float b) {
    return b == 0 ? a : a / b;
}

}  // namespace

SceneObject::SceneObject(std::string name) : name_(std::move(name)), instanceId_(NewInstanceId()) {}

Ref<SceneObject> SceneObject::Create(std::string name, const Ref<SceneObject>& parent) {
    Family& siblings = parent ? parent->children_ : SceneTree::Instance().roots;
    SceneObject& object = Join(Own<SceneObject>(new SceneObject(std::move(name))), parent.Get(), siblings);
    // Set directly, without settling anything, because a new object has no components yet.
    object.activeInScene_ = !parent || parent->activeInScene_;
    return &object;
}

Ref<SceneObject> SceneObject::CreateNode(std::string name, NodeHost& host) {
    const Ref<SceneObject> node = Create(std::move(name));
    node->host_ = &host;
    node->layer_ = Layer::UI;
    return node;
}

Ref<SceneObject> SceneObject::CreateApart(std::string name) {
    return &Join(Own<SceneObject>(new SceneObject(std::move(name))), nullptr, SceneTree::Instance().apart);
}

// Hooks may change both lists during the loop, so each round looks at the front afresh and no
// iterator is kept. Components go before children. A child with a host moves to the scene root
// instead, since its host decides when it ends.
void SceneObject::OnDestroying() {
    // Each of these takes itself out of its list, unless it is in its own hook already and has destroyed us from there.
    while (!components_.empty() || !children_.empty()) {
        if (!components_.empty()) {
            Component& component = *components_.front();
            component.IsDying() ? void(components_.erase(components_.begin())) : component.DestroyNow();
        } else if (SceneObject& child = *children_.front(); child.IsDying()) {
            child.Leave();
        } else if (child.host_) {
            child.SetParent(nullptr, Keep::Local);
        } else {
            child.DestroyNow();
        }
    }
    host_ = nullptr;
    // When the parent's loop has already taken this object out, siblings_ is null and there is
    // nothing left to leave.
    if (siblings_) Leave();
}

void SceneObject::SetEngineLayer(int layer) {
    if (layer < 0 || layer >= Layer::Count) return Console::Error("\"{}\": there is no engine layer {}", name_, layer);
    layer_ = static_cast<std::uint8_t>(layer);
}

void SceneObject::SetEngineLayerWithChildren(int layer) {
    SetEngineLayer(layer);
    // The layer was refused, so the children are not tried and the console gets one line instead
    // of one for each of them.
    if (layer_ != layer) return;
    for (const auto& child : children_) child->SetEngineLayerWithChildren(layer);
}

void SceneObject::SetActive(bool active) {
    active_ = active;
    UpdateActivity();
}

void SceneObject::UpdateActivity() {
    // All flags first: a hook then sees the whole family as it will be.
    std::vector<Ref<Component>> touched;
    MarkActivity(touched);
    Settle(touched);
}

void SceneObject::MarkActivity(std::vector<Ref<Component>>& touched) {
    const bool active = active_ && (!parent_ || parent_->activeInScene_);
    // An unchanged value ends the walk: the flags below depend on this one and their own, so they
    // still hold. Activating an object below an inactive parent thus touches no component.
    if (std::exchange(activeInScene_, active) == active) return;
    touched.insert(touched.end(), components_.begin(), components_.end());
    for (const auto& child : children_) child->MarkActivity(touched);
}

void SceneObject::Settle(const std::vector<Ref<Component>>& touched) {
    for (const auto& component : touched) {
        // A hook that ran earlier in this loop may have destroyed the component, which leaves its
        // Ref empty.
        if (component) component->Settle();
    }
}

void SceneObject::Attach(Own<Component> component) {
    if (!component || IsDying()) return;
    // The owner must be known before Settle, which may run the component's hooks.
    component->owner_ = this;
    components_.emplace_back(std::move(component))->Settle();
}

SceneObject& SceneObject::Join(Own<SceneObject> object, SceneObject* parent, Family& siblings) {
    object->parent_ = parent;
    object->siblings_ = &siblings;
    return *siblings.emplace_back(std::move(object));
}

// Takes the object out of its list and hands ownership to the caller. The pointer is moved out
// before the erase, so the object outlives its place. It must be in a list, as siblings_ is used
// unchecked.
Own<SceneObject> SceneObject::Leave() {
    const auto place = PlaceOf(*siblings_, this);
    Own<SceneObject> self = std::move(*place);
    std::exchange(siblings_, nullptr)->erase(place);
    parent_ = nullptr;
    return self;
}

void SceneObject::SetParent(const Ref<SceneObject>& parent, Keep keep) {
    if (IsDying()) return;
    // Starts with the new parent itself, so an object can't become its own child either.
    for (const SceneObject* above = parent.Get(); above; above = above->parent_) {
        if (above == this) return Console::Error("\"{}\" can't become a child of \"{}\"", name_, parent->name_);
    }
    Family& siblings = parent ? parent->children_ : SceneTree::Instance().roots;
    // World values need no care if the parent stays the same, which only moves the object to the
    // end, or if a host supplies them.
    if (keep == Keep::Local || host_ || parent == parent_) {
        Join(Leave(), parent.Get(), siblings);
    } else {
        // Read before the move, because they are worked out through the old parent.
        const Vec3 position = Position(), angles = Angles(), scale = WorldScale();
        Join(Leave(), parent.Get(), siblings);
        SetPosition(position);
        SetAngles(angles);
        const Vec3 above = parent ? parent->WorldScale() : Vec3{1, 1, 1};
        // The local scale is what remains after the new parent's: a world scale of 6 below a
        // parent of 2 becomes 3.
        scale_ = {Quotient(scale.x, above.x), Quotient(scale.y, above.y), Quotient(scale.z, above.z)};
    }
    // Comes last, so that hooks find the object in its new place.
    UpdateActivity();
}

void SceneObject::ReleaseChildren() {
    std::vector<Ref<Component>> touched;
    // The list is emptied first, and all children are marked before any is settled. With no parent
    // left, a child's own flag alone decides whether it is active in the scene, even if this
    // object is inactive.
    for (auto& child : std::exchange(children_, {})) {
        Join(std::move(child), nullptr, SceneTree::Instance().roots).MarkActivity(touched);
    }
    Settle(touched);
}

int SceneObject::SiblingIndex() const {
    return siblings_ ? static_cast<int>(PlaceOf(*siblings_, this) - siblings_->begin()) : 0;
}

void SceneObject::SetSiblingIndex(int index) {
    if (!siblings_) return;
    const auto from = PlaceOf(*siblings_, this);
    const auto to = siblings_->begin() + std::clamp(index, 0, static_cast<int>(siblings_->size()) - 1);
    // Shifts only what lies between the two places. In A B C D, moving A to 2 gives B C A D, and
    // moving D to 1 gives A D B C.
    from < to ? std::rotate(from, from + 1, to + 1) : std::rotate(to, from, from + 1);
}

std::vector<Ref<SceneObject>> SceneObject::Children() const {
    return {children_.begin(), children_.end()};
}

void SceneObject::DestroyChildren(When when) {
    for (const auto& child : Children()) {
        // Destroying one child may run hooks that destroy another in the copied list, so each Ref
        // is tested.
        if (child && !child->host_) when == When::Now ? child->DestroyNow() : child->DestroyLater();
    }
}

Ref<SceneObject> SceneObject::ChildAt(int index) const {
    return index >= 0 && index < ChildCount() ? children_[index].Get() : nullptr;
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const {
    const auto slash = path.find('/');
    for (const auto& child : children_) {
        if (child->name_ != path.substr(0, slash)) continue;
        if (slash == path.npos) return child;
        // If the rest of the path fails here, the loop goes on to later children of the same name.
        // With two children A, "A/B" is found even if only the second has a B.
        if (const auto found = child->Child(path.substr(slash + 1))) return found;
    }
    return {};
}

Ref<SceneObject> SceneObject::Descendant(std::string_view name) {
    if (name_ == name) return this;
    for (const auto& child : children_) {
        if (const auto found = child->Descendant(name)) return found;
    }
    return {};
}

Affine3 SceneObject::LocalToWorld() const {
    // A node's own placement and its parents don't count here; the host's map stands for the whole
    // chain.
    if (host_) return Affine3::FromFlat(host_->NodeToUIWorld());
    return parent_ ? parent_->LocalToWorld() * LocalToParent() : LocalToParent();
}

Vec3 SceneObject::Position() const {
    if (host_) return LocalToWorld().origin;
    return parent_ ? parent_->ToWorld(position_) : position_;
}

void SceneObject::SetPosition(Vec3 position) {
    position_ = parent_ ? parent_->ToLocal(position) : position;
}

Quat SceneObject::Rotation() const {
    if (host_) {
        // A mirrored node counts as scaled by -1 along x, so its y axis tells the turn.
        const Vec2 up = host_->NodeToUIWorld().yAxis;
        // An up of (0, 1) gives 0 degrees and one of (-1, 0) gives 90.
        return Quat::About({0, 0, 1}, Degrees(std::atan2(-up.x, up.y)));
    }
    return parent_ ? parent_->Rotation() * LocalRotation() : LocalRotation();
}

void SceneObject::SetRotation(Quat rotation) {
    // A world rotation is the parent's times the local one, so the parent's inverse goes in front.
    SetLocalRotation(parent_ ? parent_->Rotation().Inverse() * rotation.Normalised() : rotation);
}

bool SceneObject::HasTurnedParent() const {
    return parent_ && parent_->Rotation() != Quat();
}

Vec3 SceneObject::Angles() const {
    // Below an unturned parent the stored angles are given back as they were set, so 370 stays 370
    // and does not pass through a quaternion.
    return host_ || HasTurnedParent() ? Rotation().Angles() : angles_;
}

void SceneObject::SetAngles(Vec3 angles) {
    HasTurnedParent() ? SetRotation(Quat::FromAngles(angles)) : SetLocalAngles(angles);
}

Vec3 SceneObject::WorldScale() const {
    if (host_) {
        const Affine map = host_->NodeToUIWorld();
        // A mirrored map has a negative determinant, and the sign is put on x. With an x axis of
        // length 2 that gives -2 for x, while z takes the plain 2.
        return {std::copysign(map.xAxis.Length(), map.Determinant()), map.yAxis.Length(), map.xAxis.Length()};
    }
    return parent_ ? parent_->WorldScale() * scale_ : scale_;
}

void SceneObject::Turn(Vec3 axis, float degrees) {
    // Multiplying on the right makes the axis one of the object's own space; on the left it would
    // be the parent's.
    SetLocalRotation(LocalRotation() * Quat::About(axis, degrees));
}

}  // namespace Engine

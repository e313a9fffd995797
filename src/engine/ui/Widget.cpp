/*
 * Keeps a UI object's box, visibility and place in the tree, and does the drawing and hit testing
 * that rest on them. Changes of place and size end in Reshape, which stores the values, calls the
 * hooks and then tells the followers. ToParent folds box, pivot, scale, rotation and the parent's
 * scrolling into one map; drawing and hit testing both use it, so what is seen and what is touched
 * agree. Changes of visibility go through OnShownChanged, which informs the parent and switches
 * the node.
 */
#include "engine/ui/Widget.h"

#include <algorithm>

#include "engine/base/PerRun.h"
#include "engine/render/Batch.h"
#include "engine/scene/SceneDrawing.h"
#include "engine/ui/Group.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

/// Between a node's space and its object's: the same pixels, y turned over.
constexpr Affine FlipY = Affine::Scaling({1, -1});

}  // namespace

Engine::Paint Painting::With(Color color) const {
    return {.tint = color.WithAlpha(color.a * alpha), .grey = greyed ? 1.0f : 0.0f};
}

Widget::Widget() : node_(SceneObject::CreateNode({}, *this)) {}

Widget::~Widget() {
    DestroyNow();  // for one whose constructor has thrown
}

// Leaves the parent first, while node and handlers still exist for OnLeftParent, and the toolkit
// last, since that owns the object. There may be no toolkit any more, hence the test.
void Widget::OnDestroying() {
    RemoveFromParent();
    if (node_) node_->DestroyNow();
    for (TouchHandlers* handlers : {&touchBegin_, &touchMove_, &touchEnd_, &click_}) handlers->Clear();
    if (Toolkit* toolkit = FindPerRun<Toolkit>()) toolkit->Release(*this);
}

void Widget::SetName(std::string name) {
    name_ = std::move(name);
    if (node_) node_->SetName(name_.empty() ? kindName_ : name_);
}

void Widget::SetKindName(std::string name) {
    kindName_ = std::move(name);
    SetName(name_);
}

Ref<Component> Widget::Parent() const {
    return parent_;
}

// parent_ is cleared before any hook runs, so a second call from inside one returns at once.
// OnLeftParent comes last because an override may run handlers that dispose the object.
void Widget::RemoveFromParent() {
    if (!parent_) return;
    Component& parent = *std::exchange(parent_, nullptr);
    std::erase(parent.children_, this);
    parent.OnChildrenChanged();
    if (node_ && !IsDisposed()) node_->SetParent(nullptr, Keep::Local);
    // A group it has left can no longer hide it, so the state of its node is worked out again.
    if (std::exchange(group_, nullptr)) OnShownChanged();
    OnLeftParent();
}

bool Widget::IsWithin(const Widget& other) const {
    return this == &other || (parent_ && parent_->IsWithin(other));
}

void Widget::SetSortingOrder(int order) {
    if (std::exchange(sortingOrder_, order) != order && parent_) parent_->AddChild(this);
}

void Widget::SetPosition(Vec2 position) {
    Reshape(position, size_);
}

void Widget::SetSize(Vec2 size) {
    size = {std::max(size.x, 0.0f), std::max(size.y, 0.0f)};
    if (size == size_) return;
    if (fullSize_ && size != Root::Instance().Size()) fullSize_ = false;
    // The fixed point, from 0 to 1 across the box, stays in place. With 0.5, no anchor and a width
    // going from 100 to 140, x shifts by (0 - 0.5) * 40 = -20, so the middle does not move.
    const Vec2 fixed = relations_.FixedPoint(centred_ ? Vec2{0.5f, 0.5f} : AnchorPoint());
    const Vec2 shift = (AnchorPoint() - fixed) * (size - size_);
    relations_.moved_ += shift;
    Reshape(position_ + shift, size);
}

// Both fields are stored before the first hook, so each hook sees the finished box. Values that
// are equal to the old ones call nothing.
void Widget::Reshape(Vec2 position, Vec2 size) {
    const Vec2 by = position - position_;
    const bool moved = std::exchange(position_, position) != position;
    const bool resized = std::exchange(size_, size) != size;
    if (moved) OnMoved(by);
    if (resized) OnResized();
    if (resized && parent_) parent_->OnChildResized(*this);
    if (moved || resized) relations_.TellFollowers();
}

Rect Widget::Box() const {
    const Vec2 corner = position_ - AnchorPoint() * size_;
    return {corner.x, corner.y, size_.x, size_.y};
}

void Widget::SetPivot(Vec2 pivot, bool isAnchor) {
    pivot_ = pivot;
    pivotIsAnchor_ = isAnchor;
    relations_.TellFollowers();
}

void Widget::MakeFullSize() {
    if (inSafeArea_) return KeepInSafeArea();
    SetSize(Root::Instance().Size());
    fullSize_ = true;
}

void Widget::KeepInSafeArea() {
    const Rect area = Root::Instance().SafeArea();
    const Vec2 position = area.Position() + AnchorPoint() * area.Size();
    inSafeArea_ = true;
    fullSize_ = false;
    relations_.moved_ += position - position_;
    relations_.resized_ += area.Size() - size_;
    Reshape(position, area.Size());
}

void Widget::CentreOnRoot() {
    SetPosition((Root::Instance().Size() - size_) / 2 + AnchorPoint() * size_);
    centred_ = true;
}

void Widget::SetVisible(bool visible) {
    if (std::exchange(visible_, visible) != visible) OnShownChanged();
}

// Counts instead of keeping a flag, because several pages can hide the object at once. Each call
// with true needs one with false.
void Widget::HideByPage(bool hide) {
    hidingPages_ += hide ? 1 : -1;
    OnShownChanged();
}

void Widget::OnShownChanged() {
    if (parent_) parent_->OnChildrenChanged();
    if (node_) node_->SetActive(IsShownInParent());
}

bool Widget::IsShownInParent() const {
    return visible_ && hidingPages_ == 0 && (!group_ || group_->IsShownInParent());
}

bool Widget::IsOnScreen() const {
    return IsShownInParent() && (parent_ ? parent_->IsOnScreen() : this == &Root::Instance());
}

void Widget::SetGreyed(bool greyed) {
    if (std::exchange(greyed_, greyed) != greyed) OnGreyedChanged();
}

void Widget::SetEnabled(bool enabled) {
    SetTouchable(enabled);
    SetGreyed(!enabled);
}

Affine Widget::ToParent() const {
    const Vec2 pivot = pivot_ * size_;
    Affine map = Affine::Placement({}, rotation_, {mirrored_ ? -scale_.x : scale_.x, scale_.y});
    // Chosen so that the pivot lands on its place whatever the scale and rotation. At (10, 20)
    // with size 100 x 50, pivot 0.5 and scale 2, the pivot belongs at (60, 45) and the map alone
    // sends it to (100, 50), so the origin is (-40, -5).
    map.origin = (pivotIsAnchor_ ? position_ : position_ + pivot) - map.ApplyToDirection(pivot);
    if (parent_) map.origin -= parent_->scrolled_;
    return map;
}

Affine Widget::ToRoot() const {
    return parent_ ? parent_->ToRoot() * ToParent() : ToParent();
}

Vec2 Widget::LocalToGlobal(Vec2 local) const {
    return LocalToRoot(local) * Root::Instance().ContentScale();
}

Vec2 Widget::GlobalToLocal(Vec2 global) const {
    return RootToLocal(global / Root::Instance().ContentScale());
}

// Read from right to left: turn y down, go to root pixels, put the root's centre at the origin,
// then scale to units with y up again.
Affine Widget::NodeToUIWorld() const {
    return Affine::Scaling(Vec2{1, -1} / PixelsPerUnit) * Affine::Translation(-Root::Instance().Size() / 2) * ToRoot() *
           FlipY;
}

void Widget::Draw(const Painting& parent) const {
    if (!IsShownInParent()) return;
    Painting painting{parent.batch, parent.toGlobal * ToParent(), parent.alpha * alpha_, parent.greyed || greyed_};
    // Groups are not parents in the chain of Draw calls, so their alpha comes in here, through
    // nested groups too: 0.5 in a group of 0.5 gives 0.25.
    for (const Widget* group = group_.Get(); group; group = group->group_.Get()) painting.alpha *= group->alpha_;
    if (painting.alpha <= 0) return;
    Restyle(painting);
    Paint(painting);
    DrawNodeContent(painting);
}

void Widget::DrawNodeContent(const Painting& painting) const {
    const SceneObject* node = node_.Get();
    if (node && std::ranges::any_of(node->OwnedChildren(), [](const auto& child) { return !child->Host(); })) {
        painting.batch.PushMask(nullptr);
        DrawBelowNode(painting.batch, *node, painting.toGlobal * FlipY, painting.alpha, painting.greyed);
        painting.batch.PopMask();
    }
}

PictureGrid Widget::Shape() const {
    return {.xs = {0, 0, size_.x, size_.x}, .ys = {0, 0, size_.y, size_.y}};
}

Widget* Widget::Hit(Vec2 inParent) {
    if (!IsShownInParent() || !TakesTouches()) return nullptr;
    const Affine map = ToParent();
    // A scale of 0 on an axis leaves the map without an inverse, so such an object cannot be hit.
    return map.Determinant() == 0 ? nullptr : HitInside(map.Inverse().Apply(inParent));
}

Widget* Widget::HitInside(Vec2 local) {
    return Rect{0, 0, size_.x, size_.y}.Contains(local) ? this : nullptr;
}

}  // namespace Engine::UI

#include "engine/ui/Component.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/render/Batch.h"
#include "engine/ui/Scroller.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

template <class T>
Ref<T> FindNamed(const std::vector<Own<T>>& list, std::string_view name) {
    const auto found = std::ranges::find_if(list, [&](const Own<T>& one) { return one && one->Name() == name; });
    return found == list.end() ? Ref<T>() : Ref<T>(*found);
}

}  // namespace

Component::Component() = default;

Component::~Component() {
    DestroyNow();
}

void Component::AddChild(const Ref<Widget>& child) {
    if (!child || child->IsDisposed() || IsDisposed()) return;
    if (IsWithin(*child)) return Console::Error("UI object \"{}\" cannot become a child of itself", child->Name());
    if (child->parent_ != this) {
        child->RemoveFromParent();
        // A window's handlers may have disposed either, or found it another place.
        if (!child || child->parent_ || IsDisposed() || IsWithin(*child)) return;
        child->parent_ = this;
    }
    Insert(*child, ChildCount());
    if (child && child->node_) child->node_->SetParent(Node(), Keep::Local);
}

void Component::Insert(Widget& child, int index) {
    std::erase(children_, &child);
    const auto peers = std::ranges::equal_range(children_, child.sortingOrder_, {}, &Widget::sortingOrder_);
    const auto wanted = children_.begin() + std::clamp(index, 0, ChildCount());
    children_.insert(std::clamp(wanted, peers.begin(), peers.end()), &child);
    OnChildrenChanged();
}

void Component::RemoveChild(const Ref<Widget>& child) {
    if (child && child->parent_ == this) child->RemoveFromParent();
}

Ref<Widget> Component::ChildAt(int index) const {
    return index >= 0 && index < ChildCount() ? children_[index] : nullptr;
}

std::vector<Ref<Widget>> Component::Children() const {
    return {children_.begin(), children_.end()};
}

Widget* Component::FindChild(std::string_view name) const {
    const auto found = std::ranges::find(children_, name, &Widget::name_);
    return found == children_.end() || name.empty() ? nullptr : *found;
}

int Component::ChildIndex(const Ref<Widget>& child) const {
    const auto found = std::ranges::find(children_, child.Get());
    return found == children_.end() ? -1 : static_cast<int>(found - children_.begin());
}

void Component::SetChildIndex(const Ref<Widget>& child, int index) {
    if (child && child->parent_ == this) Insert(*child, index);
}

Ref<Controller> Component::GetController(std::string_view name) const {
    return FindNamed(controllers_, name);
}

Ref<Transition> Component::GetTransition(std::string_view name) const {
    return FindNamed(transitions_, name);
}

Ref<Scroller> Component::GetScroller() const {
    return scroller_;
}

void Component::MakeScrolling(Direction direction) {
    if (IsDisposed() || (scroller_ && scroller_->GetDirection() == direction)) return;
    solid_ = clips_ = true;
    scrolled_ = {};
    scroller_ = MakeOwn<Scroller>(*this, direction);
    Toolkit::Instance().AddScroller(*scroller_);
}

void Component::SetPadding(Vec2 padding) {
    padding_ = padding;
    OnResized();  // the room inside has
}

Vec2 Component::Extent() {
    Vec2 extent;
    for (const Widget* child : children_) {
        if (!child->IsShownInParent()) continue;
        const Rect box = child->Box();
        extent = {std::max(extent.x, box.x + box.width), std::max(extent.y, box.y + box.height)};
    }
    return extent + padding_;
}

void Component::RequestLayout() {
    if (!IsDisposed() && !std::exchange(awaitsLayout_, true)) Toolkit::Instance().AwaitLayout(*this);
}

void Component::OnDestroying() {
    // First, so that the handlers of a window still find its children.
    RemoveFromParent();
    transitions_.clear();
    controllers_.clear();
    scroller_.Reset();
    while (!children_.empty()) {
        Widget& child = *children_.back();
        if (!child.outlivesParent) child.Dispose();
        if (child.parent_ == this) child.RemoveFromParent();
    }
    Widget::OnDestroying();
}

bool Component::MaskLetsThrough(Vec2 local) const {
    const Affine map = mask_->ToParent();
    const bool hasShape = mask_->IsShownInParent() && map.Determinant() != 0;
    return (hasShape && mask_->Shape().AlphaAt(map.Inverse().Apply(local)) >= 0.5f) != maskReversed_;
}

void Component::Paint(const Painting& painting) const {
    const Widget* const mask = IsMasked() ? mask_.Get() : nullptr;
    if (mask) {
        const Affine map = painting.toGlobal * mask->ToParent();
        const bool hasShape = mask->IsShownInParent() && map.Determinant() != 0;
        painting.batch.PushMask(std::make_shared<Mask>(hasShape ? Mask{mask->Shape(), map.Inverse(), maskReversed_}
                                                                : Mask{.reversed = maskReversed_}));
    }
    if (clips_) painting.batch.PushClip(painting.toGlobal, {0, 0, Width(), Height()});
    for (const Widget* child : children_) {
        if (child != mask) child->Draw(painting);
    }
    if (mask) painting.batch.PopMask();
    if (clips_) painting.batch.PopClip();
}

Widget* Component::HitInside(Vec2 local) {
    const bool inBox = Widget::HitInside(local);
    if ((clips_ && !inBox) || (IsMasked() && !MaskLetsThrough(local))) return nullptr;
    for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
        if (*child == mask_.Get()) continue;
        if (Widget* hit = (*child)->Hit(local)) return hit;
    }
    return solid_ && inBox ? this : nullptr;
}

}  // namespace Engine::UI

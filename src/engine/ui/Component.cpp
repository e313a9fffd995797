#include "engine/ui/Component.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/render/Batch.h"

namespace Engine::UI {
namespace {

template <class T>
Ref<T> FindNamed(const std::vector<Own<T>>& list, std::string_view name) {
    const auto found = std::ranges::find_if(list, [&](const Own<T>& one) { return one && one->Name() == name; });
    return found == list.end() ? Ref<T>() : Ref<T>(*found);
}

}  // namespace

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

void Component::OnDestroying() {
    // First, so that the handlers of a window still find its children.
    RemoveFromParent();
    transitions_.clear();
    controllers_.clear();
    while (!children_.empty()) {
        Widget& child = *children_.back();
        if (!child.outlivesParent) child.Dispose();
        if (child.parent_ == this) child.RemoveFromParent();
    }
    Widget::OnDestroying();
}

void Component::Paint(const Painting& painting) const {
    if (clips_) painting.batch.PushClip(painting.toGlobal, {0, 0, Width(), Height()});
    for (const Widget* child : children_) child->Draw(painting);
    if (clips_) painting.batch.PopClip();
}

Widget* Component::HitInside(Vec2 local) {
    const bool inBox = Widget::HitInside(local);
    if (clips_ && !inBox) return nullptr;
    for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
        if (Widget* hit = (*child)->Hit(local)) return hit;
    }
    return solid_ && inBox ? this : nullptr;
}

}  // namespace Engine::UI

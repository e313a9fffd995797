#include "engine/ui/TouchRouter.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/ui/Root.h"

namespace Engine::UI {
namespace {

bool Contains(const std::vector<Ref<Widget>>& widgets, const Ref<Widget>& widget) {
    return std::ranges::find(widgets, widget) != widgets.end();
}

}  // namespace

void TouchRouter::Route(Root& root) {
    std::erase_if(fingers_, [](const Finger& finger) { return finger.lifted; });
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase == TouchPhase::Still) continue;
        const Vec2 position = ScreenToGlobal(touch.position);
        const TouchContext context{touch.finger, position, root.ObjectAt(position)};
        touch.phase == TouchPhase::Began ? Begin(root, context) : Continue(root, touch, context);
    }

    if (!Input::IsHovering() && hovered_.empty()) return;
    const Ref<Widget> under = Input::IsHovering() ? root.ObjectAt(ScreenToGlobal(Input::PointerPosition())) : nullptr;
    Replace(hovered_, ChainOf(root, under), &Widget::OnHoverChanged);
}

void TouchRouter::Begin(Root& root, TouchContext context) {
    std::erase_if(fingers_, [&](const Finger& finger) { return finger.id == context.finger; });
    fingers_.push_back({.id = context.finger, .beganOnUI = static_cast<bool>(context.hit)});
    root.HidePopupsAbove(context.hit);

    const Chain chain = ChainOf(root, context.hit);
    fingers_.back().began = fingers_.back().inside = chain;
    ShowPresses();
    Call(chain, &Widget::touchBegin_, context);
}

void TouchRouter::Continue(Root& root, const Touch& touch, TouchContext context) {
    const auto finger = std::ranges::find(fingers_, touch.finger, &Finger::id);
    if (finger == fingers_.end()) return;
    const Chain chain = ChainOf(root, context.hit);
    Chain inside = chain;
    std::erase_if(inside, [&](const Ref<Widget>& widget) { return !Contains(finger->began, widget); });

    finger->lifted = touch.IsOver();
    finger->inside = finger->lifted ? Chain() : inside;
    ShowPresses();
    Call(chain, touch.IsOver() ? &Widget::touchEnd_ : &Widget::touchMove_, context);
    if (touch.phase == TouchPhase::Ended) Click(inside, context);
}

void TouchRouter::ShowPresses() {
    Chain now;
    for (const Finger& finger : fingers_) {
        for (const Ref<Widget>& widget : finger.inside) {
            if (!Contains(now, widget)) now.push_back(widget);
        }
    }
    Replace(pressed_, std::move(now), &Widget::OnPressChanged);
}

bool TouchRouter::IsOverUI(Root& root, int finger) const {
    const auto found = std::ranges::find(fingers_, finger, &Finger::id);
    if (found != fingers_.end()) return found->beganOnUI;
    return static_cast<bool>(root.ObjectAt(ScreenToGlobal(Input::PointerPosition())));
}

TouchRouter::Chain TouchRouter::ChainOf(Root& root, const Ref<Widget>& hit) {
    Chain chain;
    for (Widget* widget = hit.Get(); widget; widget = widget->parent_) chain.emplace_back(widget);
    if (hit && hit == root.modalLayer_) chain.emplace_back(&root);
    return chain;
}

bool TouchRouter::TakesTouches(const Ref<Widget>& widget) {
    // An earlier handler may have disposed it, or told its window to hide.
    for (const Widget* above = widget.Get(); above; above = above->parent_) {
        const auto* window = dynamic_cast<const Window*>(above);
        if (window && (window->IsHiding() || !window->Parent())) return false;
    }
    return static_cast<bool>(widget);
}

void TouchRouter::Call(const Chain& chain, TouchHandlers Widget::* handlers, TouchContext context) {
    for (const Ref<Widget>& widget : chain) {
        if (!TakesTouches(widget)) continue;
        context.handled = widget;
        ((*widget).*handlers).Call(context);
    }
}

void TouchRouter::Click(const Chain& chain, TouchContext context) {
    for (const Ref<Widget>& widget : chain) {
        if (!TakesTouches(widget) || !widget->IsEnabled()) continue;
        context.handled = widget;
        Guard([&] { widget->OnClicked(context); });
        if (widget) widget->click_.Call(context);
    }
}

void TouchRouter::Replace(Chain& set, Chain now, void (Widget::*tell)(bool)) {
    const Chain before = std::exchange(set, std::move(now));
    for (const Ref<Widget>& widget : before) {
        if (widget && !Contains(set, widget)) Guard([&] { ((*widget).*tell)(false); });
    }
    for (const Ref<Widget>& widget : set) {
        if (widget && !Contains(before, widget)) Guard([&] { ((*widget).*tell)(true); });
    }
}

}  // namespace Engine::UI

#include "engine/ui/TouchRouter.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/FinalPress.h"
#include "engine/ui/List.h"
#include "engine/ui/Scroller.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

/// How soon a press follows a click that belongs to the same double click.
constexpr double DoubleClickSeconds = 0.4;
/// The same where it strays: later, what has come up there may well be meant.
constexpr double StrayingDoubleClickSeconds = 0.3;
/// The same for slow hands, where the second click would only close or undo what the first has brought.
constexpr double SlowDoubleClickSeconds = 0.8;

bool Contains(const std::vector<Ref<Widget>>& widgets, const Ref<Widget>& widget) {
    return std::ranges::find(widgets, widget) != widgets.end();
}

bool IsButton(const Ref<Widget>& widget) {
    return static_cast<bool>(widget.As<Button>());
}

}  // namespace

void TouchContext::Capture() const {
    Toolkit::Instance().Touches().Capture(finger, handled);
}

void TouchContext::CancelClick() const {
    Toolkit::Instance().Touches().CancelClick(finger);
}

void TouchContext::EndDoubleClick(bool wouldTakeBack) const {
    Toolkit::Instance().Touches().EndDoubleClick(handled, wouldTakeBack);
}

void Widget::Click() {
    TouchRouter::ClickFromCode(*this);
}

void TouchRouter::Route(Root& root) {
    std::erase_if(fingers_, [](const Finger& finger) { return finger.lifted; });
    FinalPress::Follow();
    const auto touches = Input::Touches();
    for (const Touch& touch : std::vector(touches.begin(), touches.end())) {
        if (touch.phase == TouchPhase::Still) continue;
        const Vec2 position = ScreenToGlobal(touch.position);
        const TouchContext context{touch.finger, position, root.ObjectAt(position)};
        if (touch.IsOver()) FinalPress::NoteRelease();
        if (touch.phase != TouchPhase::Began) {
            Continue(root, touch, context);
        } else if (IsStray(root, context)) {
            Input::Forget(touch.finger);
            FinalPress::NotePress(position, /*isHeard=*/false);
        } else {
            Begin(root, context);
        }
    }

    if (!Input::IsHovering() && hovered_.empty()) return;
    const Ref<Widget> under = Input::IsHovering() ? root.ObjectAt(ScreenToGlobal(Input::PointerPosition())) : nullptr;
    Replace(hovered_, ChainOf(root, under), &Widget::OnHoverChanged);
    if (Input::Wheel() != 0) TurnWheel(hovered_, Input::Wheel());
}

bool TouchRouter::IsStray(Root& root, const TouchContext& press) const {
    const double pause = Clock::GameTime() - lastClick_.time;
    const float distance = (press.position - lastClick_.position).Length() / root.ContentScale();
    if (pause >= SlowDoubleClickSeconds || distance >= HandWidth) return false;
    const Chain chain = ChainOf(root, press.hit);
    if (distance >= FingerWidth) return pause < StrayingDoubleClickSeconds && IsOnNews(root, chain);
    if (pause >= DoubleClickSeconds) {
        if (lastClick_.undoes && Contains(chain, lastClick_.undoes)) return true;
        const Ref<Widget> panel = PanelIn(chain);
        const bool closesAnywhere = panel && !panel->click_.IsEmpty();  // and tells the player so
        return !closesAnywhere && std::ranges::none_of(chain, IsButton) && IsOnNews(root, chain);
    }
    if (!lastClick_.wasOnUI) return IsOnNews(root, chain);
    if (lastClick_.widget && Contains(chain, lastClick_.widget)) return false;
    const auto [list, row] = RowIn(chain);
    const bool isDrawnAnew = list && list == lastClick_.list && row->serial_ > lastClick_.newest;
    return !isDrawnAnew || list->ItemOf(row) != lastClick_.item;
}

bool TouchRouter::IsNew(const Ref<Widget>& panel) const {
    return panel && !Contains(lastClick_.panels, panel);
}

bool TouchRouter::IsOnNews(const Root& root, const Chain& pressed) const {
    const bool isBesideWindow = !pressed.empty() && pressed.front() == root.modalLayer_;
    return IsNew(isBesideWindow ? Ref<Widget>(root.TopModalWindow()) : PanelIn(pressed)) ||
           std::ranges::any_of(root.popups_, [this](const Ref<Window>& popup) { return IsNew(popup); });
}

Ref<Widget> TouchRouter::PanelIn(const Chain& chain) {
    return chain.size() > 1 ? chain[chain.size() - 2] : nullptr;
}

std::pair<Ref<List>, Ref<Widget>> TouchRouter::RowIn(const Chain& chain) {
    for (const Ref<Widget>& widget : chain) {
        if (const Ref<List> list = widget ? widget->Parent().As<List>() : nullptr) return {list, widget};
    }
    return {};
}

void TouchRouter::Remember(const Finger& finger, const Chain& clicked, Vec2 position) {
    const auto answers = [](const Ref<Widget>& widget) {
        return TakesTouches(widget) && widget->parent_ && widget->IsEnabled() &&
               (!widget->click_.IsEmpty() || widget.As<Button>() || widget.As<TextInput>() ||
                dynamic_cast<List*>(widget->parent_));
    };
    const auto answering = std::ranges::find_if(clicked, answers);
    const bool isAnswered = answering != clicked.end() || finger.hasHidden;
    if (!isAnswered && !finger.began.empty() && finger.began.front() == Root::Instance().modalLayer_) return;
    if (isAnswered) FinalPress::NoteAnswer();
    // A panel may go at the press itself, as a tutorial's remark does.
    const Ref<Widget> panel = isAnswered ? nullptr : PanelIn(finger.began);
    lastClick_ = {.time = Clock::GameTime(),
                  .position = position,
                  .wasOnUI = finger.beganOnUI,
                  .widget = answering == clicked.end() ? panel : *answering,
                  .newest = Toolkit::Instance().LastSerial()};
    const auto& panels = Root::Instance().children_;
    std::ranges::copy_if(panels, std::back_inserter(lastClick_.panels), &Widget::IsVisible);
    const auto [list, row] = RowIn(clicked);
    lastClick_.list = list;
    if (list) lastClick_.item = list->ItemOf(row);
}

void TouchRouter::Begin(Root& root, TouchContext context) {
    std::erase_if(fingers_, [&](const Finger& finger) { return finger.id == context.finger; });
    fingers_.push_back({.id = context.finger, .beganOnUI = static_cast<bool>(context.hit), .start = context.position});
    const Ref<TextInput> focused = Toolkit::Instance().focused;
    if (focused && !(context.hit && context.hit->IsWithin(*focused))) focused->DropFocus();
    const auto countPopups = [&] { return std::ranges::count_if(root.popups_, TakesTouches); };
    const auto popups = countPopups();
    root.HidePopupsAbove(context.hit);
    fingers_.back().hasHidden = countPopups() < popups;

    // What doesn't hear the press leaves it to the rest of its place: a list still scrolls.
    Chain chain = ChainOf(root, context.hit);
    const auto deaf = std::erase_if(chain, [](const Ref<Widget>& widget) { return !HearsPress(*widget); });
    FinalPress::NotePress(context.position, /*isHeard=*/deaf == 0);
    fingers_.back().began = fingers_.back().inside = chain;
    for (const Ref<Widget>& widget : chain) {
        if (Scroller* scroller = ScrollerOf(widget); scroller && scroller->Catch()) fingers_.back().clicks = false;
    }
    ShowPresses();
    Call(chain, &Widget::touchBegin_, context);
}

void TouchRouter::Continue(Root& root, const Touch& touch, TouchContext context) {
    Finger* const finger = FingerWith(touch.finger);
    if (!finger) return;
    Chain chain = ChainOf(root, context.hit);
    Chain inside = chain;
    std::erase_if(inside, [&](const Ref<Widget>& widget) { return !Contains(finger->began, widget); });

    finger->lifted = touch.IsOver();
    finger->inside = finger->lifted ? Chain() : inside;
    Guard([&] { Scroll(*finger, context.position); });
    ShowPresses();
    for (const Ref<Widget>& captor : finger->captors) {
        if (!Contains(chain, captor)) chain.insert(chain.begin(), captor);
    }
    Call(chain, touch.IsOver() ? &Widget::touchEnd_ : &Widget::touchMove_, context);
    if (touch.phase != TouchPhase::Ended || !finger->clicks) return;
    Remember(*finger, inside, context.position);
    Click(inside, context);
}

TouchRouter::Finger* TouchRouter::FingerWith(int id) {
    const auto found = std::ranges::find(fingers_, id, &Finger::id);
    return found == fingers_.end() ? nullptr : &*found;
}

void TouchRouter::Capture(int id, const Ref<Widget>& widget) {
    if (Finger* finger = FingerWith(id); finger && !Contains(finger->captors, widget))
        finger->captors.push_back(widget);
}

void TouchRouter::CancelClick(int id) {
    if (Finger* finger = FingerWith(id)) finger->clicks = false;
    ShowPresses();
}

// A click from code or by a key is no part of a double click, and leaves alone what was touched elsewhere.
void TouchRouter::EndDoubleClick(const Ref<Widget>& clicked, bool wouldTakeBack) {
    if (!clicked || !lastClick_.widget || !lastClick_.widget->IsWithin(*clicked)) return;
    lastClick_.widget = nullptr;
    lastClick_.list = nullptr;
    if (wouldTakeBack) lastClick_.undoes = clicked;
}

Scroller* TouchRouter::ScrollerOf(const Ref<Widget>& widget) {
    const Ref<Component> component = widget.As<Component>();
    return component ? component->scroller_.Get() : nullptr;
}

void TouchRouter::ChooseScroller(Finger& finger, Vec2 position) {
    for (const Ref<Widget>& widget : finger.began) {
        Scroller* const scroller = ScrollerOf(widget);
        if (!scroller || scroller->motion_ == Scroller::Motion::Dragged) continue;
        const auto along = Along(scroller->GetDirection()), across = Across(scroller->GetDirection());
        const Vec2 start = widget->GlobalToLocal(finger.start), way = widget->GlobalToLocal(position) - start;
        // Written so that an object without a scale, whose way is no number, takes nothing.
        if (!(std::abs(way.*along) > std::max(DragDistance, std::abs(way.*across))) || !scroller->CanMove()) continue;
        scroller->BeginDrag(start.*along + std::copysign(DragDistance, way.*along));
        finger.drags = scroller;
        finger.clicks = false;
        return;
    }
}

void TouchRouter::Scroll(Finger& finger, Vec2 position) {
    if (!finger.drags && finger.captors.empty()) ChooseScroller(finger, position);
    if (!finger.drags) return;
    const float place = finger.drags->owner_.GlobalToLocal(position).*Along(finger.drags->GetDirection());
    if (std::isfinite(place)) finger.drags->Drag(place);
    if (finger.lifted && finger.drags) finger.drags->EndDrag();
}

void TouchRouter::TurnWheel(const Chain& chain, float notches) {
    for (const Ref<Widget>& widget : chain) {
        if (Scroller* scroller = ScrollerOf(widget); scroller && scroller->CanMove()) return scroller->Wheel(notches);
    }
}

void TouchRouter::ShowPresses() {
    Chain now;
    for (const Finger& finger : fingers_) {
        for (const Ref<Widget>& widget : finger.inside) {
            if (finger.clicks && !Contains(now, widget)) now.push_back(widget);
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

void TouchRouter::ClickByKey(Widget& widget) {
    FinalPress::NoteAnswer();
    Click(ChainOf(Root::Instance(), &widget), {0, widget.LocalToGlobal(widget.Size() / 2), &widget});
}

void TouchRouter::LeavePopup(Window& window) {
    FinalPress::NoteAnswer();
    if (std::ranges::count(Root::Instance().popups_, Ref<Window>(&window)) > 0) window.Hide();
}

void TouchRouter::ClickFromCode(Widget& widget) {
    Click(ChainOf(Root::Instance(), &widget),
          {TouchContext::NoFinger, widget.LocalToGlobal(widget.Size() / 2), &widget});
}

void TouchRouter::Click(const Chain& chain, TouchContext context) {
    const bool isFromCode = context.finger == TouchContext::NoFinger;
    // A button has its own sound, or is silent on purpose. Those who listen to the root hear every click.
    const auto answers = [](const Ref<Widget>& widget) {
        return widget && widget->parent_ && widget->IsEnabled() &&
               (!widget->click_.IsEmpty() || widget.As<TextInput>());
    };
    if (!isFromCode && std::ranges::none_of(chain, IsButton) && std::ranges::any_of(chain, answers))
        Toolkit::Instance().PlaySound(Toolkit::Instance().tapSound);

    for (const Ref<Widget>& widget : chain) {
        if (!widget || !widget->IsEnabled() || !(isFromCode || TakesTouches(widget))) continue;
        context.handled = widget;
        Guard([&] { widget->OnClicked(context); });
        if (widget && widget->parent_) Guard([&] { widget->parent_->OnChildClicked(*widget); });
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

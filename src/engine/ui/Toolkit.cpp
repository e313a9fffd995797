/*
 * Owns the widgets of a run, keyed by serial number, and drives their work in each frame: typing
 * and touches, scrollers, transitions and timers, and layouts. Widgets enter through `Adopt` and
 * leave through `Release`, while the root is made when it is first asked for. The work lists hold
 * references that are tested before use, since game code called on the way may destroy what they
 * point to. That code may also add to the lists, so they are walked by index or taken out whole.
 */
#include "engine/ui/Toolkit.h"

#include <fmt/core.h>

#include "engine/app/Screen.h"
#include "engine/base/PerRun.h"
#include "engine/input/Input.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Button.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Scroller.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"

namespace Engine::UI {

void Detail::Adopt(Own<Widget> widget) {
    Toolkit::Instance().Adopt(std::move(widget));
}

Toolkit& Toolkit::Instance() {
    return PerRun<Toolkit>();
}

void Toolkit::OnRunEnding() {
    // The game is past hearing of windows.
    beforeShow = beforeHide = nullptr;
    // Clears the windows' handlers before any widget is destroyed below, so that none of them
    // hears of the removals.
    for (const auto& [serial, widget] : widgets_) {
        if (auto* window = dynamic_cast<Window*>(widget.Get())) window->RemovedFromStage().Clear();
    }
    while (!widgets_.empty()) widgets_.extract(widgets_.begin()).mapped().Reset();
}

Root& Toolkit::GetRoot() {
    if (root_) return *root_;
    Own<Root> root(new Root);
    // Must be set before `FitToScreen`, which uses it unchecked.
    root_ = root;
    Adopt(std::move(root));
    FitToScreen();
    Screen::OnResize().Add(Bind(root_, [this] { FitToScreen(); }));
    CameraStack::SetUIPainter(Bind(root_, &Root::DrawAll));
    return *root_;
}

void Toolkit::Adopt(Own<Widget> widget) {
    if (!widget) return;
    // Serials only grow, so the map is in order of adoption and the end is the right hint for
    // inserting. The serial is stored in the widget before the pointer is moved away.
    const std::int64_t serial = widget->serial_ = ++lastSerial_;
    widgets_.emplace_hint(widgets_.end(), serial, std::move(widget));
}

void Toolkit::Release(const Widget& widget) {
    // The entry has left the map before the returned node destroys its widget, so a destructor
    // that releases further widgets finds the map in order.
    widgets_.extract(widget.serial_);
}

void Toolkit::FitToScreen() {
    const Vec2 before = root_->Size();
    root_->contentScale_ = Screen::DesignScale();
    const Vec2 size = Screen::Size() / root_->contentScale_;
    // The division may fall short of the design by a rounding error.
    root_->SetSize({std::max(size.x, Root::DesignSize.x), std::max(size.y, Root::DesignSize.y)});

    // Gathered first, because moving and resizing widgets can run code that changes the map. Those
    // destroyed meanwhile are skipped below.
    std::vector<Ref<Widget>> following;
    for (const auto& [serial, widget] : widgets_) {
        if (widget->fullSize_ || widget->centred_ || widget->inSafeArea_) following.emplace_back(widget);
    }
    for (const Ref<Widget>& widget : following) {
        if (!widget) continue;
        // Keeps the widget's offset from the centre: when the root grows from 1000 to 1200 wide,
        // it moves right by 100.
        if (widget->centred_) widget->SetPosition(widget->Position() + (root_->Size() - before) / 2);
        if (widget->fullSize_) widget->SetSize(root_->Size());
        if (widget->inSafeArea_) widget->KeepInSafeArea();
    }
}

void Toolkit::RouteTouches() {
    Toolkit* toolkit = FindPerRun<Toolkit>();
    if (!toolkit || !toolkit->root_) return;
    // Typing comes before the touches, so the keys of this frame still reach the field that a
    // touch may take the focus from. Without a focused field the typing area is empty.
    Input::SetTypingArea(toolkit->focused ? toolkit->focused->TakeTyping() : std::nullopt);
    toolkit->touches_.Route(*toolkit->root_);
}

void Toolkit::Step() {
    if (Toolkit* toolkit = FindPerRun<Toolkit>()) {
        toolkit->StepScrollers();
        toolkit->StepTransitions();
    }
    // Timers run after scrollers and transitions, and also in a run that has no toolkit.
    Timers::Step();
}

void Toolkit::AddScroller(Scroller& scroller) {
    scrollers_.emplace_back(&scroller);
}

void Toolkit::StepScrollers() {
    // The rows that come into sight may bring further ones.
    for (std::size_t i = 0; i < scrollers_.size(); ++i) {
        // The size is read anew each round, so a scroller added by a step still moves in this
        // frame.
        if (scrollers_[i]) Guard([&] { scrollers_[i]->Step(); });
    }
    std::erase_if(scrollers_, [](const Ref<Scroller>& scroller) { return !scroller; });
}

void Toolkit::LayOut() {
    // The rows that a layout makes may hold lists of their own. One that never comes to rest goes on next frame.
    constexpr int MostPasses = 8;
    Toolkit* toolkit = FindPerRun<Toolkit>();
    for (int pass = 0; toolkit && pass < MostPasses; ++pass) {
        // Takes the whole batch and leaves an empty list, which gathers the requests made during
        // this pass for the next one.
        for (const Ref<Component>& component : std::exchange(toolkit->awaitingLayout_, {})) {
            if (!component) continue;
            // Cleared before the call, so that the component can ask for another layout from
            // within its own.
            component->awaitsLayout_ = false;
            Guard([&] { component->OnLayout(); });
        }
    }
}

std::int64_t Toolkit::Schedule(Transition& transition) {
    // Each play gets its own number, which tells it from an earlier play of the same transition
    // that is still in the list.
    playing_.push_back({&transition, ++lastPlay_});
    return lastPlay_;
}

void Toolkit::StepTransitions() {
    // Completions may start further plays, so the list is walked by index.
    for (std::size_t i = 0, count = playing_.size(); i < count; ++i) {
        // The count was taken before the loop, so plays started by a completion first advance in
        // the next step. The ones that are over stay until the erase below, which keeps the
        // indexes valid.
        if (!playing_[i].IsOver()) Guard([&] { playing_[i].transition->Advance(); });
    }
    std::erase_if(playing_, [](const Playing& playing) { return playing.IsOver(); });
}

void Toolkit::PlaySound(const std::string& sound) const {
    if (soundsOn && !sound.empty()) Guard([&] { soundPlayer(sound); });
}

int Toolkit::WidgetCount() {
    const Toolkit* toolkit = FindPerRun<Toolkit>();
    return toolkit ? static_cast<int>(toolkit->widgets_.size()) : 0;
}

void Toolkit::Dump(std::string& out) {
    if (const Toolkit* toolkit = FindPerRun<Toolkit>()) {
        for (const auto& [serial, widget] : toolkit->widgets_) {
            // Starts from the widgets without a parent; the others are written by the recursion,
            // beneath their parents.
            if (!widget->parent_) Describe(*widget, 0, out);
        }
    }
    Timers::Dump(out);
}

void Toolkit::Describe(const Widget& w, int depth, std::string& out) {
    // The first field pads an empty string to twice the depth, so a widget at depth 3 is indented
    // by 6 spaces. An unnamed widget shows its kind instead.
    out +=
        fmt::format("{:{}}ui \"{}\" at {} {} size {} {} scale {} {} turned {} alpha {} order {}{}{}{}", "", depth * 2,
                    w.name_.empty() ? w.kindName_ : w.name_, w.X(), w.Y(), w.Width(), w.Height(), w.scale_.x,
                    w.scale_.y, w.rotation_, w.alpha_, w.sortingOrder_, w.IsShownInParent() ? "" : " hidden",
                    w.touchable_ ? "" : " untouchable", w.greyed_ ? " greyed" : "");
    if (const auto* text = dynamic_cast<const Text*>(&w)) out += fmt::format(" \"{}\"", text->GetText());
    if (const auto* loader = dynamic_cast<const Loader*>(&w)) out += " " + loader->Address();
    if (const auto* button = dynamic_cast<const Button*>(&w); button && button->IsSelected()) out += " selected";

    const auto* component = dynamic_cast<const Component*>(&w);
    if (!component) return out.push_back('\n');
    if (component->scroller_) out += fmt::format(" scrolled {}", component->scroller_->Position());
    for (const auto& controller : component->controllers_) {
        if (controller) out += fmt::format(" {}:{}", controller->Name(), controller->PageName());
    }
    for (const auto& transition : component->transitions_) {
        // Finished or idle transitions are left out, so the dump shows the frame in which each
        // running one began.
        if (!transition || !transition->playing_) continue;
        out += fmt::format(" playing {} since {}", transition->Name(), transition->firstFrame_);
    }
    out += '\n';
    for (const Widget* child : component->children_) Describe(*child, depth + 1, out);
}

}  // namespace Engine::UI

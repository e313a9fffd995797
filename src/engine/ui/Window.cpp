/*
 * Runs the life of a window: shown, hiding, removed. Show pays the before-show hook, puts the
 * window on the root and starts its animation; Hide pays the before-hide hook and starts the other
 * one, which ends in HideImmediately. Every way off the root passes through OnLeftParent, which
 * resets the state and tells the listeners. The flag owesHook_ pairs the two hooks, whichever way
 * the window goes.
 */
#include "engine/ui/Window.h"

#include "engine/base/PerRun.h"
#include "engine/tween/Tween.h"
#include "engine/ui/BackKey.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {

Window::Window() {
    SetKindName("Window");
    SetSortingOrder(DefaultSortingOrder);
}

void Window::SetHooks(Delegate<Window&> beforeShow, Delegate<Window&> beforeHide) {
    Toolkit::Instance().beforeShow = std::move(beforeShow);
    Toolkit::Instance().beforeHide = std::move(beforeHide);
}

void Window::SetContent(const Ref<Component>& content) {
    if (content == content_) return;
    RemoveChild(std::exchange(content_, nullptr));
    SetCloseButton(nullptr);
    if (!content) return;

    content->SetSortingOrder(0);
    content->centred_ = false;
    AddChild(content);
    if (!content) return;  // the hooks of what it shows have disposed it
    // Puts the content's top left corner at (0, 0), anchor or not: with an anchor of 0.5 and a
    // size of 400 x 300 that is position (200, 150).
    content->SetPosition(content->AnchorPoint() * content->Size());
    content->IsFullSize() ? MakeFullSize() : SetSize(content->Size());
    content_ = content;
    if (const auto frame = content->Child<Component>("frame")) SetCloseButton(frame->Child("closeButton"));
}

void Window::SetCloseButton(const Ref<Widget>& button) {
    if (closeButton_) {
        closeButton_->OnClick().Remove(Bind(this, &Window::Hide));
        SetLeadsBack(*closeButton_, false);
    }
    closeButton_ = button;
    if (!closeButton_) return;
    SetLeadsBack(*closeButton_, true);
    closeButton_->OnClick().AddOnce(Bind(this, &Window::Hide));
}

void Window::OnResized() {
    if (content_) content_->SetSize(Size());
}

// The two sizes follow each other. The exchange ends because SetSize returns early when the size
// is already right.
void Window::OnChildResized(Widget& child) {
    if (content_.Get() == &child) SetSize(child.Size());
}

void Window::Show() {
    Show(false);
}

void Window::ShowAsPopup() {
    Show(true);
}

void Window::Show(bool asPopup) {
    if (std::exchange(hiding_, false)) {
        Guard([&] { CancelHideAnimation(); });
    } else if (showing_) {
        return BringToFront();
    }
    // A hook still owed here means that this call comes from inside the before-show hook of an
    // outer Show, which will finish the job.
    if (IsDisposed() || owesHook_) return;
    owesHook_ = true;
    Guard([&] { Toolkit::Instance().beforeShow(*this); });
    if (IsDisposed()) return RunBeforeHideHook();

    Root& root = Root::Instance();
    root.AddChild(this);
    showing_ = true;
    // Erased before it is added, so a window is listed at most once and the newest popup is last.
    // A plain Show takes it off the list.
    std::erase(root.popups_, Ref<Window>(this));
    if (asPopup) root.popups_.emplace_back(this);
    if (!std::exchange(initialised_, true)) Guard([&] { OnInit(); });
    // OnInit may have hidden the window again.
    if (showing_ && !hiding_) Guard([&] { DoShowAnimation(); });
}

void Window::BringToFront() {
    if (!showing_) return;
    Root& root = Root::Instance();
    root.AddChild(this);
    if (std::erase(root.popups_, Ref<Window>(this)) > 0) root.popups_.emplace_back(this);
}

// The flag is cleared before the call, so a hook that hides or disposes the window does not run a
// second time.
void Window::RunBeforeHideHook() {
    const Toolkit* toolkit = FindPerRun<Toolkit>();
    if (std::exchange(owesHook_, false) && toolkit) Guard([&] { toolkit->beforeHide(*this); });
}

// hiding_ is set before the hook, so a nested Hide does nothing. The look is saved before the
// animation can change it, for CancelHideAnimation. If the hook shows or removes the window,
// hiding_ is false again and no animation starts.
void Window::Hide() {
    if (!showing_ || std::exchange(hiding_, true)) return;
    beforeHiding_ = {Position(), Scale(), Alpha()};
    RunBeforeHideHook();
    // A window whose animation has failed would stay for ever, and its modal layer with it.
    if (hiding_ && !Guard([&] { DoHideAnimation(); })) HideImmediately();
}

void Window::CancelHideAnimation() {
    KillTweens(this);
    if (Position() != beforeHiding_.position) SetPosition(beforeHiding_.position);
    SetScale(beforeHiding_.scale);
    SetAlpha(beforeHiding_.alpha);
}

void Window::HideImmediately() {
    if (showing_) RemoveFromParent();
}

// Reached from Widget::RemoveFromParent, so it also covers removal without Hide; the before-hide
// hook then runs here. Clearing showing_ first keeps it to one run for each showing.
void Window::OnLeftParent() {
    if (!std::exchange(showing_, false)) return;
    hiding_ = false;
    std::erase_if(Root::Instance().popups_, [&](const Ref<Window>& popup) { return !popup || popup == this; });
    // The handlers hear of it even when a hook or `OnHide` disposes the window.
    RunBeforeHideHook();
    Guard([&] { OnHide(); });
    removed_.Call();
}

}  // namespace Engine::UI

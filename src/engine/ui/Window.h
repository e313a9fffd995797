#pragma once

#include "engine/ui/Component.h"

namespace Engine::UI {

/// A component that comes and goes on top of the panels. The game derives its windows from it, makes them with
/// `UI::Make`, and disposes them, usually when they have been removed from the stage.
class Window : public Component {
public:
    static constexpr int DefaultSortingOrder = 200;

    Window();

    Ref<Component> Content() const { return content_; }
    /// Takes the component from wherever it is; from now on the two have the same size. The button "closeButton" in its
    /// child "frame" becomes the close button.
    void SetContent(const Ref<Component>& content);
    Ref<Widget> CloseButton() const { return closeButton_; }
    /// A click on it hides the window.
    void SetCloseButton(const Ref<Widget>& button);

    /// The modal layer lies right below the topmost visible modal window and takes the touches that miss it.
    bool IsModal() const { return modal_; }
    void SetModal(bool modal) { modal_ = modal; }
    /// Off for a window with a background of its own: the modal layer is then clear.
    bool Darkens() const { return darkens_; }
    void SetDarkens(bool darkens) { darkens_ = darkens; }

    /// Before-show hook, onto the root, `OnInit` the first time, `DoShowAnimation`. A shown one only comes to the
    /// front; one that is hiding stays, and is shown again.
    void Show();
    /// The same, and a touch outside the window hides it.
    void ShowAsPopup();
    void BringToFront();
    /// Before-hide hook, `DoHideAnimation`. From here on it takes no touches and ignores further hides.
    void Hide();
    /// Leaves the root, `OnHide`, the handlers of `RemovedFromStage`: all inside the call.
    void HideImmediately();

    /// On the root, also while it is hiding.
    bool IsShowing() const { return showing_; }
    bool IsHiding() const { return hiding_; }
    /// The handlers may dispose the window.
    HandlerList<>& RemovedFromStage() { return removed_; }

    /// For all windows and popups. Each before-show is followed by exactly one before-hide, at the latest when the
    /// window leaves the root.
    static void SetHooks(Delegate<Window&> beforeShow, Delegate<Window&> beforeHide);

protected:
    virtual void OnInit() {}
    /// An override ends its animation with `OnShown`.
    virtual void DoShowAnimation() { OnShown(); }
    virtual void OnShown() {}
    /// An override ends its animation with `HideImmediately`.
    virtual void DoHideAnimation() { HideImmediately(); }
    /// The window is shown while it hides. This ends its own tweens and gives it back its look; a hide animation of
    /// another kind is ended by an override.
    virtual void CancelHideAnimation();
    virtual void OnHide() {}

    void OnResized() override;

private:
    void OnLeftParent() final;
    void OnChildResized(Widget& child) final;
    bool TakesTouches() const final { return IsTouchable() && !hiding_; }
    void Show(bool asPopup);
    void RunBeforeHideHook();

    Ref<Component> content_;
    Ref<Widget> closeButton_;
    HandlerList<> removed_;
    struct {
        Vec2 position, scale;
        float alpha = 1;
    } beforeHiding_;
    bool modal_ = false, darkens_ = true;
    bool initialised_ = false, showing_ = false, hiding_ = false, owesHook_ = false;
};

}  // namespace Engine::UI

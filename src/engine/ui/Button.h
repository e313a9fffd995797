#pragma once

#include "engine/ui/Label.h"

namespace Engine::UI {

/// A label that is pressed. It sinks under the finger, and turns its controller "button" to the page of its state:
/// "up", "down" (also while selected), "over", "overSelected", "disabled", "disabledSelected". Missing ones are
/// skipped. A disabled page that the game has turned to stays until the game turns to another.
class Button : public Label {
public:
    enum class Mode {
        Plain,
        Toggle,  ///< a click turns the selection over
        Choice,  ///< a click selects it; one of many when tied to a controller
    };

    Button();

    Mode GetMode() const { return mode_; }
    void SetMode(Mode mode) { mode_ = mode; }
    /// Makes it a choice that is selected exactly while the controller is on that page.
    void TieTo(Controller& controller, int page);

    bool IsSelected() const { return selected_; }
    /// Raises no change notice.
    void SetSelected(bool selected);
    /// Shown instead of the title while it is selected, unless empty.
    const std::string& SelectedTitle() const { return selectedTitle_; }
    void SetSelectedTitle(std::string title);
    /// A click has changed the selection; runs before the click handlers.
    HandlerList<>& OnChanged() { return changed_; }

    /// Empty for a silent button.
    void SetClickSound(std::string sound) { sound_ = std::move(sound); }
    void SetSinks(bool sinks) { sinks_ = sinks; }

protected:
    void OnBuilt() override;
    void OnClicked(const TouchContext& context) override;

private:
    void OnPressChanged(bool pressed) override;
    void OnHoverChanged(bool hovered) override;
    void OnGreyedChanged() override { ShowState(); }
    void Restyle(Painting& painting) const override;
    const std::string& ShownTitle() const override;
    void FollowController();
    void ShowState();

    Mode mode_ = Mode::Plain;
    Ref<Controller> choices_;
    int choice_ = 0;
    std::string selectedTitle_, sound_;
    HandlerList<> changed_;
    bool selected_ = false, pressed_ = false, hovered_ = false, sinks_ = true;
    bool showsDisabledPage_ = false;
};

}  // namespace Engine::UI

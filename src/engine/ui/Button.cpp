/*
 * Runs the button's selection and shows its state. Press, hover, grey and selection changes all
 * end in `ShowState`, which picks a page of the controller "button". A tied button follows its
 * other controller's page and, when selected, turns that controller to its own page.
 */
#include "engine/ui/Button.h"

#include "engine/ui/FinalPress.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

constexpr float SinkDistance = 6;
constexpr float SinkScale = 0.97f;

}  // namespace

Button::Button() {
    SetSolid(true);
}

void Button::OnBuilt() {
    Label::OnBuilt();
    ShowState();
}

void Button::TieTo(Controller& controller, int page) {
    // Leaves the former controller first, or that one would go on changing the selection.
    if (choices_) choices_->tiedButtons_.Remove(Bind(this, &Button::FollowController));
    mode_ = Mode::Choice;
    choices_ = &controller;
    choice_ = page;
    controller.tiedButtons_.Add(Bind(this, &Button::FollowController));
    FollowController();
}

void Button::FollowController() {
    SetSelected(choices_ && choices_->PageIndex() == choice_);
}

void Button::SetSelected(bool selected) {
    // An unchanged value ends here. This also stops the circle in which selecting sets the page
    // and the page selects the button.
    if (std::exchange(selected_, selected) == selected) return;
    ShowState();
    if (!selectedTitle_.empty()) ShowTitle();
    // Only selecting turns the page. Deselecting leaves the controller where it is.
    if (selected && choices_) choices_->SetPage(choice_);
}

void Button::SetSelectedTitle(std::string title) {
    selectedTitle_ = std::move(title);
    if (selected_) ShowTitle();
}

const std::string& Button::ShownTitle() const {
    return selected_ && !selectedTitle_.empty() ? selectedTitle_ : Title();
}

void Button::OnPressChanged(bool pressed) {
    pressed_ = pressed;
    ShowState();
}

void Button::OnHoverChanged(bool hovered) {
    hovered_ = hovered;
    ShowState();
}

void Button::OnClicked(const TouchContext& context) {
    if (context.finger != TouchContext::NoFinger) Toolkit::Instance().PlaySound(sound_);
    // A plain button keeps its state, a choice becomes or stays selected, and a toggle turns over.
    // Clicking a selected choice again therefore changes nothing and raises no notice.
    const bool selected = mode_ == Mode::Plain ? selected_ : mode_ == Mode::Choice || !selected_;
    if (selected == selected_) return;
    SetSelected(selected);
    // Selecting may have run code that destroyed the button.
    if (IsAlive()) changed_.Call();
}

void Button::ShowState() {
    const Ref<Controller> states = GetController("button");
    if (!states) return;
    if (states->PageName().starts_with("disabled") && !showsDisabledPage_) return;  // the game has turned to it
    // The first that holds and has a page.
    const std::pair<bool, std::string_view> candidates[] = {
        {IsGreyed() && selected_, "disabledSelected"},
        {IsGreyed(), "disabled"},
        {pressed_ && !IsGreyed(), "down"},
        {hovered_ && selected_, "overSelected"},
        {selected_, "down"},
        {hovered_, "over"},
        {true, "up"},
    };
    // A missing page falls through to the next that holds: selected and hovered without
    // "overSelected" shows "down". Greyed without a disabled page ends at an ordinary one, and
    // `Restyle` then greys the painting.
    for (const auto& [holds, page] : candidates) {
        if (!holds || states->IndexOf(page) < 0) continue;
        showsDisabledPage_ = page.starts_with("disabled");
        return states->SetPage(page);
    }
}

void Button::Restyle(Painting& painting) const {
    painting.greyed = !showsDisabledPage_ && (painting.greyed || IsDeafYet(*this));  // the page has its own look
    if (!pressed_ || !sinks_ || IsGreyed()) return;
    // Half the lost width is added on the left, so the button shrinks about its middle: 200 wide,
    // it moves 3 to the right and 6 down.
    const Vec2 sunk{Width() * (1 - SinkScale) / 2, SinkDistance};
    painting.toGlobal = painting.toGlobal * Affine::Placement(sunk, 0, {SinkScale, SinkScale});
}

}  // namespace Engine::UI

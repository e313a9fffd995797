#include "engine/ui/Text.h"

namespace Engine::UI {

void Text::SetText(std::string_view text) {
    unfilled_ = text;
    CancelTyping();
    FillInVariables();
}

void Text::SetVariables(TextVariables variables) {
    variables_ = std::move(variables);
    FillInVariables();
}

void Text::SetVariable(const std::string& key, std::string value) {
    if (!variables_) variables_.emplace();
    (*variables_)[key] = std::move(value);
    FillInVariables();
}

void Text::FillInVariables() {
    layout_.SetText(variables_ ? FillVariables(unfilled_, *variables_, Style().markup) : unfilled_);
    FollowText();
}

void Text::SetAuthoredText(std::string text) {
    authored_ = std::move(text);
    SetText(authored_);
}

void Text::SetStyle(const TextStyle& style) {
    layout_.SetStyle(style);
    FillInVariables();  // values are written differently with markup
}

void Text::OnResized() {
    layout_.SetBox(Size());
    // Only a new width changes what the text needs; a box that follows in width would undo every size it is given.
    if (Style().fit == TextFit::HeightFollows) FollowText();
}

void Text::FollowText() {
    if (Style().fit == TextFit::HeightFollows || Style().fit == TextFit::WidthFollows) SetSize(layout_.BoxSize());
}

void Text::Paint(const Painting& painting) const {
    layout_.Draw(painting.batch, painting.toGlobal, painting.With({}));
}

}  // namespace Engine::UI

/*
 * Keeps a title and an icon address and hands them to whatever children are named "title" and
 * "icon", of each type that can take them. Changes flow down from the label; only OnBuilt reads
 * values up from the children.
 */
#include "engine/ui/Label.h"

#include "engine/ui/Image.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"

namespace Engine::UI {

void Label::SetTitle(std::string title) {
    title_ = std::move(title);
    ShowTitle();
}

void Label::SetAuthoredTitle(std::string title) {
    authoredTitle_ = title;
    // The title may be filled through the label or through its text.
    if (const auto text = Child<Text>("title")) text->SetAuthoredText(title);
    // A nested label stores the authored title too, so its own Format works from the same text.
    if (const auto label = Child<Label>("title")) label->SetAuthoredTitle(title);
    SetTitle(std::move(title));
}

void Label::ShowTitle() {
    // ShownTitle is virtual, so a derived class can show another text while title_ stays
    // unchanged.
    if (const auto text = Child<Text>("title")) text->SetText(ShownTitle());
    if (const auto label = Child<Label>("title")) label->SetTitle(ShownTitle());
}

Ref<Text> Label::TitleText() const {
    const auto label = Child<Label>("title");
    // Follows nested labels down until one has no label as its "title".
    return label ? label->TitleText() : Child<Text>("title");
}

void Label::SetIcon(std::string address) {
    icon_ = std::move(address);
    if (const auto loader = Child<Loader>("icon")) loader->SetAddress(icon_);
    if (const auto image = Child<Image>("icon")) image->SetAddress(icon_);
    if (const auto label = Child<Label>("icon")) label->SetIcon(icon_);
}

void Label::OnBuilt() {
    // What the children were authored with counts as the label's own.
    if (const auto text = TitleText()) title_ = authoredTitle_ = text->AuthoredText();
    if (const auto loader = Child<Loader>("icon")) icon_ = loader->Address();
}

}  // namespace Engine::UI

/*
 * Gives the level popups their common package, and writes a text as the title of a child that is a
 * label, or else into it as plain text.
 */
#include "match/level/popups/LevelPopup.h"

#include "core/ui/CommonMethods.h"
#include "engine/ui/Label.h"
#include "engine/ui/Text.h"
#include "match/level/screen/ScreenParts.h"

namespace Game {

std::string LevelPopup::SetPackageName() const {
    return ScreenParts::Package;
}

void LevelPopup::SetCaption(std::string_view child, int textId) const {
    const std::string text = CommonMethods::ClientString(textId);
    if (const auto button = PanelView->Child<UI::Label>(child)) return button->SetTitle(text);
    Child<UI::Text>(child)->SetText(text);
}

}  // namespace Game

/*
 * Fills the two kinds of rows in the character files' panel: a character with avatar and name, and
 * a page button with its numeral.
 */
#include "story/files/CharactorItemViews.h"

#include "config/WorldTables.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "world/RoleAndNPCUtils.h"

namespace Game {
namespace {

constexpr int PagePrefixText = 7010153;
constexpr int FirstNumeralText = 7010154, NumeralTexts = 8;

// Numbers 1 to 8 have consecutive text ids, so 1 gives 7010154 and 8 gives 7010161. The next id,
// 7010162, already belongs to a caption of the panel, hence the literals for 9 and 10. Higher
// numbers appear in digits.
std::string NumeralOf(int number) {
    if (number <= NumeralTexts) return CommonMethods::ClientString(FirstNumeralText + number - 1);
    return number == 9 ? "九" : number == 10 ? "十" : std::to_string(number);
}

}  // namespace

void CharactorItemView::SetData(const CharacterFileConfig& config, bool unlocked) {
    _viewItem->SetEnabled(unlocked);
    Child<UI::Loader>("icon")->SetAddress("ui://Panel_CharacterFile/" + config.avatar);
    Child<UI::Text>("title")->SetVariables(RoleAndNPCUtils::GetTemplateVarsToText());
    Child<UI::Text>("title")->SetText(config.characterName);
}

void CharactorStoryItemView::SetData(int page) {
    const auto button = _viewItem.As<UI::Button>();
    const std::string numeral = NumeralOf(page + 1);
    button->SetTitle(numeral);
    button->SetSelectedTitle(CommonMethods::ClientString(PagePrefixText) + numeral);
}

}  // namespace Game

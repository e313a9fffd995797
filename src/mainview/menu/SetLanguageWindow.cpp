/*
 * Offers the languages in Rows and switches the game to the one pressed. Choose stores the
 * language, renews the texts, redraws this window and then tells the rest of the game by an event.
 */
#include "mainview/menu/SetLanguageWindow.h"

#include "config/ConfigManager.h"
#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

struct Row {
    LanguageType language;
    const char *button, *tick, *text;
};
constexpr Row Rows[] = {
    {LanguageType::Chinese, "btn_SelectChinese", "img_SelectChinese", "text_SelectChinese"},
    {LanguageType::English, "btn_SelectEnglish", "img_SelectEnglish", "text_SelectEnglish"},
};

}  // namespace

SetLanguageWindow::SetLanguageWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
}

void SetLanguageWindow::OnInit() {
    for (const Row& row : Rows) {
        RequireChild(Content(), row.button)->OnClick().Set(Bind(this, &SetLanguageWindow::Choose, row.language));
    }
    ShowChoice();
}

// Goes over both rows every time, so the row chosen before also loses its selection and its tick.
void SetLanguageWindow::ShowChoice() {
    RequireChild<UI::Label>(Content(), "frame")->SetTitle(CommonMethods::ClientString(TitleText));
    for (const Row& row : Rows) {
        const bool isChosen = row.language == PlayerSettingInfo::CurrentLanguageType();
        RequireChild<UI::Button>(Content(), row.button)->SetSelected(isChosen);
        RequireChild(Content(), row.tick)->SetVisible(isChosen);
        RequireChild<UI::Text>(Content(), row.text)->SetText(CommonMethods::ClientString(NameOf(row.language)));
    }
}

void SetLanguageWindow::Choose(LanguageType language) {
    // Pressing the current language reloads nothing and raises no event.
    if (language == PlayerSettingInfo::CurrentLanguageType()) return;
    PlayerSettingInfo::SetLanguageType(language);
    // Takes no argument, so the language has to be stored first. The redraw and the event come
    // after it, because texts looked up earlier would still be in the old language.
    ConfigManager::ReloadLanguageTables();
    ShowChoice();
    Raise(GameEventType::UICommon_SwitchingLanguage, NameOf(language));
}

}  // namespace Game

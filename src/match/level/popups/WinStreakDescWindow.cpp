/*
 * Creates the window's content from its UI package and fills in the title, the lines and the close
 * button.
 */
#include "match/level/popups/WinStreakDescWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Text.h"

namespace Game {
namespace {

constexpr int TitleTextId = 7010337;
constexpr std::array _descIDs = {7010338, 7010339, 7010340, 7010341};

}  // namespace

WinStreakDescWindow::WinStreakDescWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PackageName));
}

void WinStreakDescWindow::OnInit() {
    // Ids and children are matched by order: 7010338 goes to "m_decs1" and 7010341 to "m_decs4",
    // so another id needs another child.
    for (int line = 1; const int id : _descIDs) {
        RequireChild<UI::Text>(Content(), Format("m_decs{0}", line++))->SetText(CommonMethods::ClientString(id));
    }
    RequireChild<UI::Text>(Content(), "m_tittle")->SetText(CommonMethods::ClientString(TitleTextId));
    SetCloseButton(RequireChild(Content(), "m_closeBtn"));
}

}  // namespace Game

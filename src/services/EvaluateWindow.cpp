/*
 * Turns one tap on a row of stars into either a thank-you tip or a visit to the store. `OnInit`
 * builds the five star buttons, and the first valid tap fills them, locks them and chooses the
 * branch. Both branches end in hiding the window and raising the same event.
 */
#include "services/EvaluateWindow.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "core/services/JumpAppstore.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Text.h"

namespace Game {
namespace {

constexpr int TitleText = 7010348;
constexpr int DescriptionText = 7010349;
constexpr int ThanksTip = 7010350;
constexpr int FewestStarsForStore = 4;

}  // namespace

EvaluateWindow::EvaluateWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
}

void EvaluateWindow::OnInit() {
    SetCloseButton(RequireChild(Content(), "m_closeBtn"));
    RequireChild<UI::Text>(Content(), "m_evaluateTitleTxt")->SetText(CommonMethods::ClientString(TitleText));
    RequireChild<UI::Text>(Content(), "m_evaluateDescTxt")->SetText(CommonMethods::ClientString(DescriptionText));
    _starList = RequireChild<UI::List>(Content(), "m_starList");
    for (int i = 0; i < STAR_AMOUNT; ++i) _starButtons.push_back(_starList->AddRow().As<UI::Button>());
    // One star is lit from the start, but this is only a display: nothing is rated until a row is
    // tapped.
    _starButtons.front()->SetSelected(true);
    _starList->OnRowClick().Set(Bind(this, &EvaluateWindow::OnClickStarListBtn));
}

void EvaluateWindow::OnClickStarListBtn(const UI::List::Row& row) {
    // Items count from 0 and stars from 1, so the third row gives 3. A result below 1 is ignored,
    // and the list goes on listening.
    const int stars = _starList->ItemOf(row) + 1;
    if (stars < 1) return;
    // First, since hiding may dispose the window.
    _starList->OnRowClick().Clear();
    for (int i = 0; i < STAR_AMOUNT; ++i) {
        // With 3 stars the buttons 0, 1 and 2 are lit, and 3 and 4 are not.
        _starButtons[i]->SetSelected(i < stars);
        _starButtons[i]->SetTouchable(false);
    }

    if (stars < FewestStarsForStore) {
        CommonMethods::ShowMiddleTips(ThanksTip);
        // A low rating keeps its stars on the screen for one more second. The event below does not
        // wait for that.
        TimeHelper::AddTimer(Bind(this, &EvaluateWindow::Hide), 1, TimeUnit::Second, 1);
    } else {
        const auto store = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::MAIN_EVALUATE);
        JumpAppstore::JumpAppstoreScenes(store ? store->config12 : "");
        Hide();
    }
    Raise(GameEventType::MainView_EvaluateFinished);
}

void EvaluateWindow::OnDestroy() {
    _starButtons.clear();
    // The list is null if `OnInit` has not run.
    if (!_starList) return;
    _starList->ReturnAllRows();
    _starList->OnRowClick().Clear();
}

}  // namespace Game

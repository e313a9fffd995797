/*
 * Stages the shared pop-ups one at a time: the message box with one button, with two buttons and
 * with a good, then the tip and the waiting window. Every place starts the game and goes to the
 * main view through EnterGarden, calls the window directly with ids from the tables, and then
 * waits a moment so that the view is caught after it has come up.
 */
#include "config/EconomyTables.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/popups/RequestTipsWindow.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

// Because every place starts the game itself, none of them relies on what another has left behind.
void EnterGarden() {
    Play::StartGame();
    Travel::ToMain();
}

const Place oneButton("message-box-one", "the message box with one button", [] {
    EnterGarden();
    PopupManager::Instance().ShowCommonBoxWindow(7010015, CommonMethods::ClientString(7010203), false);
    Play::Wait(0.5);
});

const Place twoButtons("message-box-two", "the message box with two buttons", [] {
    EnterGarden();
    PopupManager::Instance().ShowCommonBoxWindow(7010015, CommonMethods::ClientString(7010028), true);
    Play::Wait(0.5);
});

const Place item("message-box-item", "the message box with a good of the room store", [] {
    EnterGarden();
    const auto good = RoomstoreCfgManager::Instance().GetConfigByID(1014);
    PopupManager::Instance().ShowCommonBoxWindow(7010242, "", true, {}, {}, good);
    Play::Wait(0.5);
});

const Place tip("tip", "the tip in the middle of the screen", [] {
    EnterGarden();
    CommonMethods::ShowMiddleTips(7010184);
    Play::Wait(0.6);
});

const Place waiting("waiting", "the window that waits for a purchase", [] {
    EnterGarden();
    const auto window = UI::Make<RequestTipsWindow>();
    window->Show();
    window->SetData(7010213);
    window->CentreOnRoot();
    Play::Wait(1.3);
});

}  // namespace
}  // namespace Game

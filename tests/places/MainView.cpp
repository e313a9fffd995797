/*
 * Shows the main view in its various states, and the menu, settings and questions reached from it.
 * Most places begin with ToGarden, which waits out the login's tip, and then raise events or press
 * buttons. ReachLevel changes the level by closing and rebuilding the view, so whatever should
 * show on the view has to come after it.
 */
#include "config/SystemTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/io/Settings.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

// Waits for the tip to disappear instead of for a fixed time, so that it neither covers the
// picture nor depends on how long the login took.
void ToGarden() {
    Play::StartGame();
    Travel::ThroughLogin();
    Play::WaitUntil("the tip about the server to go", [] { return !Play::Find("MiddleWarnTips"); });
    Play::Wait(1);
}

void PressAndWait(std::string_view button) {
    Play::Press(button);
    Play::Wait(0.5);
}

// Reports the story as finished at each icon's own unlockNum, so every button in the table gets
// the event it waits for. The second loop starts at 1 and includes LastRedDotType.
void ShowEverything() {
    for (const auto& [id, row] : iconCfgManager::Instance().TableDataDict()) {
        Raise(GameEventType::Story_StoryFinished, row->unlockNum);
    }
    for (int type = 1; type <= static_cast<int>(LastRedDotType); ++type) {
        RedDotManager::Instance().SetRedDotData(static_cast<RedDotType>(type), true);
    }
}

void ToSettings() {
    ToGarden();
    PressAndWait("m_characterBtn");
    PressAndWait("btn_set");
}

const Place home("main", "the garden of a new player", ToGarden);

// Storing the level alone would leave the open view as it was, hence the close and the build after
// it, in that order.
void ReachLevel(int level) {
    PlayerMatchInfo::SetCurrentLevelIDByGM(level);
    Raise(GameEventType::MainView_CloseMainViewMediator);
    Raise(GameEventType::MainView_BuildMainViewMediator);
}

// ShowEverything comes last so that its events reach the rebuilt view and not the one that
// ReachLevel closes.
const Place full("main-full", "the main view with every button and red dot", [] {
    ToGarden();
    ReachLevel(40);
    ShowEverything();
});

// One past the last level stands for a player who has finished them all.
const Place done("main-end", "the main view after the last level and the last task", [] {
    Play::StartGame();
    Travel::ToEndOfStory();
    ReachLevel(StillToCome::LastLevel() + 1);
    Play::Wait(1);
});

const Place hint("main-hint", "the finger on the task button", [] {
    ToGarden();
    Raise(GameEventType::MainView_UpdateMouseClickTime);
    Play::Wait(1.5);
});

const Place gift("main-gift", "a gift of power on its way to the bar", [] {
    ToGarden();
    Raise(GameEventType::Task_ShowGivePowerWindow, 3020104);
    Play::Wait(3);
    PressAndWait("mask");
});

// The red dot is set before the press, so the menu already has it when it opens.
const Place menu("main-menu", "the side menu", [] {
    ToGarden();
    RedDotManager::Instance().SetRedDotData(RedDotType::User_Package, true);
    PressAndWait("m_characterBtn");
});

const Place settings("settings", "the settings, with the sounds switched off", [] {
    ToSettings();
    PressAndWait("btn_sound");
});

const Place language("language", "the choice of language",
                     [] {
                         ToSettings();
                         PressAndWait("btn_languageType");
                     },
                     {"text_SelectChinese"});

const Place signOut("sign-out", "the question before the title screen", [] {
    ToSettings();
    PressAndWait("btn_quit");
});

// The setting is written before the game starts, so that it is in place when the garden is built.
const Place testPanel("test-panel", "the developer's panel", [] {
    Settings::Set("developer.testpanel", "on");
    ToGarden();
    ShowEverything();
});

}  // namespace
}  // namespace Game

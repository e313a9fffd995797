/*
 * Moves a running game between the login, the home world and a level, partly by presses as a
 * player makes them and partly by raising the game's own events. The longer routes are built from
 * the shorter ones and end in a wait that runs frames until the target is reached. A save has to
 * be prepared before the start button is pressed, and an attempt has to be begun before the switch
 * to the level. What a route needs to know is read from the game's live state, so nothing is
 * remembered between calls.
 */
#include "support/driver/Travel.h"

#include "core/events/EventCenter.h"
#include "core/scenes/SceneController.h"
#include "economy/MainViewProxy.h"
#include "engine/ui/Root.h"
#include "match/MatchProxy.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "task/model/TaskChain.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game::Travel {
namespace {

// Without a scene controller the game is still starting, so the login scene is awaited before the
// save is looked at. Chapter 0 marks a save whose story has not begun; any other save is left as
// it is.
void SkipOpening() {
    if (!SceneController::Instance()) WaitForScene("Login");
    if (PlayerTaskInfo::ChapterID() == 0) Garden::PrepareTasks(0);
}

// Needs a scene controller, so it may be asked only once a first scene has come up.
bool IsInMatch() {
    return SceneController::Instance()->CurrentSceneName == "Match";
}

/// What the doors would close.
void CloseLevelPanels() {
    // Raised without asking which panels are open, because the direct routes bring no doors that
    // would close them.
    for (const auto event : {GameEventType::Match_CloseMatchPropMediator, GameEventType::Match_CloseMatchMediator,
                             GameEventType::Match_CloseMatchResultMediator, GameEventType::Match_CloseMatchExitMediator,
                             GameEventType::Match_CloseMatchBuyStepsMediator}) {
        Raise(event);
    }
}

/// What the way home brings: the prize of a first try, which `ToMain` has left waiting, the rating prompt and the well.
void PutWindowsAway() {
    if (PlayerMatchInfo::ClothRewardID() > 0) Raise(GameEventType::Match_GetFirstPassReward);
    while (const auto window = UI::Root::Instance().TopModalWindow()) window->HideImmediately();
    // Comes after the loop, because a window still lying over the wish panel would have it closed
    // by event instead of by a tap.
    CloseWishPanel();
}

void PressLevelAndStart() {
    PutWindowsAway();
    Play::WaitFor("m_levelBtn");
    Play::Wait(0.6);  // it may be sliding in
    Play::Press("m_levelBtn");
    const Ref<UI::Widget> start = Play::WaitFor("m_startBtn");
    // The button can be found before anything listens to its click, and a press at that moment
    // would be lost.
    Play::WaitUntil("the start button to wake", [&] { return !start->OnClick().IsEmpty(); });
    Play::Press("m_startBtn");
}

// Loads the level before any event is raised, so a level that cannot be loaded throws while no
// listener has heard of an attempt.
void BeginAttempt() {
    if (!MatchProxy::Find()->LoadCurrentLevel()) throw std::runtime_error("The current level cannot be loaded");
    MatchProxy::Find()->Rewards().GetShowClothRewardID();
    Raise(GameEventType::Match_EnterCurrentInstance);
    // From inside a level the new attempt replaces one under way, which has to be restarted as
    // well as entered.
    if (IsInMatch()) Raise(GameEventType::Match_RestartCurrentInstance);
}

}  // namespace

void WaitForScene(const std::string& name) {
    Play::WaitUntil("the scene " + name, [&] {
        const Ref<SceneController> controller = SceneController::Instance();
        // The name alone is not enough: the old scene still carries it while a switch away from it
        // is running. The controller is tested first because it may not exist yet.
        return controller && !controller->IsSwitching() && controller->Scene()->SceneName == name;
    });
}

void ThroughLogin() {
    // Has to precede the press of the start button, which would begin the opening story on a new
    // save.
    SkipOpening();
    ThroughLoginAsNewPlayer();
    CloseWishPanel();
}

void CloseWishPanel() {
    const Ref<UI::Widget> mask = Play::Find("RaffleMediator/m_modellayer");
    if (!mask) return;
    Play::WaitUntil("the wish panel to stand", [&] { return !mask->OnClick().IsEmpty(); });
    // A point near the corner of the screen. It counts as beside the panel only if the mask is the
    // topmost object there, which the next test makes sure of.
    const Vec2 beside{8, 8};
    // What lies over it, the prize of a first try for example, is the caller's to see.
    if (UI::Root::Instance().ObjectAt(beside) != mask) return Raise(GameEventType::Raffle_CloseRaffleMediator);
    Play::Tap(beside);
    // The reference turns false when the widget is gone, so this waits for the real end of the
    // panel.
    Play::WaitUntil("the wish panel to close", [&] { return !mask; });
}

void ThroughLoginAsNewPlayer() {
    Play::WaitFor("btn_startGame");
    Play::Wait(1);
    Play::Press("btn_startGame");
    Play::WaitUntil("the login panel to close", [] { return !Play::Find("btn_startGame"); });
}

void ToTask(int taskId) {
    WaitForScene("Login");
    const auto& tasks = TaskCfgManager::Instance().TableDataDict();
    int before = 0;
    // Finds the greatest task id below the wanted one, whatever the order of the table. With ids
    // 10, 20 and 30, task 30 gives 20, and task 10 gives 0.
    for (const auto& [id, task] : tasks) before = id < taskId ? std::max(before, id) : before;
    Garden::PrepareSave(before);
    const int yurbel = static_cast<int>(ResourceType::Yurbel);
    // Read after the save is prepared, so that the balance is the one the task will meet. A price
    // of 5 with 2 in hand adds 3; with 7 in hand the result is -2 and nothing is added. An unknown
    // task id throws here.
    const int lacking = tasks.at(taskId)->openItemNum - PlayerResourceInfo::GetResource(yurbel);
    if (lacking > 0) PlayerResourceInfo::AddResource(yurbel, lacking);
    ThroughLogin();
}

void ToEndOfStory() {
    // ToTask waits too, but its argument is worked out before that wait.
    WaitForScene("Login");
    ToTask(TaskChain::TaskLimitId());
}

void ToMain() {
    SkipOpening();
    if (IsInMatch()) {
        MainViewProxy::Find()->AutoShowGiftBagPanelCount = 0;  // never the return that opens the well
        CloseLevelPanels();
        Raise(GameEventType::Match_ExitCurrentInstance, false);
        Raise(GameEventType::Match_ResetInstanceEnterSign);
        Raise(GameEventType::Match_CloseMatchLoadingMediator);
    }
    Raise(GameEventType::LoginView_CloseLoginViewMediator);
    Raise(GameEventType::SwitchScene_SwitchToMainScene);
    WaitForScene("Main");
}

void ToMatch() {
    if (!IsInMatch()) {
        PressLevelAndStart();
        return WaitForDoors();
    }
    CloseLevelPanels();
    BeginAttempt();
    Raise(GameEventType::SwitchScene_SwitchToMatchScene);
    WaitForScene("Match");
    // This route switches without closing any doors, so their opening is announced by hand to
    // those who wait for it.
    Raise(GameEventType::Match_DoorAnimationOpenCompleted);
}

void ToMatch(const LevelData& level) {
    // Has to come first, since the attempt loads the current level by itself.
    MatchProxy::Find()->SetLevel(PlayerMatchInfo::CurrentLevelId(), level);
    ToMatch();
}

void CloseDoorsToMatch() {
    BeginAttempt();
    Raise(GameEventType::Match_BuildMatchLoadingMediator,
          IsInMatch() ? LoadingPanelType::FromMatchToMatch : LoadingPanelType::FromMainToMatch);
}

void WaitForDoors() {
    // The listener writes to a local variable. The scope ties it to this call, so it is not left
    // behind when the wait throws.
    Scope waiting;
    bool open = false;
    const CallBack<> listener = Bind(waiting, [&] { open = true; });
    // Hears only an opening that comes after this line, so call it while the doors are still to
    // open.
    EventCenter::Instance().AddEventListener(GameEventType::Match_DoorAnimationOpenCompleted, listener);
    Play::WaitUntil("the doors to open", [&] { return open; });
    EventCenter::Instance().RemoveEventListener(GameEventType::Match_DoorAnimationOpenCompleted, listener);
}

}  // namespace Game::Travel

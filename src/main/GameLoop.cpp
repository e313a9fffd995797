#include "main/GameLoop.h"

#include "core/log/LogHelper.h"
#include "core/time/TimeHelper.h"
#include "core/types/TutorialSource.h"
#include "engine/input/Input.h"
#include "engine/scene/ComponentSteps.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/BackKey.h"
#include "main/InitGame.h"
#include "main/scenes/LoginScene.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

/// Escape and the back key leave what lies in front, but no step of the tutorial.
void ReadBackKey() {
    if (!Input::WentDown(Key::Escape) && !Input::WentDown(Key::Back)) return;
    if (!TutorialOverlay::IsShowing()) UI::GoBack();
}

}  // namespace

void GameLoop::OnCreated() {
    ComponentSteps::Instance().SetEntry(*this);
    InitGame::Start(*this);
    Owner().SetSurvives();
}

void GameLoop::OnStarted() {
    _sceneController->InitSceneController(this);
    _sceneController->SetScene(MakeOwn<LoginScene>(*_sceneController), LoginScene::Name, /*bGameFirstLoading=*/true);
}

void GameLoop::OnFrame() {
    TimeHelper::TimerUpdate();
    ReadBackKey();
    _sceneController->UpdateScene();
}

void GameLoop::OnFixedStep() {
    LogHelper::Refrensh();
}

void GameLoop::OnPause(bool pause) {
    OnAppPause().Call(pause);
    if (!pause) return;

    // A phone may end a paused app without another word.
    Guard([] { UserDataManager::Instance().SaveNow(); });
    LogHelper::Refrensh();
}

void GameLoop::OnQuit() {
    InitGame::QuitGameApp();
}

}  // namespace Game

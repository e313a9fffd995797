/*
 * Runs one attempt at a level between two scene switches. SceneEnter frees the home world's
 * facility cache and reports its loading as finished at once; SceneShow builds the stage and opens
 * the doors. SceneExit undoes this in order: handlers, input tasks, stage, then recycled objects.
 */
#include "main/scenes/MatchScene.h"

#include "core/resources/ObjectManager.h"
#include "core/scenes/SceneController.h"
#include "engine/base/Guard.h"
#include "engine/scene/CameraStack.h"
#include "main/scenes/MainScene.h"
#include "match/LevelStage.h"
#include "match/MatchInput.h"
#include "world/WorldFacilityController.h"

namespace Game {

MatchScene::MatchScene(SceneController& sceneController) : BaseScene(sceneController, Name) {
    subscriptions_.Add(GameEventType::SwitchScene_SwitchToMainScene,
                       AsSwitchRequest(Bind(this, &MatchScene::OnSwitchToMainScene)));
    subscriptions_.Add(GameEventType::SwitchScene_SwitchToMatchScene,
                       AsSwitchRequest(Bind(this, &MatchScene::OnSwitchToMatchScene)));
}

void MatchScene::SceneEnter(const std::string& /*lastSceneName*/) {
    IsScenenLoadFinished = false;
    CameraStack::PutFirst(CameraStack::UICamera());  // the effect camera draws over the UI
    WorldFacilityController::Instance().ClearWorldFacilityCache();
    Raise(GameEventType::SwitchScene_SwitchSceneComplete, SceneName);
    // Set before the event below, so that its listeners already find the scene loaded.
    IsScenenLoadFinished = true;
    Raise(GameEventType::SwitchScene_LoadSceneDataFinished);
}

// Whatever fails here, the doors open.
void MatchScene::SceneShow() {
    Guard(LevelStage::Build);
    MatchSceneBehaviour = MatchInput::Instance();
    Raise(GameEventType::MatchLoading_ShowDoorOpenAnimation);
}

void MatchScene::SceneExit() {
    _sceneController.KeepAssetsOf(Name);
    subscriptions_.RemoveAll();
    // Stopped before the teardown, so that no input task works on a board that is being taken
    // apart.
    StopTasks(MatchSceneBehaviour);
    Guard(LevelStage::TearDown);
    // Comes last so that objects recycled by the teardown go too; the guard above lets it run even
    // if that fails.
    ObjectManager::Instance().ClearRecycledSceneObjects();
}

void MatchScene::OnSwitchToMainScene() {
    _sceneController.SetScene(MakeOwn<MainScene>(_sceneController), MainScene::Name, /*bGameFirstLoading=*/false);
}

void MatchScene::OnSwitchToMatchScene() {
    // The new scene has its own subscriptions, so the RemoveAll of the old one does not touch
    // them.
    _sceneController.SetScene(MakeOwn<MatchScene>(_sceneController), Name, /*bGameFirstLoading=*/false);
}

}  // namespace Game

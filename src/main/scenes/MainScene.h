#pragma once

#include "core/events/Subscriptions.h"
#include "core/scenes/BaseScene.h"
#include "engine/base/Task.h"

namespace Game {

/// One visit to the home world. It loads the world over about a second and reports its progress to the login panel; on
/// the way back from a level it starts that level's tutorial, or holds it until the reward's window has closed.
class MainScene final : public BaseScene {
public:
    static constexpr const char* Name = "Main";

    explicit MainScene(SceneController& sceneController);

    void SceneEnter(const std::string& lastSceneName) override;
    void SceneShow() override;
    void SceneExit() override;

    int ToEexcutedTutorialld() const override { return _toExecutedTutorialId; }
    void SetToEexcutedTutorialld(int id);

private:
    void LoadMainSceneData();
    Task LoadMainSceneDataAsync();
    Task InitWorldFacility();
    static void InitWorldMap();
    static void LoadRoleAndNPC();
    static void LoadCloseShot();
    static void LoadSceneEffect();

    void OnLoadClouldComplete() { MarkLoaded(_isLoadCloudComplete); }
    void OnLoadFacilityComplete() { MarkLoaded(_isLoadFacilityComplete); }
    void OnLoadMapBlockComplete() { MarkLoaded(_isLoadMapBlockComplete); }
    void MarkLoaded(bool& flag);

    /// Whether a step was opened or is held.
    bool CheckOpenBeginnerTutorial(int instanceID);
    void OnWindowClose(const std::string& windowName);
    void OnShowMatchReward(AddClothesWinodwFrom from, int id);

    void OnSwitchToMatchScene();
    void OnSwitchToLoginScene();

    bool _isLoadCloudComplete = false;
    bool _isLoadFacilityComplete = false;
    bool _isLoadMapBlockComplete = false;
    bool _beShowingMatchReward = false;
    int _toExecutedTutorialId = 0;
    Subscriptions sceneEvents_;
    Subscriptions rewardEvents_;  ///< still heard while the main view closes
};

}  // namespace Game

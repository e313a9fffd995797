#include "match/LevelStage.h"

#include "engine/base/Guard.h"
#include "engine/scene/Scenes.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/board/MatchDropController.h"
#include "match/effects/MatchObjectPoolManager.h"
#include "match/specials/hints/MatchHintController.h"
#include "userdata/UserDataManager.h"

namespace Game::LevelStage {

void Build() {
    LevelScope::Begin();
    Guard([] { Raise(GameEventType::Match_BuildMatchMediator); });

    const Ref<SceneObject> board = Scenes::Find("Match");
    const Ref<Camera> effectCamera = Scenes::Find("EffectCamera")->Find<Camera>();
    MatchOperationController::Instance().InitGameController(board, effectCamera);
    Guard([&] { MatchContext::Instance().InitMatchContext(board); });
    MatchInput::Instance()->SetEffectCamera(effectCamera);
    MatchOperationController::Instance().GamePrepare();
}

void TearDown() {
    MatchOperationController::Instance().DestroyGameController();
    MatchDropController::Instance().DestroyController();
    MatchHintController::Instance().DestroyController();
    MatchCombineController::Instance().DestroyController();
    MatchDestroyController::Instance().DestroyMatchController();
    MatchContext::Instance().DestroyMatchContext();
    MatchObjectPoolManager::Instance().DestroyMatchObjectPoolManager();
    // The room tasks have only now been told the last of what was removed and made.
    UserDataManager::Instance().SerializeTaskUserData();
}

void ReportPieces() {
    MatchDropController::Instance().ReportRemoved();
    MatchCombineController::Instance().ReportMade();
}

}  // namespace Game::LevelStage

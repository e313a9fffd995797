#pragma once

#include "core/Prelude.h"
#include "engine/base/Ref.h"

namespace Engine {
class Analytics;
class Component;
}  // namespace Engine

namespace Game::inline Init {

/// The order in which the game starts and quits; `GameLoop` calls each once. A step that fails is reported and the
/// others still run, so that no service can keep the save from being loaded or written.
class InitGame {
public:
    static void Start(Component& gameLoopHost);
    static void QuitGameApp();

    static bool IsLoadAllFinished();
    /// None until the analytics service has answered that it is usable.
    static Ref<Analytics> FirebaseApp();

private:
    static void InitGameAll();
    static void InitGameSDK();
    static void InitEnvironment();
    static void InitThirdPartPlugin();
    static void InitGameMiddleware();
    static void InitGameAssistant();
    static void InitGameModule();

    static void InitFirebaseSDK();
    static void InitFaceBookSDK();
    static void InitAdjustSDK();
    static void InitAndroidPush();
};

}  // namespace Game::inline Init

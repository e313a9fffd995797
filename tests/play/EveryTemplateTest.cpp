#include <filesystem>

#include "core/resources/ObjectManager.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

using EveryTemplate = EngineTest;

// The content build does not know the game's own components, so a misspelt one shows only here.
TEST_F(EveryTemplate, IsMadeWithoutAnError) {
    Play::StartGame();
    Travel::ToMain();
    int made = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("Assets")) {
        if (file.path().extension() != ".prefab") continue;
        const Ref<SceneObject> object = ObjectManager::Instance().InstantiateObject(file.path().string());
        ASSERT_TRUE(object) << file.path();
        RunFrames();
        if (object) object->DestroyNow();
        ++made;
    }
    EXPECT_GT(made, 0);
}

}  // namespace
}  // namespace Game

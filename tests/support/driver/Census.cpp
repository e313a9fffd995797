#include "support/driver/Census.h"

#include <fmt/ranges.h>

#include "core/audio/AudioManager.h"
#include "core/events/EventCenter.h"
#include "core/resources/ObjectManager.h"
#include "core/resources/ResourceManager.h"
#include "core/scenes/SceneController.h"
#include "core/time/BaseTimer.h"
#include "core/ui/UIManager.h"
#include "engine/audio/SoundSource.h"
#include "engine/base/Hold.h"
#include "engine/scene/SceneTree.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Timers.h"
#include "engine/ui/Toolkit.h"
#include "engine/ui/format/Library.h"
#include "support/driver/Play.h"

namespace Game {

Census Census::Take() {
    Census census{{
        {"scene objects", 0},
        {"sound sources", 0},
        {"widgets", UI::Toolkit::WidgetCount()},
        {"tasks", Tasks::RunningCount()},
        {"tweens", Tweens::RunningCount()},
        {"timers", PerRun<BaseTimer>().LiveCount() + UI::Timers::Count()},
        {"listeners", EventCenter::Instance().ListenerCount()},
        {"holds", Hold::TokensHeld()},
        {"asset uses", ResourceManager::Instance().UseCount()},
        {"cached assets", ResourceManager::Instance().CachedCount()},
        {"loaded assets", Bundle::LoadedAssetCount()},
        {"lent instances", ObjectManager::Instance().InstanceCount()},
        {"open bundles", Bundle::OpenCount()},
        {"UI packages", static_cast<int>(UI::Library::Instance().packages.size())},
    }};
    // Which recordings the garden has played is chance, so their players are no scene objects here.
    const Ref<SceneObject> players = AudioManager::Instance().soundPlayerObject();
    census.counts["sound sources"] = static_cast<int>(players->FindAllBelow<SoundSource>().size());
    for (const auto* family : {&SceneTree::Instance().roots, &SceneTree::Instance().apart}) {
        SceneTree::Walk(*family, [&](const SceneObject& object) {
            const bool isCounted = &object != players.Get();
            census.counts["scene objects"] += isCounted;
            return isCounted;
        });
    }
    return census;
}

Census Census::TakeWithoutCaches() {
    AudioManager::Instance().DropSilentPlayers(0);
    SceneController::Instance()->DropKeptAssets();
    UIManager::Instance().DropIdlePackages(0);
    ObjectManager::Instance().ClearRecycledSceneObjects();
    Play::Frames();
    for (const auto& root : SceneTree::Instance().roots) {
        if (root->Name() == "Backstage" && root->ChildCount() == 0) root->DestroyLater();  // where they were parked
    }
    // What goes may have borrowed something else, which is then parked.
    for (int round = 0; round < 2; ++round) {
        ResourceManager::Instance().DropParkedAssets(0);
        Play::Frames();
    }
    return Take();
}

std::string Census::GrowthSince(const Census& before) const {
    std::vector<std::string> grown;
    for (const auto& [what, count] : counts) {
        const int earlier = before.counts.at(what);
        if (count > earlier) grown.push_back(fmt::format("{}: {} -> {}", what, earlier, count));
    }
    return fmt::format("{}", fmt::join(grown, "; "));
}

}  // namespace Game

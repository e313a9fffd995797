/*
 * Lends a reward box to a holder in its shut state and later plays its opening. Show resets the
 * skeletons before the box is handed out, and Open needs a box that has loaded.
 */
#include "economy/RewardBox.h"

#include <fmt/core.h>

#include "core/defines/SysPathDefine.h"
#include "core/ui/LentEffect.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/ui/Ui.h"

namespace Game::RewardBox {

Ref<UI::Wrapper> Show(const Ref<UI::Graph>& holder, bool destoryCache) {
    const auto box =
        ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "RewardBox_prefeb"), holder, destoryCache);
    if (!box) return {};
    for (const auto& skeleton : box->Content()->FindAllBelow<SkeletonPlayer>()) skeleton->Reset();
    return box;
}

void Open(const Ref<SceneObject>& box, Delegate<> opened) {
    for (const auto& skeleton : box->FindAllBelow<SkeletonPlayer>()) skeleton->Play(0, "idle", /*loop=*/false);
    box->Descendant("UI_BOXjiangli")->Find<ParticleEmitter>()->Play();
    // Added after Play, since the track it listens to is the one just started.
    box->FindBelow<SkeletonPlayer>()->Current(0)->OnComplete().Add(std::move(opened));
}

}  // namespace Game::RewardBox

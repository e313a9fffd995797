#pragma once

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/ui/Graph.h"

namespace Game::RewardBox {

/// Of its scene object, when it has arrived.
inline constexpr float FullScale = 108;

/// The box that a chapter's and a room's rewards come out of, shut, as a lent effect. None when it can't be loaded.
Ref<UI::Wrapper> Show(const Ref<UI::Graph>& holder, bool destoryCache);
void Open(const Ref<SceneObject>& box, Delegate<> opened);

}  // namespace Game::RewardBox

#pragma once

#include "core/Prelude.h"
#include "engine/ui/Component.h"
#include "userdata/SuitData.h"

namespace Game {

/// One suit on a brand's page. It keeps nothing, so any row of the list can show any suit.
struct SuitItem {
    static constexpr int CompleteText = 7010283;

    static void OnRender(const Ref<UI::Component>& row, const SuitData& suit);
};

}  // namespace Game

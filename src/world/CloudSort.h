#pragma once

#include "core/Prelude.h"
#include "engine/scene/Component.h"

namespace Game {

/// Puts the clouds of a group at one depth and in order from left to right, so that each overlaps the one before, and
/// names them by their number. It goes with its object.
class CloudSort final : public Component {
private:
    void OnCreated() override;
};

}  // namespace Game

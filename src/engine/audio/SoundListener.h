#pragma once

#include "engine/scene/Component.h"

namespace Engine {

/// The player's ear, usually on the main camera: `<listener/>`. The one that was enabled last counts; while there is
/// none, every source counts as near.
class SoundListener final : public Component {
private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Engine

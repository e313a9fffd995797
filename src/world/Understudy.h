#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/scene/ComponentKinds.h"

namespace Game {

class FacilityComponent;

/// Lets a story's effect take the place of a group's facilities, whichever style they have. They are hidden while it
/// shows, and grow again when it goes. The player's records are left alone, so an interrupted story leaves no trace.
class Understudy final : public Component {
public:
    /// `<Understudy group="4020020"/>`
    struct Authored {
        int group = 0;

        static Authored Read(ComponentReader& reader);
    };

    explicit Understudy(const Authored& authored) : group_(authored.group) {}

private:
    void OnEnabled() override;
    void OnDisabled() override;

    int group_;
    std::vector<Ref<FacilityComponent>> hidden_;
};

}  // namespace Game

#pragma once

#include "core/Prelude.h"
#include "engine/scene/ComponentKinds.h"

namespace Game {

/// Lets a piece of scenery float gently to and fro about its place, as a cloud does. It goes with its object.
class Drift final : public Component {
public:
    /// `<Drift by="0.6 0.1" seconds="24"/>`
    struct Authored {
        Vec2 by;            ///< the farthest that it gets to either side, in units
        float seconds = 0;  ///< of one whole swing

        static Authored Read(ComponentReader& reader);
    };

    explicit Drift(const Authored& authored) : settings_(authored) {}

private:
    void OnStarted() override;

    Authored settings_;
};

}  // namespace Game

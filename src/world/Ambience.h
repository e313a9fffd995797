#pragma once

#include "core/Prelude.h"
#include "engine/scene/ComponentKinds.h"

namespace Game {

/// Brings in the sounds of a place one by one, once the login panel no longer hides it: it activates its object's
/// children, which are authored inactive, in their order. It goes with its object.
class Ambience final : public Component {
public:
    /// `<Ambience gap="3"/>`
    struct Authored {
        float gap = 0;  ///< seconds from one child to the next

        static Authored Read(ComponentReader& reader);
    };

    explicit Ambience(const Authored& authored) : settings_(authored) {}

private:
    void OnFrame() override;

    Authored settings_;
    int activated_ = 0;
    double nextTime_ = 0;
};

}  // namespace Game

#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Engine {

class IsoObject;

/// `<contact>`: a circle on the ground, round the position of its object's `IsoObject`. When two come closer than both
/// radii together, the components of each object get `OnContact` in the next fixed step, once until they have parted.
class Contact final : public Component {
public:
    static constexpr float UsualRadius = 0.5f;

    struct Authored {
        float radius = UsualRadius;  ///< in iso units

        static Authored Read(ComponentReader& reader);
    };

    explicit Contact(const Authored& authored) : radius_(authored.radius) {}

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFixedStep() override;
    bool Touches(const Contact& other) const;

    float radius_;
    Ref<IsoObject> place_;
    std::vector<Ref<Contact>> touching_;
};

}  // namespace Engine

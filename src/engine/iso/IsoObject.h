#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

namespace Engine {

/// `<iso>`: gives its object a place and a size in isometric space. The depth, world z, is the game's to set.
class IsoObject final : public Component {
public:
    struct Authored {
        Vec3 size;
        std::optional<Vec3> position;  ///< taken when the object is created

        static Authored Read(ComponentReader& reader);
    };

    explicit IsoObject(const Authored& authored = {}) : size_(authored.size), start_(authored.position) {}

    /// As it was last set: moving the object by other means does not change it.
    Vec3 Position() const { return position_; }
    /// Moves the object's world x and y inside the call, whether the component is enabled or not.
    void SetPosition(Vec3 position);

    Vec3 Size() const { return size_; }
    void SetSize(Vec3 size) { size_ = size; }

private:
    void OnCreated() override;

    Vec3 position_, size_;
    std::optional<Vec3> start_;
};

/// Both belong to the component. For a missing one the tween is over at once.
Tween TweenIsoX(const Ref<IsoObject>& object, float to, double seconds);
Tween TweenIsoY(const Ref<IsoObject>& object, float to, double seconds);

}  // namespace Engine

#include "world/Drift.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

namespace Game {

Drift::Authored Drift::Authored::Read(ComponentReader& reader) {
    return {.by = reader.Vector2("by"), .seconds = reader.Number("seconds", 20)};
}

void Drift::OnStarted() {
    const auto place = [this, home = Owner().LocalPosition()](float degrees) {
        const Vec2 offset = settings_.by * std::sin(Radians(degrees));
        Owner().SetLocalPosition(home + Vec3{offset.x, offset.y, 0});
    };
    TweenNumber(this, 0, 360, settings_.seconds, Bind(this, place)).WithEase(Ease::Linear).WithLoops(ForEver);
}

}  // namespace Game

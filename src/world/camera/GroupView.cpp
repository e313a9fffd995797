#include "world/camera/GroupView.h"

#include <algorithm>

#include "engine/iso/Iso.h"
#include "userdata/PlayerFacilityInfo.h"
#include "world/camera/CameraRig.h"

namespace Game {
namespace {

constexpr Vec3 NoCurrentOption{99, 99, 99};
/// How much of the screen's height the bar covers at the top, and the style panel at the bottom.
constexpr float BarShare = 0.1f, PanelShare = 0.33f;

/// A box in the world that grows round what it is given.
struct Extent {
    Vec2 low, high;

    void Add(Vec2 point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
};

}  // namespace

std::optional<Vec2> CameraPlaceForGroup(int groupId, Vec3 isoPosition) {
    if (isoPosition == NoCurrentOption || !std::isfinite(isoPosition.Length())) return std::nullopt;

    Extent group{Iso::ToWorld(isoPosition), Iso::ToWorld(isoPosition)};
    for (const auto& [guid, record] : PlayerFacilityInfo::FacilityModelDict()) {
        const std::vector<float>&position = record->FacilityPosition, &size = record->FacilitySize;
        if (record->GroupId != groupId || position.size() < 3 || size.size() < 3) continue;
        const Vec3 corner{position[0], position[1], position[2]};
        for (const Vec3 reach : {Vec3{}, Vec3{size[0], 0, 0}, Vec3{0, size[1], 0}, Vec3{size[0], size[1], size[2]}}) {
            group.Add(Iso::ToWorld(corner + reach));
        }
    }
    return Lerp(group.low, group.high, 0.5f) - Vec2{0, (PanelShare - BarShare) * CameraRig::UsualSize};
}

}  // namespace Game

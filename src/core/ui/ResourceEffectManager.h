#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string_view>

#include "core/Singleton.h"
#include "core/types/ResourceType.h"
#include "engine/tween/Ease.h"
#include "engine/ui/Component.h"

namespace Game {

/// The screens whose resource counters can be the targets of flights.
enum class ResourcesLocationType { None = 0, MainViewMediator = 1 };

/// From a member's name or number.
std::optional<ResourcesLocationType> ParseResourcesLocationType(std::string_view text);

/// Lets collected resources fly to their counters, and knows those counters without owning them. One for the run.
class ResourceEffectManager : public Singleton<ResourceEffectManager> {
public:
    /// Replaces an earlier target.
    void SetObjToResourcesLocationDic(ResourcesLocationType locationType, ResourceType resourceType,
                                      const Ref<UI::Widget>& component);
    /// None also when the target has been disposed.
    Ref<UI::Widget> GetObjFromResourcesLocationDic(ResourcesLocationType locationType, ResourceType resourceType) const;
    void RemoveResouceDicFromResourceLocationDic(ResourcesLocationType locationType);

    /// Lets a resource fly along a curve, with a sound as it leaves, flies and arrives, and answers the flying object,
    /// which stands at the start. Gold and Yurbels fly as trails of the given `scale`, all else as an icon of `size`.
    /// The points are global. When the object or its parent is disposed, the flight ends without sound or callback.
    Ref<UI::Widget> MoveIconWithBezierCurve(ResourceType type, Vec2 size, Vec2 startPos, Vec2 endPos,
                                            float middle_offset, float outSide_offset, const Ref<UI::Component>& parent,
                                            double duration, Ease easeType, bool destroyOnComplete,
                                            Delegate<> callback = {}, int sotringoder = 0, Vec2 scale = {1, 1});
    /// The point at `middle_offset` of the way, moved aside by `outSide_offset` of the way's length: upwards in the UI,
    /// and to the left of a vertical way.
    static Vec2 CaculateBezierControlPoint(Vec2 startPos, Vec2 endPos, float middle_offset, float outSide_offset);

private:
    struct Flight;
    using FlightState = std::shared_ptr<Flight>;

    void StartMove(const FlightState& flight);
    void PlayFlySound(const FlightState& flight);
    void Arrive(const FlightState& flight);

    std::map<ResourcesLocationType, std::map<ResourceType, Ref<UI::Widget>>> ResourcesObjDic;
};

}  // namespace Game

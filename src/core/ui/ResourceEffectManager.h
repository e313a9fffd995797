#pragma once

#include <map>
#include <optional>
#include <string_view>

#include "core/Singleton.h"
#include "core/types/ResourceType.h"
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

private:
    std::map<ResourcesLocationType, std::map<ResourceType, Ref<UI::Widget>>> ResourcesObjDic;
};

}  // namespace Game

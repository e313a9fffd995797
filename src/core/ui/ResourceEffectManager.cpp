#include "core/ui/ResourceEffectManager.h"

namespace Game {

std::optional<ResourcesLocationType> ParseResourcesLocationType(std::string_view text) {
    if (text == "None" || text == "0") return ResourcesLocationType::None;
    if (text == "MainViewMediator" || text == "1") return ResourcesLocationType::MainViewMediator;
    return std::nullopt;
}

void ResourceEffectManager::SetObjToResourcesLocationDic(ResourcesLocationType locationType, ResourceType resourceType,
                                                         const Ref<UI::Widget>& component) {
    ResourcesObjDic[locationType][resourceType] = component;
}

Ref<UI::Widget> ResourceEffectManager::GetObjFromResourcesLocationDic(ResourcesLocationType locationType,
                                                                      ResourceType resourceType) const {
    const auto location = ResourcesObjDic.find(locationType);
    if (location == ResourcesObjDic.end()) return {};
    const auto target = location->second.find(resourceType);
    return target == location->second.end() ? nullptr : target->second;
}

void ResourceEffectManager::RemoveResouceDicFromResourceLocationDic(ResourcesLocationType locationType) {
    ResourcesObjDic.erase(locationType);
}

}  // namespace Game

/*
 * Works out which styles a panel offers, from the table of facility groups. Tasks and restyling
 * start from a group and share AllStylesOf, while a scene package searches the groups for its
 * style. An unknown id gives an empty list and group 0.
 */
#include "world/styles/StyleOffer.h"

#include <algorithm>

#include "config/WorldTables.h"
#include "world/WorldFacilityController.h"

namespace Game {
namespace {

/// The neglected state is no style that one could go back to.
StyleOffer AllStylesOf(int groupId) {
    const auto group = FacilityGroupCfgManager::Instance().GetConfigByID(groupId);
    if (!group) return {};
    StyleOffer offer{groupId, group->changeList};
    // Works on a copy, so the table stays whole: styles 1, 2 and 3 with default 1 leave 2 and 3.
    std::erase(offer.options, group->defaultOption);
    return offer;
}

}  // namespace

StyleOffer StyleOffer::ForTask(int groupId, int taskId) {
    StyleOffer offer = AllStylesOf(groupId);
    // Set even when the group is unknown, so that the panel still knows a task is waiting.
    offer.taskId = taskId;
    return offer;
}

StyleOffer StyleOffer::ForRestyling(int optionId) {
    return AllStylesOf(WorldFacilityController::GetFacilityGroupIDByOption(optionId));
}

StyleOffer StyleOffer::ForScenePackage(int optionId) {
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        if (std::ranges::count(group->additionalOption, optionId) > 0) return {id, {optionId}};
    }
    return {};
}

}  // namespace Game

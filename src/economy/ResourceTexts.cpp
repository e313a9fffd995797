/*
 * Looks up a resource's name in the user resource table by the numeric value of its type, and puts
 * that name into the tip that is raised as an event.
 */
#include "economy/ResourceTexts.h"

#include "config/EconomyTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "engine/text/Format.h"

namespace Game {

std::string ResourceName(ResourceType type) {
    const auto row = UserResourceCfgManager::Instance().GetConfigByID(static_cast<int>(type));
    return row ? row->name : std::string();
}

void ShowReceivedTip(ResourceType type) {
    constexpr int ReceivedText = 7010041;
    Raise(GameEventType::UICommon_ShowMiddleAlertTip,
          Format(CommonMethods::ClientString(ReceivedText), ResourceName(type)));
}

}  // namespace Game

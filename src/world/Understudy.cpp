/*
 * Enabling notes the group's current facilities and hides them; disabling brings back that same
 * list, not whatever is current by then.
 */
#include "world/Understudy.h"

#include <utility>

#include "world/FacilityComponent.h"
#include "world/WorldFacilityController.h"

namespace Game {

Understudy::Authored Understudy::Authored::Read(ComponentReader& reader) {
    return {.group = reader.Integer("group")};
}

void Understudy::OnEnabled() {
    hidden_ = WorldFacilityController::Instance().CurrentFacilitiesOf(group_);
    for (const auto& facility : hidden_) facility->HideFacility();
}

void Understudy::OnDisabled() {
    // The list is emptied before the loop, and facilities destroyed meanwhile are passed over.
    for (const auto& facility : std::exchange(hidden_, {})) {
        if (!facility) continue;
        facility->ReShowFacility();
        facility->PlayFacilityBirthAnimation();
    }
}

}  // namespace Game

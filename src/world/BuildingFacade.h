#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the panel in which a facility's style is chosen. A long press, a task, a story and the shop all open
/// it by `Facility_BuildBuildingMediator`.
class BuildingFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "FacilityFacade";

    BuildingFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    /// `id` is a group when a story or a task opens the panel, else an option.
    void OnBuildFacilityMediator(int id, int taskId, bool bStoryOpened, bool scencePackage);
    void OnCloseFacilityMediator();
    void OnADPlayComplete(ADType type, int optionId);

    bool _isStoryOpend = false;
    Subscriptions subscriptions_;
};

}  // namespace Game

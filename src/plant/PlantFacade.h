#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

class FieldIntroWindow;
class FrenzyIntroWindow;

/// The module of the nursery: its model, its panel, and the panel's two windows, each of which is open once at most.
class PlantFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "PlantFacade";

    PlantFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void BuildPlantMediator();
    void ClosePlantMediator();
    void ShowFrenzyIntroWindow();
    void ShowFieldLvIntroWindow(PlantTipsType type);

    Ref<FrenzyIntroWindow> _frenzyIntroWindow;
    Ref<FieldIntroWindow> _fieldIntroWindow;
    Subscriptions subscriptions_;
};

}  // namespace Game

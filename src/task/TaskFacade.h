#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of the tasks, their chapters and the choice dialog.
class TaskFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "TaskFacde";

    TaskFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildTaskMediator();
    void OnBuildTaskChooseMediator(int chooseId, int taskId);
    void OnMainSceneLeft();

    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the tasks, their chapters and the choice dialog.
class TaskFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "TaskFacde";

    TaskFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override {
        CloseAgain(GameEventType::Task_BuildTaskMediator, GameEventType::Task_CloseTaskMediator);
        HearWithoutAnswer(GameEventType::Task_CloseTaskMediator, GameEventType::Task_BuildTaskChooseMediator,
                          GameEventType::Task_CloseTaskChooseMediator);
    }
};

}  // namespace Game

/*
 * Opens and closes the task window and the choice dialog on request, and registers the proxy that
 * holds the task model. Leaving the main view closes both panels, while the proxy stays until
 * `OnRemove`.
 */
#include "task/TaskFacade.h"

#include "task/TaskProxy.h"
#include "task/choice/TaskChooseMediator.h"
#include "task/window/TaskMediator.h"

namespace Game {

using Event = GameEventType;

void TaskFacade::OnRegister() {
    subscriptions_.Add(Event::Task_BuildTaskMediator, Bind(this, &TaskFacade::OnBuildTaskMediator));
    subscriptions_.Add(Event::Task_CloseTaskMediator, Bind(this, &TaskFacade::Close<TaskMediator>));
    subscriptions_.Add(Event::Task_BuildTaskChooseMediator, Bind(this, &TaskFacade::OnBuildTaskChooseMediator));
    subscriptions_.Add(Event::Task_CloseTaskChooseMediator, Bind(this, &TaskFacade::Close<TaskChooseMediator>));
    subscriptions_.Add(Event::MainView_CloseMainViewMediator, Bind(this, &TaskFacade::OnMainSceneLeft));
    RegisterProxy(MakeOwn<TaskProxy>());
}

void TaskFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(TaskProxy::NAME);
}

void TaskFacade::OnBuildTaskMediator() {
    // A window that is already open is only made visible again; it is neither built a second time
    // nor given its data anew.
    if (const auto open = RetrieveMediator(TaskMediator::NAME).As<FairyBase>()) return open->ChangeVisible(true);
    Open<TaskMediator>()->SetData();
}

void TaskFacade::OnBuildTaskChooseMediator(int chooseId, int taskId) {
    const auto choice = StoryChooseOptionCfgManager::Instance().GetConfigByID(chooseId);
    // An unknown choice is logged and opens nothing, so the dialog always starts with a valid
    // config.
    if (!choice) return Console::Error("There is no choice {}", chooseId);
    Open<TaskChooseMediator>()->SetData(*choice, taskId);
}

void TaskFacade::OnMainSceneLeft() {
    Close<TaskChooseMediator>();
    Close<TaskMediator>();
}

}  // namespace Game

/*
 * Builds the four parts of the task model, connects them to their events and passes questions
 * about the current task on to the chain.
 */
#include "task/TaskProxy.h"

#include "task/model/DailyTasks.h"
#include "task/model/RoomTasks.h"
#include "task/model/TaskChain.h"
#include "task/model/TaskChapters.h"

namespace Game {

// The chain receives a reference to the chapters. Members are built in the order of their
// declaration, so `chapters_` must stay declared before `chain_`.
TaskProxy::TaskProxy()
    : Proxy(NAME),
      chapters_(MakeOwn<TaskChapters>()),
      chain_(MakeOwn<TaskChain>(*chapters_)),
      dailies_(MakeOwn<DailyTasks>()),
      rooms_(MakeOwn<RoomTasks>()) {}

TaskProxy::~TaskProxy() = default;

Ref<TaskProxy> TaskProxy::Find() {
    return Facade::Instance().RetrieveProxy(NAME).As<TaskProxy>();
}

void TaskProxy::OnRegister() {
    rooms_->Listen(subscriptions_);
    chain_->Listen(subscriptions_);
    chapters_->Listen(subscriptions_);
    dailies_->Listen(subscriptions_);
}

int TaskProxy::CurrentTaskID() const {
    return chain_->CurrentTaskID();
}

int TaskProxy::CurrentTaskStoryId() const {
    return chain_->CurrentTaskStoryId();
}

void TaskProxy::InterruptCurrentTask() {
    chain_->TaskInterrupt();
}

}  // namespace Game

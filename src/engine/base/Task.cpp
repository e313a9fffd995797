/*
 * Drives coroutines from frame to frame. `StartTask` wraps one in a shared `RunningTask`, gives it
 * to the host's scope and runs its first step; `Tasks::Step` later resumes those whose wait is
 * over. Each `co_await` passes through the promise, which leads to the running task noting a
 * frame, an operation or an inner task to wait for. A finished task resumes its outer tasks
 * directly, while stopping spreads inwards and outwards. Only `Tasks::Step` removes tasks from the
 * schedule, so its indices hold while a step starts others.
 */
#include "engine/base/Task.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"

namespace Engine {
namespace Detail {

/// A coroutine on its way, with what it waits for. The schedule shares it with handles and scopes; the coroutine's own
/// frame goes as soon as the task is over and no step of it is running.
class RunningTask final : public Activity, public std::enable_shared_from_this<RunningTask> {
public:
    RunningTask(Task task, Lifetime host) : task_(std::move(task)), host_(std::move(host)) {
        task_->frame_.promise().task = this;
    }

    /// Enters the schedule and runs the first step.
    void Start();
    void Step();
    void Stop() override;
    bool IsOver() const override { return phase_ == Phase::Finished || phase_ == Phase::Stopped; }

    bool IsDue(std::int64_t frame) const {
        // A task with an inner one is never due; the inner one's `Finish` resumes it.
        return phase_ == Phase::Started && !inner_ && frame >= dueFrame_ && (!operation_ || operation_->IsOver());
    }
    void WaitUntil(std::int64_t frame, std::shared_ptr<Activity> operation) {
        dueFrame_ = frame;
        operation_ = std::move(operation);
    }
    /// Answers whether this task has to wait.
    bool WaitForInner(const std::shared_ptr<RunningTask>& inner);
    void RethrowFailure() const {
        if (failure_) std::rethrow_exception(failure_);
    }

    const Lifetime& Host() const { return host_; }
    /// Of a task that is not over.
    std::string Text() const {
        return fmt::format("{} waits for {}\n", task_->frame_.promise().function,
                           inner_       ? "a task"
                           : operation_ ? "an operation"
                                        : fmt::format("frame {}", dueFrame_));
    }

private:
    enum class Phase { Made, Started, Finished, Stopped };

    void Finish();

    // Emptied when the task is over, while handles may still hold this object.
    std::optional<Task> task_;
    Lifetime host_;
    Phase phase_ = Phase::Made;
    bool inStep_ = false;
    std::int64_t dueFrame_ = 0;
    std::shared_ptr<Activity> operation_;
    std::shared_ptr<RunningTask> inner_;
    // Weak, because `inner_` already holds the other direction and a strong pair would keep itself
    // alive.
    std::vector<std::weak_ptr<RunningTask>> outers_;
    std::exception_ptr failure_;  ///< kept only for outer tasks that were waiting
};

}  // namespace Detail

using Detail::RunningTask;

namespace {

struct Schedule {
    void OnRunEnding() {
        // Walks a copy, since destructors of a coroutine's locals run in `Stop` and may start
        // further tasks.
        for (const auto& task : std::vector(tasks)) task->Stop();
    }
    std::vector<std::shared_ptr<RunningTask>> tasks;  ///< in start order
};

}  // namespace

void RunningTask::Start() {
    // A host scope that has ended has already stopped the task in `KeepActivity`.
    if (IsOver()) return;
    phase_ = Phase::Started;
    const Task::promise_type& promise = task_->frame_.promise();
    if (promise.hasOwner) {
        if (!promise.owner) return Stop();
        promise.owner->OwnScope().KeepActivity(shared_from_this());
        // The owner's scope may have ended too, and then the coroutine frame is gone and must not
        // be resumed.
        if (IsOver()) return;
    }
    PerRun<Schedule>().tasks.push_back(shared_from_this());
    Step();
}

void RunningTask::Step() {
    const auto self = shared_from_this();
    operation_.reset();
    inStep_ = true;
    task_->frame_.resume();
    inStep_ = false;
    // `Stop` inside the step only marks the phase, as a running frame must not be destroyed; it is
    // freed here instead.
    if (phase_ == Phase::Stopped) {
        if (const auto exception = task_->frame_.promise().exception) ReportException(exception);
        task_.reset();
    } else if (task_->frame_.done()) {
        Finish();
    }
}

void RunningTask::Finish() {
    phase_ = Phase::Finished;
    // Copied out first, since the promise dies with the frame.
    const std::exception_ptr exception = task_->frame_.promise().exception;
    task_.reset();
    // With nobody waiting the failure is reported here and not stored, so a later `co_await` of
    // this task does not throw it.
    if (outers_.empty()) {
        if (exception) ReportException(exception);
        return;
    }
    failure_ = exception;
    for (const auto& known : std::exchange(outers_, {})) {
        const auto outer = known.lock();
        if (!outer || outer->IsOver()) continue;
        outer->inner_.reset();
        // An outer task that is still in the step which started this one goes on by itself.
        if (!outer->inStep_) outer->Step();
    }
}

void RunningTask::Stop() {
    if (IsOver()) return;
    const auto self = shared_from_this();
    // Set before the others are stopped: inner and outer tasks stop each other, and the check at
    // the top ends that circle.
    phase_ = Phase::Stopped;
    operation_.reset();
    if (const auto inner = std::exchange(inner_, nullptr)) inner->Stop();
    if (!inStep_) task_.reset();
    for (const auto& known : std::exchange(outers_, {})) {
        if (const auto outer = known.lock()) outer->Stop();
    }
}

bool RunningTask::WaitForInner(const std::shared_ptr<RunningTask>& inner) {
    // Nothing to wait for, but an outer task that was stopped during this step still has to
    // suspend, so that `Step` can free it.
    if (!inner || inner->phase_ == Phase::Finished) return IsOver();
    if (IsOver() || inner->IsOver()) {
        inner->Stop();
        Stop();
        return true;
    }
    inner_ = inner;
    // Registered before the start, so that an inner task failing in its first step finds whom to
    // pass the exception to.
    inner->outers_.push_back(weak_from_this());
    if (inner->phase_ == Phase::Made) inner->Start();
    // An inner task that finished within `Start` has cleared `inner_`, and the outer one goes on
    // without suspending.
    return IsOver() || inner_;
}

bool Task::InnerWait::await_suspend(Frame outer) {
    return outer.promise().task->WaitForInner(inner);
}

void Task::InnerWait::await_resume() const {
    if (inner) inner->RethrowFailure();
}

std::suspend_always Task::promise_type::await_transform(Seconds seconds) {
    // Counting from the next frame, where a tween does, lets a tween begun beside the wait end before it.
    const std::int64_t frames = Clock::FramesIn(seconds.length);
    // In frame 10, a wait of no frames is due in 11, and one of 3 frames in 13, or later by what
    // `IsPastTweenStart` adds.
    task->WaitUntil(Clock::Frame() + (frames == 0 ? 1 : frames + Clock::IsPastTweenStart()), nullptr);
    return {};
}

Task::InnerWait Task::promise_type::await_transform(Task inner) {
    // Inherits the outer task's host, so `StopTasks` on that host finds it as well.
    return {std::make_shared<RunningTask>(std::move(inner), task->Host())};
}

void Task::promise_type::WaitFor(std::shared_ptr<Activity> operation) {
    // Even an operation that is over already lets the task go on in the next frame at the
    // earliest.
    task->WaitUntil(Clock::Frame() + 1, std::move(operation));
}

bool TaskHandle::IsRunning() const {
    return task_ && !task_->IsOver();
}

bool TaskHandle::Stop() const {
    if (!task_) return false;
    task_->Stop();
    return true;
}

std::shared_ptr<Activity> TaskHandle::AsActivity() const {
    return task_;
}

TaskHandle StartTask(Scope& host, Task task) {
    auto running = std::make_shared<RunningTask>(std::move(task), host.Span());
    host.KeepActivity(running);
    running->Start();
    return TaskHandle(std::move(running));
}

TaskHandle StartTask(const Ref<Object>& host, Task task) {
    if (!host) throw std::logic_error("A task was started without a host");
    return StartTask(host->OwnScope(), std::move(task));
}

void StopTasks(const Scope& host) {
    // A copy, since stopping a task may run code that ends the scope or begins it anew.
    const Lifetime span = host.Span();
    for (const auto& task : std::vector(PerRun<Schedule>().tasks)) {
        if (task->Host() == span) task->Stop();
    }
}

void StopTasks(const Ref<Object>& host) {
    if (host) StopTasks(host->OwnScope());
}

void Tasks::Step() {
    auto& tasks = PerRun<Schedule>().tasks;
    const std::int64_t frame = Clock::Frame();
    // Counts beforehand and goes by index, because steps may append to the vector and move its
    // storage; tasks added meanwhile have had their first step.
    for (std::size_t i = 0, count = tasks.size(); i < count; ++i) {
        if (tasks[i]->IsDue(frame)) tasks[i]->Step();
    }
    std::erase_if(tasks, [](const auto& task) { return task->IsOver(); });
}

int Tasks::RunningCount() {
    return static_cast<int>(
        std::ranges::count_if(PerRun<Schedule>().tasks, [](const auto& task) { return !task->IsOver(); }));
}

void Tasks::Dump(std::string& out) {
    for (const auto& task : PerRun<Schedule>().tasks) {
        // Stopped tasks stay listed until the next sweep, and `Text` would read a frame they no
        // longer have.
        if (!task->IsOver()) out += task->Text();
    }
}

}  // namespace Engine

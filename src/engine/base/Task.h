#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <source_location>
#include <string>

#include "engine/base/Operation.h"
#include "engine/base/Ref.h"

namespace Engine {

/// `co_await Seconds{0.5}` waits on game time, and at least until the next frame.
struct Seconds {
    double length = 0;
};
/// `co_await NextFrame()`; a condition is a loop over it.
struct NextFrame {};

namespace Detail {
class RunningTask;
}

/// Knows a started task. It stays non-empty after the task's end; `co_await handle` makes the task an inner one.
class TaskHandle {
public:
    TaskHandle() = default;
    explicit TaskHandle(std::shared_ptr<Detail::RunningTask> task) : task_(std::move(task)) {}

    explicit operator bool() const { return task_ != nullptr; }
    bool IsRunning() const;
    /// `false` for an empty handle. A step that is running goes on to its next wait and ends there.
    bool Stop() const;
    std::shared_ptr<Activity> AsActivity() const;

private:
    friend class Task;
    std::shared_ptr<Detail::RunningTask> task_;
};

/// What a coroutine that waits returns. It does nothing until it is given to `StartTask` or awaited by another task,
/// whose inner task it then is: stopping either ends both, and an exception passes outwards. A method of an `Object`
/// also ends with that object, whoever hosts it.
///
/// Take parameters by value, use no capturing lambda as a coroutine, and test every `Ref` again after a wait.
class [[nodiscard]] Task {
public:
    struct promise_type;

    Task(Task&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
    ~Task() {
        if (frame_) frame_.destroy();
    }

private:
    friend class Detail::RunningTask;
    using Frame = std::coroutine_handle<promise_type>;

    struct InnerWait {
        bool await_ready() const { return false; }
        bool await_suspend(Frame outer);
        void await_resume() const;
        std::shared_ptr<Detail::RunningTask> inner;
    };
    template <class T>
    struct OperationWait : std::suspend_always {
        std::optional<T> await_resume() const { return operation.Result(); }
        Operation<T> operation;
    };

    explicit Task(Frame frame) : frame_(frame) {}
    Frame frame_;
};

struct Task::promise_type {
    promise_type() = default;
    template <std::derived_from<Object> Self, class... Args>
    explicit promise_type(Self& self, Args&...)
        : owner(const_cast<std::remove_const_t<Self>*>(&self)), hasOwner(true) {}

    /// The compiler calls this inside the coroutine, whose place it is.
    Task get_return_object(std::source_location place = std::source_location::current()) {
        function = place.function_name();
        return Task(Frame::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { exception = std::current_exception(); }

    std::suspend_always await_transform(Seconds seconds);
    std::suspend_always await_transform(NextFrame) { return await_transform(Seconds{}); }
    InnerWait await_transform(Task inner);
    InnerWait await_transform(const TaskHandle& inner) { return {inner.task_}; }
    template <class T>
    OperationWait<T> await_transform(Operation<T> operation) {
        WaitFor(operation.AsActivity());
        return {{}, std::move(operation)};
    }
    void WaitFor(std::shared_ptr<Activity> operation);

    Detail::RunningTask* task = nullptr;
    const char* function = "";
    std::exception_ptr exception;
    Ref<Object> owner;
    bool hasOwner = false;
};

/// Runs the first step inside the call. The task ends with its host's scope; on one that has ended it never runs.
TaskHandle StartTask(Scope& host, Task task);
/// Throws without a host.
TaskHandle StartTask(const Ref<Object>& host, Task task);

/// Stops all tasks of a host, whoever started them.
void StopTasks(const Scope& host);
void StopTasks(const Ref<Object>& host);

/// For the frame loop, tests and the state dump.
namespace Tasks {

void Step();
int RunningCount();
/// Which functions wait, and for what.
void Dump(std::string& out);

}  // namespace Tasks

}  // namespace Engine

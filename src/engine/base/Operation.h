#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/base/Delegate.h"
#include "engine/base/Guard.h"

namespace Engine {

namespace Detail {
void PostToInbox(std::function<void()> answer);
}

/// The handle of something that answers once, later: a load, a request. Take the answer with `Then`, or in a task with
/// `co_await`, which gives a `std::optional<T>`. A scope that keeps it silences it; waiting tasks then go on without a
/// result. Copies are the same operation; a default one is empty and counts as ended.
template <class T>
class Operation {
public:
    Operation() = default;

    /// Calls `done` once with the result, never inside this call. The operation falls silent with the receiver.
    const Operation& Then(Delegate<T> done) const {
        if (HasEnded() && !(state_ && state_->result)) return *this;  // empty or silenced
        state_->done = std::move(done);
        if (state_->result) Detail::PostToInbox([state = state_] { state->CallBack(); });
        return *this;
    }

    bool HasEnded() const { return !state_ || state_->ended; }
    /// None until it has ended, and when it was silenced before.
    std::optional<T> Result() const { return state_ ? state_->result : std::nullopt; }
    std::shared_ptr<Activity> AsActivity() const { return state_; }

    // For the system that answers; main thread only.

    static Operation Begin() {
        Operation operation;
        operation.state_ = std::make_shared<State>();
        return operation;
    }
    /// Ends it and calls back inside this call. Only the first answer counts.
    void Finish(T result) const {
        if (HasEnded()) return;
        const auto state = state_;
        state->ended = true;
        if (state->done.IsOrphan()) return state->Stop();
        state->result = std::move(result);
        state->CallBack();
    }
    /// An operation whose answer is known already and is given in the next frame.
    static Operation Answering(T result) {
        const Operation operation = Begin();
        Detail::PostToInbox([operation, result = std::move(result)] { operation.Finish(result); });
        return operation;
    }

private:
    struct State final : Activity {
        void Stop() override {
            ended = true;
            done = nullptr;
        }
        bool IsOver() const override { return ended && done.IsEmpty(); }
        void CallBack() {
            Guard([this] { std::exchange(done, nullptr)(*result); });
        }

        bool ended = false;
        std::optional<T> result;
        Delegate<T> done;
    };
    std::shared_ptr<State> state_;
};

}  // namespace Engine

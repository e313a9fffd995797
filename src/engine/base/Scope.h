#pragma once

#include <memory>
#include <vector>

#include "engine/base/Lifetime.h"

namespace Engine {

/// Something that goes on over frames and can be stopped: a task, a tween, an operation. It is shared by the system
/// that runs it, its handles and the scopes that keep it.
class Activity {
public:
    virtual ~Activity() = default;
    /// Ends it silently. Harmless when it is over already, and from inside its own callbacks.
    virtual void Stop() = 0;
    virtual bool IsOver() const = 0;
};

/// The span in which activities may run and delegates may be called. Every `Object` has one; a level or a story makes
/// its own. Ending it, by hand or by destruction, stops what it keeps and silences what was bound to it, for good.
class Scope {
public:
    Scope() = default;
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;
    ~Scope() { End(); }

    /// Takes a task, tween or operation by its handle. An ended scope stops it at once.
    template <class Handle>
    Handle Keep(Handle handle) {
        KeepActivity(handle.AsActivity());
        return handle;
    }
    void KeepActivity(std::shared_ptr<Activity> activity);

    void End();
    /// Begins an ended scope anew. What was bound before stays silent.
    void Begin();

    bool IsOpen() const { return lifetime_.Lasts(); }
    const Lifetime& Span() const { return lifetime_; }

private:
    Lifetime lifetime_ = Lifetime::Begin();
    std::vector<std::shared_ptr<Activity>> kept_;
};

}  // namespace Engine

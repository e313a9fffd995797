#pragma once

#include <memory>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Guard.h"

namespace Engine {

/// Delegates that are called in the order in which they were added. A call walks the list as it was when it began, so
/// handlers may add, remove, and even destroy the list: what is added joins the next call, what is removed is still
/// called in this one unless its receiver has gone.
template <class... Args>
class HandlerList {
public:
    using Handler = Delegate<Args...>;

    void Add(Handler handler) {
        if (!handler) return;
        Handlers& handlers = Editable();
        std::erase_if(handlers, [](const Handler& other) { return !other; });
        handlers.push_back(std::move(handler));
    }
    void AddOnce(Handler handler) {
        if (!Contains(handler)) Add(std::move(handler));
    }
    void Set(Handler handler) {
        Clear();
        Add(std::move(handler));
    }
    /// Removes the last equal handler; `false` when there is none.
    bool Remove(const Handler& handler) {
        for (std::size_t i = Size(); i-- > 0;) {
            if ((*handlers_)[i] != handler) continue;
            Handlers& handlers = Editable();
            handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
            return true;
        }
        return false;
    }
    void Clear() { handlers_.reset(); }

    bool Contains(const Handler& handler) const {
        for (std::size_t i = 0; i < Size(); ++i) {
            if ((*handlers_)[i] == handler) return true;
        }
        return false;
    }
    /// Handlers whose receiver has gone count until the next `Add`.
    std::size_t Size() const { return handlers_ ? handlers_->size() : 0; }
    /// Without those.
    int LiveCount() const {
        int count = 0;
        Walk([&](const auto&) { ++count; });
        return count;
    }
    bool IsEmpty() const { return Size() == 0; }

    /// Guards each handler on its own.
    void Call(Detail::Passed<Args>... args) const {
        Walk([&](const auto& callee) { Guard([&] { callee.Call(args...); }); });
    }
    /// An exception ends the call and reaches the caller.
    void CallUnguarded(Detail::Passed<Args>... args) const {
        Walk([&](const auto& callee) { callee.Call(args...); });
    }

private:
    using Handlers = std::vector<Handler>;

    template <class Visit>
    void Walk(Visit visit) const {
        const auto handlers = handlers_;
        if (!handlers) return;
        for (const Handler& handler : *handlers) {
            if (handler) visit(*handler.callee_);
        }
    }

    /// The list is copied only when a call is walking it.
    Handlers& Editable() {
        if (handlers_.use_count() != 1) handlers_ = std::make_shared<Handlers>(handlers_ ? *handlers_ : Handlers());
        return *handlers_;
    }

    std::shared_ptr<Handlers> handlers_;
};

}  // namespace Engine

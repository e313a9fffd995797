#pragma once

#include <memory>

#include "engine/base/Object.h"
#include "engine/base/Ref.h"

namespace Engine {

/// A switch with several owners, such as a lock on the input: it is on while anybody keeps a token, and nobody can end
/// another's. Whoever asks the switch owns it; tokens may outlive it.
class Hold {
public:
    /// The handle of one owner's share. Copies are the same token, and dropping the handle does not end it. A default
    /// one holds nothing.
    class Token {
    public:
        Token() = default;

        /// Twice is harmless.
        void End() const;
        bool IsHeld() const { return share_ && !share_->IsOver(); }
        /// For `Scope::Keep`: a task's or a level's scope can end it too.
        std::shared_ptr<Activity> AsActivity() const { return share_; }

    private:
        friend class Hold;
        std::shared_ptr<Activity> share_;
    };

    Hold() = default;
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;

    /// A further token, which lasts until it is ended by hand or its owner goes. An owner that is gone already gets
    /// none.
    Token Take(Scope& owner);
    Token Take(const Ref<Object>& owner) { return owner ? Take(owner->OwnScope()) : Token(); }
    /// For an owner that keeps one token at most: takes it unless it is held, or ends it.
    void Set(Token& token, const Ref<Object>& owner, bool held);

    bool IsOn() const { return Count() > 0; }
    int Count() const { return *count_; }

    /// The tokens of all holds of this run, for tests that look for what is left behind.
    static int TokensHeld();

private:
    class Share;

    std::shared_ptr<int> count_ = std::make_shared<int>(0);
};

}  // namespace Engine

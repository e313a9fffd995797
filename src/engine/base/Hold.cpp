/*
 * Counts each token twice, in the counter of its hold and in a total for the run. Take creates the
 * share and also gives it to the owner's scope, so the token or the scope may stop it. Whichever
 * comes first lowers both counts, and later stops do nothing.
 */
#include "engine/base/Hold.h"

#include <utility>

#include "engine/base/PerRun.h"

namespace Engine {
namespace {

struct AllTokens {
    int count = 0;
};

}  // namespace

class Hold::Share final : public Activity {
public:
    explicit Share(std::shared_ptr<int> count) : count_(std::move(count)) {
        ++*count_;
        ++PerRun<AllTokens>().count;
    }

    void Stop() override {
        if (std::exchange(isOver_, true)) return;
        if (auto* all = FindPerRun<AllTokens>()) --all->count;
        --*count_;
    }
    bool IsOver() const override { return isOver_; }

private:
    // Shared with the hold, so a token that outlives it still has a counter to lower.
    std::shared_ptr<int> count_;
    bool isOver_ = false;
};

void Hold::Token::End() const {
    if (const auto share = share_) share->Stop();
}

Hold::Token Hold::Take(Scope& owner) {
    Token token;
    if (!owner.IsOpen()) return token;
    token.share_ = std::make_shared<Share>(count_);
    owner.Keep(token);
    return token;
}

void Hold::Set(Token& token, const Ref<Object>& owner, bool held) {
    if (!held) return token.End();
    if (!token.IsHeld()) token = Take(owner);
}

int Hold::TokensHeld() {
    return PerRun<AllTokens>().count;
}

}  // namespace Engine

#include "engine/base/Hold.h"

#include "engine/base/PerRun.h"

namespace Engine {
namespace {

struct AllTokens {
    int count = 0;
};

}  // namespace

struct Hold::Switch {
    /// A handler that turns the switch again is heard after the others, so all hear "on" and "off" in turn.
    void Announce() {
        if (std::exchange(isAnnouncing, true)) return;
        while (announced != (count > 0)) {
            announced = !announced;
            onChange.Call(announced);
        }
        isAnnouncing = false;
    }

    int count = 0;
    bool announced = false;
    bool isAnnouncing = false;
    HandlerList<bool> onChange;
};

class Hold::Share final : public Activity {
public:
    explicit Share(const std::shared_ptr<Switch>& held) : switch_(held) {
        ++held->count;
        ++PerRun<AllTokens>().count;
    }

    void Stop() override {
        if (std::exchange(isOver_, true)) return;
        if (auto* all = FindPerRun<AllTokens>()) --all->count;
        if (const auto held = switch_.lock()) {
            --held->count;
            held->Announce();
        }
    }
    bool IsOver() const override { return isOver_; }

private:
    std::weak_ptr<Switch> switch_;
    bool isOver_ = false;
};

void Hold::Token::End() const {
    if (const auto share = share_) share->Stop();
}

Hold::Hold() : switch_(std::make_shared<Switch>()) {}

Hold::Token Hold::Take(Scope& owner) {
    Token token;
    if (!owner.IsOpen()) return token;
    const auto held = switch_;  // a handler may destroy the hold
    token.share_ = std::make_shared<Share>(held);
    owner.Keep(token);
    held->Announce();
    return token;
}

void Hold::Set(Token& token, const Ref<Object>& owner, bool held) {
    if (!held) return token.End();
    if (!token.IsHeld()) token = Take(owner);
}

int Hold::Count() const {
    return switch_->count;
}

HandlerList<bool>& Hold::OnChange() {
    return switch_->onChange;
}

int Hold::TokensHeld() {
    return PerRun<AllTokens>().count;
}

}  // namespace Engine

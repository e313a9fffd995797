#pragma once

#include <cstdint>

#include "core/Prelude.h"
#include "engine/base/Random.h"
#include "engine/http/Http.h"
#include "support/ServerStub.h"

namespace Game {

/// Answers at once or seconds later, now and then with a failure, by a clock that may not be the device's.
class FickleServer {
public:
    explicit FickleServer(std::uint64_t seed) : random_(seed), secondsAhead_(*random_.Pick(ClockErrors)) {
        stub_.HoldAll();
    }

    void Use() const { stub_.Use(); }

    /// After each frame. True when it has answered.
    bool Serve() {
        if (Http::Unanswered() == 0 || --framesLeft_ > 0) return false;
        framesLeft_ = random_.Range(0, random_.Range(0, 2) == 0 ? 10 : 400);
        stub_.AnswerAll(*random_.Pick(Manners), secondsAhead_);
        return true;
    }

private:
    using enum ServerStub::Manner;
    static constexpr ServerStub::Manner Manners[] = {Normal, Normal, Normal, Normal, HangUp, ErrorStatus};
    static constexpr double ClockErrors[] = {0, 0, 90, -5 * 3600};

    Random random_;
    ServerStub stub_;
    double secondsAhead_;
    int framesLeft_ = 0;
};

}  // namespace Game

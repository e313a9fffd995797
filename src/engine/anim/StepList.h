#pragma once

#include <vector>

#include "engine/base/Guard.h"
#include "engine/base/PerRun.h"
#include "engine/base/Ref.h"

namespace Engine {

/// The components of one kind that are animating, in the order in which they began; it belongs to the run. A member
/// has `Advance()`, `IsAnimating()` and the flag `isListed_`, and drops out once it stands still.
template <class T>
class StepList {
public:
    static void Join(T& member) {
        if (!std::exchange(member.isListed_, true)) PerRun<StepList>().members_.emplace_back(&member);
    }

    /// For the frame loop. Those that join meanwhile advance from the next frame on.
    static void Run() {
        auto& members = PerRun<StepList>().members_;
        for (std::size_t i = 0, count = members.size(); i < count; ++i) {
            T* member = members[i].Get();
            if (member && member->IsAnimating()) Guard([member] { member->Advance(); });
        }
        std::erase_if(members, [](const Ref<T>& member) {
            if (member) member->isListed_ = member->IsAnimating();
            return !member || !member->isListed_;
        });
    }

private:
    std::vector<Ref<T>> members_;
};

}  // namespace Engine

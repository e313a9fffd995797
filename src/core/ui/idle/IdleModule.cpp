/*
 * Gives each enabled idle target the frame's seconds, asks it whether the player is idle, and
 * fires it when it says yes. The targets sit in a map keyed by type, which is also how they are
 * fetched and switched.
 */
#include "core/ui/idle/IdleModule.h"

#include "core/time/TimeHelper.h"

namespace Game {

IdleModule::IdleModule() {
    TimeHelper::AddFramer(Bind(this, &IdleModule::Execution), 0, -1);
}

void IdleModule::AddIdleCheck(Own<IIdleTarget> idleTarget) {
    if (idleTarget) _idleTargets.try_emplace(idleTarget->CheckType(), std::move(idleTarget));
}

Ref<IIdleTarget> IdleModule::GetIdleTarget(CheckType type) const {
    const auto found = _idleTargets.find(type);
    return found == _idleTargets.end() ? nullptr : found->second.Get();
}

void IdleModule::SetCheckEnable(CheckType type, bool enable) {
    if (const auto target = GetIdleTarget(type)) target->SetEnable(enable);
}

void IdleModule::Execution() {
    for (const auto& [type, target] : _idleTargets) {
        if (!target->Enable()) continue;
        target->LastTime += Clock::FrameSeconds;
        if (!target->CheckIdle()) continue;
        // Zeroed at each firing, so the target has to count its interval again before the next
        // one.
        target->LastTime = 0;
        target->OnIdle();
        target->Idle = true;
    }
}

}  // namespace Game

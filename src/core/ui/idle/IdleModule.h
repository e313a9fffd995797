#pragma once

#include <map>

#include "core/Singleton.h"
#include "engine/base/Ref.h"

namespace Game {

enum class CheckType { None = 0, MainView = 1 };

/// Something that watches for the player doing nothing.
class IIdleTarget : public Object {
public:
    virtual Game::CheckType CheckType() const = 0;
};

/// Owns the idle targets, one of each type, for the run.
class IdleModule : public Singleton<IdleModule> {
public:
    /// A second target of a type is dropped.
    void AddIdleCheck(Own<IIdleTarget> idleTarget) {
        if (idleTarget) _idleTargets.try_emplace(idleTarget->CheckType(), std::move(idleTarget));
    }
    Ref<IIdleTarget> GetIdleTarget(CheckType type) const {
        const auto found = _idleTargets.find(type);
        return found == _idleTargets.end() ? nullptr : found->second.Get();
    }

private:
    void OnDestroying() override { _idleTargets.clear(); }

    std::map<CheckType, Own<IIdleTarget>> _idleTargets;
};

}  // namespace Game

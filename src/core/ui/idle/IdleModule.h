#pragma once

#include <map>

#include "core/Singleton.h"
#include "engine/base/Ref.h"

namespace Game {

enum class CheckType { None = 0, MainView = 1 };

/// Something that watches for the player doing nothing. The `IdleModule` owns it and counts its time.
class IIdleTarget : public Object {
public:
    virtual Game::CheckType CheckType() const = 0;

    bool Enable() const { return _enable; }
    /// Either way the time starts again.
    void SetEnable(bool enable) {
        _enable = enable;
        LastTime = 0;
    }

    /// Asked once a frame while it is enabled: has the player been idle for long enough?
    virtual bool CheckIdle() = 0;
    virtual void OnIdle() = 0;

    /// It has fired, and the player has done nothing since.
    bool Idle = false;
    /// The seconds to wait, and those counted so far.
    int Interval = 0;
    double LastTime = 0;

private:
    bool _enable = false;
};

/// Runs the idle targets, one of each type, every frame. It and they last for the run.
class IdleModule : public Singleton<IdleModule> {
public:
    IdleModule();

    /// A second target of a type is dropped.
    void AddIdleCheck(Own<IIdleTarget> idleTarget);
    Ref<IIdleTarget> GetIdleTarget(CheckType type) const;
    /// Nothing happens without a target of the type.
    void SetCheckEnable(CheckType type, bool enable);

private:
    void OnDestroying() override { _idleTargets.clear(); }
    void Execution();

    std::map<CheckType, Own<IIdleTarget>> _idleTargets;
};

}  // namespace Game

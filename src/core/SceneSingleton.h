#pragma once

#include "core/Prelude.h"
#include "engine/base/PerRun.h"
#include "engine/scene/Component.h"

namespace Game {

/// The base of a component of which a scene has one. A class that overrides `OnCreated` calls this one first.
template <class T>
class SceneSingleton : public Component {
public:
    /// The one that was created last; none once it has gone with its scene.
    static Ref<T> Instance() { return PerRun<Slot>().instance; }

protected:
    void OnCreated() override { PerRun<Slot>().instance = static_cast<T*>(this); }

private:
    struct Slot {
        Ref<T> instance;
    };
};

}  // namespace Game

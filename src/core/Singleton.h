#pragma once

#include "core/Prelude.h"
#include "engine/base/Object.h"
#include "engine/base/PerRun.h"

namespace Game {

/// The base of a manager with one instance. It is made on first use and ended with the run, after the quit sequence,
/// never by a static destructor.
template <class T>
class Singleton : public Object {
public:
    static T& Instance() { return PerRun<T>(); }
};

}  // namespace Game

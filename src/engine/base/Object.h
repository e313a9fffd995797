#pragma once

#include "engine/base/Lifetime.h"
#include "engine/base/Scope.h"

namespace Engine {

/// The base of everything that others may know by a `Ref`, bind a delegate to or run tasks on. It is usually held by an
/// `Own`, which frees its memory at the end of the frame; a member or a local works too and dies with its destructor,
/// though without its hook.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    /// Runs the hook, ends the scope and lets every `Ref` read as none. The memory stays until the end of the frame, so
    /// code that is running in the object finishes safely. Twice is harmless.
    void DestroyNow();
    /// The same in the last step of this frame; until then the object is found, stepped and drawn.
    void DestroyLater();

    bool IsAlive() const { return life_.Lasts(); }
    /// True from the start of the hook on.
    bool IsDying() const { return dying_; }

    Scope& OwnScope() { return scope_; }
    const Scope& OwnScope() const { return scope_; }
    const Lifetime& Life() const { return life_; }

protected:
    /// Runs once, guarded, while the object still counts as alive: leave the parent and destroy the children here.
    virtual void OnDestroying() {}

private:
    Lifetime life_ = Lifetime::Begin();
    Scope scope_;
    bool dying_ = false;
};

/// Where destroyed objects wait for the end of the frame.
namespace Graveyard {

/// Destroys an object that its owner has let go, and takes over its memory.
void Take(Object* object);
/// Destroys what was marked by `DestroyLater`.
void DestroyMarked();
void FreeMemory();

}  // namespace Graveyard

}  // namespace Engine

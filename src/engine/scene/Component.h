#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Ref.h"

namespace Engine {

class ComponentReader;
class Renderer;
class SceneObject;

/// A piece of behaviour or look on a scene object, which owns it and takes it along when it is destroyed. A class
/// overrides the hooks it needs and pays nothing for the others; each call is guarded on its own.
class Component : public Object {
public:
    /// Not yet in the constructor: use `OnCreated`.
    SceneObject& Owner() const { return *owner_; }

    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Enabled, and on an object that is active in the scene: between `OnEnabled` and `OnDisabled`.
    bool IsRunning() const { return running_; }

    /// Appends the state that belongs in the dump of all objects.
    virtual void Describe(std::string& /*out*/) const {}
    /// Spares drawing a cast for every component of the scene.
    virtual const Renderer* AsRenderer() const { return nullptr; }

protected:
    /// Once, when the object first becomes active, inside that call; on a disabled component too.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, just before the first frame step after it was enabled. No step reaches a component before this.
    virtual void OnStarted() {}
    /// Also before it is destroyed.
    virtual void OnDisabled() {}
    /// Only when it has been created.
    virtual void OnDestroyed() {}

    /// The emitter on this object has lost its last particle and was authored or set to say so.
    virtual void OnParticlesStopped() {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}

private:
    friend class SceneObject;
    friend class ComponentSteps;
    friend class ParticleEmitter;

    enum Step : std::uint8_t { FixedStep = 1, FrameStep = 2, AfterUpdateStep = 4 };

    // A step that is not overridden takes the component off that step's list at its first call. They are private so
    // that no override can call them by mistake.
    virtual void OnFixedStep() { steps_ &= ~FixedStep; }
    virtual void OnFrame() { steps_ &= ~FrameStep; }
    virtual void OnAfterUpdate() { steps_ &= ~AfterUpdateStep; }

    void OnDestroying() final;
    /// Calls the hooks that bring the component in line with its object's and its own flag.
    void Settle();

    SceneObject* owner_ = nullptr;
    std::int64_t serial_ = 0;  // order of creation; 0 until then
    std::uint8_t steps_ = FixedStep | FrameStep | AfterUpdateStep;
    bool enabled_ = true;
    bool running_ = false;
    bool started_ = false;
    bool isEntry_ = false;
};

}  // namespace Engine

#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Engine {

/// Calls the steps of all running components in order of creation, and passes pause and quit on to them. It belongs to
/// the run; the frame loop drives it.
class ComponentSteps {
public:
    static ComponentSteps& Instance();
    ComponentSteps();

    /// Makes this the game's entry, which comes before all others. Call it before the component has started, in its
    /// `OnCreated` for example.
    void SetEntry(Component& entry);

    void RunFixedSteps();
    /// Starts the new components first.
    void RunFrameSteps();
    void RunAfterUpdates();

private:
    friend class Component;
    using List = std::vector<Ref<Component>>;

    /// Drops the dead and brings the others into the order of their steps.
    static void Sort(List& list);
    void StartNew();
    void Run(List& list, Component::Step step, void (Component::*hook)());
    template <class... Args>
    void Broadcast(void (Component::*hook)(Args...), Args... args);

    std::int64_t lastSerial_ = 0;
    List unstarted_, fixed_, frame_, afterUpdate_;
    Scope scope_;
};

}  // namespace Engine

/*
 * Runs the steps of components from three lists, one for each kind of step. `Settle` queues a
 * component when it is enabled and has not started; the next frame step starts it and enters it in
 * all three lists. Each list then loses those that turn out not to override its step.
 */
#include "engine/scene/ComponentSteps.h"

#include <algorithm>

#include "engine/app/Lifecycle.h"
#include "engine/scene/SceneTree.h"

namespace Engine {

ComponentSteps& ComponentSteps::Instance() {
    return PerRun<ComponentSteps>();
}

ComponentSteps::ComponentSteps() {
    Lifecycle::OnPause().Add(Bind(scope_, [this](bool paused) { Broadcast(&Component::OnPause, paused); }));
    Lifecycle::OnQuit().Add(Bind(scope_, [this] { Broadcast(&Component::OnQuit); }));
}

void ComponentSteps::SetEntry(Component& entry) {
    entry.isEntry_ = true;
}

void ComponentSteps::RunFixedSteps() {
    Run(fixed_, Component::FixedStep, &Component::OnFixedStep);
}

void ComponentSteps::RunFrameSteps() {
    if (!unstarted_.empty()) StartNew();
    Run(frame_, Component::FrameStep, &Component::OnFrame);
}

void ComponentSteps::RunAfterUpdates() {
    Run(afterUpdate_, Component::AfterUpdateStep, &Component::OnAfterUpdate);
}

void ComponentSteps::Sort(List& list) {
    std::erase_if(list, [](const Ref<Component>& component) { return !component; });
    // Serials begin at 1, so 0 puts the entry before all others. The dead must be gone by now,
    // since this reads through the reference.
    const auto rank = [](const Ref<Component>& component) { return component->isEntry_ ? 0 : component->serial_; };
    const auto before = [&](const auto& a, const auto& b) { return rank(a) < rank(b); };
    if (!std::is_sorted(list.begin(), list.end(), before)) std::sort(list.begin(), list.end(), before);
}

void ComponentSteps::StartNew() {
    // Takes the queue away first, so what `OnStarted` enables lands in a new one and waits for the
    // next frame step.
    List fresh = std::exchange(unstarted_, {});
    Sort(fresh);
    // Marking it as started also passes over a second entry, left when it was disabled and enabled
    // again while it waited.
    for (const Ref<Component>& component : fresh) {
        // One that has been disabled again comes back here when it is next enabled.
        if (!component || !component->running_ || std::exchange(component->started_, true)) continue;
        for (List* list : {&fixed_, &frame_, &afterUpdate_}) list->push_back(component);
        Guard([&] { component->OnStarted(); });
    }
    for (List* list : {&fixed_, &frame_, &afterUpdate_}) Sort(*list);
}

void ComponentSteps::Run(List& list, Component::Step step, void (Component::*hook)()) {
    // Only `StartNew` adds to the lists, so no hook can change this one.
    bool hasLeavers = false;
    for (const Ref<Component>& entry : list) {
        Component* component = entry.Get();
        // One that is not running keeps its place and is only passed over, so it needs no new
        // entry when it is enabled again.
        if (component && component->running_) Guard([&] { (component->*hook)(); });
        hasLeavers |= !component || !(component->steps_ & step);
    }
    if (hasLeavers) std::erase_if(list, [step](const Ref<Component>& c) { return !c || !(c->steps_ & step); });
}

template <class... Args>
void ComponentSteps::Broadcast(void (Component::*hook)(Args...), Args... args) {
    // Collected before the first call, because a hook may change the tree that is being walked.
    // One destroyed by an earlier hook is skipped below.
    List all;
    SceneTree::Walk(SceneTree::Instance().roots, [&](const SceneObject& object) {
        for (const auto& component : object.OwnedComponents()) all.push_back(component);
        return true;
    });
    Sort(all);
    for (const Ref<Component>& component : all) {
        if (component && component->running_) Guard([&] { (component.Get()->*hook)(args...); });
    }
}

}  // namespace Engine

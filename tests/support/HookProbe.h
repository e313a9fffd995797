#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/scene/SceneObject.h"

namespace Engine {

/// A component that writes "object.hook " into a journal for each of its hooks. The journal must outlast it.
class HookProbe final : public Component {
public:
    explicit HookProbe(std::string& journal) : journal_(journal) {}

    /// Runs the action in the next call of that hook.
    void At(const std::string& hook, std::function<void()> action) { actions_[hook] = std::move(action); }

private:
    void Hear(const std::string& hook) {
        journal_ += Owner().Name() + "." + hook + " ";
        if (const auto action = actions_.extract(hook)) action.mapped()();
    }

    void OnCreated() override { Hear("created"); }
    void OnEnabled() override { Hear("enabled"); }
    void OnStarted() override { Hear("started"); }
    void OnFixedStep() override { Hear("fixed"); }
    void OnFrame() override { Hear("frame"); }
    void OnAfterUpdate() override { Hear("after"); }
    void OnDisabled() override { Hear("disabled"); }
    void OnDestroyed() override { Hear("destroyed"); }
    void OnParticlesStopped() override { Hear("stopped"); }
    void OnPause(bool paused) override { Hear(paused ? "paused" : "resumed"); }
    void OnQuit() override { Hear("quit"); }

    std::string& journal_;
    std::map<std::string, std::function<void()>> actions_;
};

}  // namespace Engine

/*
 * Brings a component in line with its own flag and its object's state, and calls the hooks that
 * belong to each change. `Settle` does this for enabling and destruction alike.
 */
#include "engine/scene/Component.h"

#include "engine/base/Guard.h"
#include "engine/scene/ComponentSteps.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    if (owner_) Settle();
}

void Component::Settle() {
    // Every hook may change the flags or destroy the object, so the question is asked anew after it.
    const auto isAwake = [this] { return !IsDying() && !owner_->IsDying() && owner_->IsActiveInScene(); };
    if (serial_ == 0) {
        if (!isAwake()) return;
        serial_ = ++ComponentSteps::Instance().lastSerial_;
        Guard([this] { OnCreated(); });
    }
    if (running_ == (enabled_ && isAwake())) return;
    running_ = !running_;
    // Queued before the hook runs; `StartNew` passes over it if the hook disables it again.
    if (running_ && !started_) ComponentSteps::Instance().unstarted_.emplace_back(this);
    Guard([this] { running_ ? OnEnabled() : OnDisabled(); });
}

void Component::OnDestroying() {
    if (!owner_) return;
    // A dying component does not count as awake, so this calls `OnDisabled` if it was running.
    Settle();
    if (serial_ != 0) Guard([this] { OnDestroyed(); });
    std::erase_if(owner_->components_, [this](const Own<Component>& other) { return other.Get() == this; });
}

}  // namespace Engine

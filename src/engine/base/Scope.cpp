#include "engine/base/Scope.h"

namespace Engine {

void Scope::KeepActivity(std::shared_ptr<Activity> activity) {
    if (!activity) return;
    if (!IsOpen()) return activity->Stop();
    // Sweeping only instead of growing keeps a long-lived scope small at constant cost per activity.
    if (kept_.size() == kept_.capacity()) {
        std::erase_if(kept_, [](const auto& kept) { return kept->IsOver(); });
        kept_.reserve(kept_.size() * 2);
    }
    kept_.push_back(std::move(activity));
}

void Scope::End() {
    lifetime_.End();
    for (const auto& activity : std::exchange(kept_, {})) activity->Stop();
}

void Scope::Begin() {
    if (!IsOpen()) lifetime_ = Lifetime::Begin();
}

}  // namespace Engine

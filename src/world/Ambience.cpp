/*
 * Activates the children of its object, at most one per frame and `gap` seconds of game time
 * apart, and waits while the login mediator is registered.
 */
#include "world/Ambience.h"

#include "core/module/Facade.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "net/login/LoginViewMediator.h"

namespace Game {

Ambience::Authored Ambience::Authored::Read(ComponentReader& reader) {
    return {.gap = reader.Number("gap")};
}

void Ambience::OnFrame() {
    if (activated_ >= Owner().ChildCount() || Clock::GameTime() < nextTime_) return;
    if (Facade::Instance().HasMediator(LoginViewMediator::NAME)) return;
    Owner().ChildAt(activated_++)->SetActive(true);
    // Counted from the actual activation: with a gap of 3, a child that comes at 11 instead of 10
    // puts the next at 14.
    nextTime_ = Clock::GameTime() + settings_.gap;
}

}  // namespace Game

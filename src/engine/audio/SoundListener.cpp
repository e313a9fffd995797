/*
 * Keeps the mixer's list of enabled listeners, with the latest one at the end.
 */
#include "engine/audio/SoundListener.h"

#include "engine/audio/Mixer.h"

namespace Engine {

void SoundListener::OnEnabled() {
    Mixer::Instance().listeners_.emplace_back(this);
}

void SoundListener::OnDisabled() {
    std::erase(Mixer::Instance().listeners_, this);
}

}  // namespace Engine

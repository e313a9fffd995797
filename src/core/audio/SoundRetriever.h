#pragma once

#include "core/audio/AudioManager.h"
#include "engine/base/Clock.h"
#include "engine/scene/Component.h"

namespace Game::inline Core::inline Audio {

/// Sweeps up the finished sounds every half second, and balances the music. It sits on the sound root object.
class SoundRetriever final : public Component {
private:
    void OnFixedStep() override {
        AudioManager::Instance().BalanceMusic();
        time += static_cast<float>(Clock::FixedStepSeconds);
        if (time <= 0.5f) return;
        time = 0;
        AudioManager::Instance().GC();
    }

    float time = 0;
};

}  // namespace Game::inline Core::inline Audio

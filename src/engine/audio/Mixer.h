#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/SoundDevice.h"
#include "engine/audio/SoundListener.h"
#include "engine/audio/SoundSource.h"
#include "engine/base/HandlerList.h"

namespace Engine {

/// Shares the voices out among the playing sources, and keeps the device in step with them. There is one for the run.
/// It opens the device at the first sound, unless the clock is virtual; without a device it does its bookkeeping all
/// the same.
class Mixer final : public Object {
public:
    static Mixer& Instance();
    Mixer();

    /// False, with a warning, when there is none.
    bool OpenDevice();

    /// Hears each sound as it begins, at the end of its frame.
    HandlerList<Ref<SoundSource>>& OnBegin() { return onBegin_; }
    /// Whether the source is among those that are heard together.
    bool HasVoice(const Ref<SoundSource>& source) const;
    /// The enabled listeners, in the order in which they were enabled.
    const std::vector<Ref<SoundListener>>& Listeners() const { return listeners_; }

    /// For the frame loop, at the end of each frame.
    static void Step();

private:
    friend class SoundListener;
    friend class SoundSource;

    struct Play {
        Ref<SoundSource> source;
        bool loops = false;
        std::uint64_t order = 0;
        bool isStopped = false;
    };

    void Start(SoundSource& source);
    void Stop(SoundSource& source);
    void OnPause(bool paused);

    void FollowSources();
    /// False when loops hold all voices.
    bool GiveVoice(const Play& play);
    void Release(int voice);

    std::unique_ptr<SoundDevice> device_;
    bool wantsDevice_;
    std::array<Play, SoundDevice::VoiceCount> voices_;
    std::vector<Play> waiting_;
    std::uint64_t playCount_ = 0;
    HandlerList<Ref<SoundSource>> onBegin_;
    std::vector<Ref<SoundListener>> listeners_;
};

}  // namespace Engine

#include "engine/audio/Mixer.h"

#include <algorithm>
#include <tuple>

#include "engine/app/Lifecycle.h"
#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"

namespace Engine {

Mixer& Mixer::Instance() {
    return PerRun<Mixer>();
}

Mixer::Mixer() : wantsDevice_(!Clock::IsVirtual()) {
    Lifecycle::OnPause().Add(Bind(this, &Mixer::OnPause));
}

bool Mixer::OpenDevice() {
    wantsDevice_ = false;
    if (!device_) device_ = SoundDevice::Open();
    return device_ != nullptr;
}

bool Mixer::HasVoice(const Ref<SoundSource>& source) const {
    return source && std::ranges::any_of(voices_, [&](const Play& play) { return play.source == source; });
}

void Mixer::Step() {
    Mixer* mixer = FindPerRun<Mixer>();
    if (!mixer) return;
    mixer->FollowSources();
    // A loop waits until a voice is free; a single play would come too late by then.
    std::erase_if(mixer->waiting_, [mixer](const Play& play) {
        return !play.source || !play.source->IsPlaying() || mixer->GiveVoice(play) || !play.loops;
    });
}

void Mixer::Start(SoundSource& source) {
    waiting_.push_back({&source, source.Loops(), ++playCount_});
}

void Mixer::Stop(SoundSource& source) {
    std::erase_if(waiting_, [&](const Play& play) { return play.source == &source; });
    for (int voice = 0; voice < SoundDevice::VoiceCount; ++voice) {
        if (voices_[voice].source == &source) voices_[voice] = {.isStopped = true};
    }
}

void Mixer::OnPause(bool paused) {
    if (device_) device_->SetPaused(paused);
}

void Mixer::FollowSources() {
    for (int voice = 0; voice < SoundDevice::VoiceCount; ++voice) {
        // Only now: a long frame that stops one piece and starts the next would else be silent.
        if (voices_[voice].isStopped) Release(voice);
        const SoundSource* source = voices_[voice].source.Get();
        if (!source) continue;
        if (source->IsPlaying()) {
            if (device_) device_->SetVolume(voice, source->HeardVolume());
        } else if (source->Clip()->IsEmptied()) {
            Release(voice);
        } else {
            // Game time may run ahead of the device, so a sound that is over by the clock is left to ring out.
            voices_[voice].source = nullptr;
        }
    }
}

bool Mixer::GiveVoice(const Play& play) {
    if (wantsDevice_) OpenDevice();

    // Best a silent voice, then one that only rings out, then that of the oldest single play.
    const auto worth = [this](int voice) {
        const Play& held = voices_[voice];
        const bool isTaken = static_cast<bool>(held.source);
        return std::tuple(isTaken && held.loops, isTaken, device_ && !isTaken && device_->IsBusy(voice), held.order);
    };
    int best = 0;
    for (int voice = 1; voice < SoundDevice::VoiceCount; ++voice) {
        if (worth(voice) < worth(best)) best = voice;
    }
    if (voices_[best].source && voices_[best].loops) return false;

    voices_[best] = play;
    if (device_) device_->Start(best, play.source->Clip(), play.loops, play.source->HeardVolume());
    onBegin_.Call(play.source);
    return true;
}

void Mixer::Release(int voice) {
    voices_[voice] = {};
    if (device_) device_->Halt(voice);
}

}  // namespace Engine

#pragma once

#include <cstddef>
#include <memory>
#include <vector>

#include "engine/audio/Limiter.h"
#include "engine/audio/SoundClip.h"

struct Mix_Chunk;

namespace Engine {

/// The open sound output with its numbered voices; the `Mixer` owns it. A short clip is decoded at its first play and
/// kept. A long one is decoded while it plays, which saves some 20 MB and a hitch for each piece of music. Only one
/// such stream can play: it fades out when it is halted or silenced, then the next one fades in, and one that was only
/// silenced goes on later from there. But beside an audible clip a second is decoded whole.
class SoundDevice {
public:
    static constexpr int VoiceCount = 32;
    static constexpr double LongClipSeconds = 10;
    /// Beyond this, the decoded clips that were played longest ago are freed.
    static constexpr std::size_t MostDecodedBytes = 12'000'000;

    /// None, with a warning, when the system has no output.
    static std::unique_ptr<SoundDevice> Open();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;
    ~SoundDevice();

    /// Replaces what the voice plays. A clip that cannot be decoded stays silent, with one console line.
    void Start(int voice, const std::shared_ptr<SoundClip>& clip, bool loops, float volume);
    void SetVolume(int voice, float volume);
    void Halt(int voice);
    bool IsBusy(int voice) const;
    void SetPaused(bool paused);

private:
    /// A long clip; the one that plays, has faded or has ended last is `played_`.
    struct Stream;
    struct Decoded {
        std::weak_ptr<SoundClip> clip;
        std::shared_ptr<Mix_Chunk> samples;  ///< none when decoding failed
    };

    SoundDevice();
    Stream* StreamOf(int voice) const;
    bool OpenStream(int voice, const SoundClip& clip, bool loops);
    void SetStreamVolume(Stream& stream, int level);
    void FadeOut(Stream& stream);
    Mix_Chunk* SamplesOf(const std::shared_ptr<SoundClip>& clip);
    void FreeUnneededSamples();

    Limiter limiter_;
    std::vector<std::unique_ptr<Stream>> streams_;
    Stream* played_ = nullptr;
    std::vector<Decoded> decoded_;  ///< the one played last comes first
};

}  // namespace Engine

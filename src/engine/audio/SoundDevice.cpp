#include "engine/audio/SoundDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Console.h"

namespace Engine {
namespace {

constexpr int SampleRate = 44100;  // that of the game's sounds, so that nothing is resampled
constexpr int BufferSamples = 1024;

SDL_RWops* ReaderOf(const Blob& data) {
    return SDL_RWFromConstMem(data.View().data(), static_cast<int>(data.View().size()));
}

bool IsPlayed(const Mix_Chunk* samples) {
    for (int voice = 0; voice < SoundDevice::VoiceCount; ++voice) {
        if (Mix_Playing(voice) && Mix_GetChunk(voice) == samples) return true;
    }
    return false;
}

/// Without a sound card ALSA prints a page of its own, of which SDL's error already says all that matters. It is silent
/// while one of these lives; where there is no ALSA nothing happens.
class QuietAlsa {
public:
    QuietAlsa() { SetErrorHandler(Ignore); }
    ~QuietAlsa() { SetErrorHandler(nullptr); }

private:
    using Handler = void (*)(const char* file, int line, const char* function, int error, const char* format, ...);

    static void Ignore(const char*, int, const char*, int, const char*, ...) {}

    void SetErrorHandler(Handler handler) const {
        void* setter = library_ ? SDL_LoadFunction(library_.get(), "snd_lib_error_set_handler") : nullptr;
        if (setter) reinterpret_cast<int (*)(Handler)>(setter)(handler);
    }

    std::unique_ptr<void, decltype(&SDL_UnloadObject)> library_{SDL_LoadObject("libasound.so.2"), SDL_UnloadObject};
};

}  // namespace

struct SoundDevice::Stream {
    int voice = 0;
    Blob data;  // the audio thread reads it, also after the clip's bundle has closed
    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music;
    bool loops = false;
    double startSeconds = 0;
};

std::unique_ptr<SoundDevice> SoundDevice::Open() {
    const QuietAlsa quiet;
    const bool hasDriver = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (hasDriver && Mix_OpenAudioDevice(SampleRate, AUDIO_S16SYS, 2, BufferSamples, nullptr, 0) == 0) {
        return std::unique_ptr<SoundDevice>(new SoundDevice);
    }
    Console::Warning("No sound device, the game stays silent: {}", SDL_GetError());
    if (hasDriver) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
}

SoundDevice::SoundDevice() {
    Mix_AllocateChannels(VoiceCount);
    const auto limit = [](void* limiter, Uint8* bytes, int count) {
        static_cast<Limiter*>(limiter)->Raise({reinterpret_cast<std::int16_t*>(bytes), count / sizeof(std::int16_t)});
    };
    Mix_SetPostMix(limit, &limiter_);
}

SoundDevice::~SoundDevice() {
    Mix_SetPostMix(nullptr, nullptr);
    stream_.reset();
    waitingLoop_.reset();
    decoded_.clear();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::Start(int voice, const std::shared_ptr<SoundClip>& clip, bool loops, float volume) {
    Halt(voice);
    if (clip->Length() > LongClipSeconds && OpenStream(voice, *clip, loops)) {
        PlayStream(volume);
    } else if (Mix_Chunk* samples = SamplesOf(clip)) {
        SetVolume(voice, volume);
        Mix_PlayChannel(voice, samples, loops ? -1 : 0);
    }
}

void SoundDevice::SetVolume(int voice, float volume) {
    const auto level = static_cast<int>(std::lround(volume * Limiter::Share * MIX_MAX_VOLUME));
    if (waitingLoop_ && waitingLoop_->voice == voice) {
        if (IsStreaming()) return;
        stream_ = std::move(waitingLoop_);
        PlayStream(volume);
    } else if (!IsStream(voice)) {
        Mix_Volume(voice, level);
    } else if (Mix_VolumeMusic(-1) != level) {  // setting it waits for the audio thread
        Mix_VolumeMusic(level);
    }
}

void SoundDevice::Halt(int voice) {
    if (IsStream(voice)) stream_.reset();
    if (waitingLoop_ && waitingLoop_->voice == voice) waitingLoop_.reset();
    Mix_HaltChannel(voice);
}

bool SoundDevice::IsBusy(int voice) const {
    return (IsStream(voice) ? Mix_PlayingMusic() : Mix_Playing(voice)) != 0;
}

void SoundDevice::SetPaused(bool paused) {
    if (paused) {
        Mix_Pause(-1);
        Mix_PauseMusic();
    } else {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }
}

bool SoundDevice::IsStream(int voice) const {
    return stream_ && stream_->voice == voice;
}

bool SoundDevice::IsStreaming() const {
    return stream_ && Mix_PlayingMusic();
}

bool SoundDevice::OpenStream(int voice, const SoundClip& clip, bool loops) {
    if (IsStreaming()) {
        if (!stream_->loops || Mix_VolumeMusic(-1) > 0 || waitingLoop_) return false;
        stream_->startSeconds = std::max(Mix_GetMusicPosition(stream_->music.get()), 0.0);
        Mix_HaltMusic();
        waitingLoop_ = std::move(stream_);
    }
    Mix_Music* music = Mix_LoadMUS_RW(ReaderOf(clip.Data()), SDL_TRUE);
    if (music) stream_.reset(new Stream{voice, clip.Data(), {music, Mix_FreeMusic}, loops});
    return music != nullptr;
}

void SoundDevice::PlayStream(float volume) {
    SetVolume(stream_->voice, volume);
    Mix_FadeInMusicPos(stream_->music.get(), stream_->loops ? -1 : 0, /*ms=*/0, stream_->startSeconds);
}

Mix_Chunk* SoundDevice::SamplesOf(const std::shared_ptr<SoundClip>& clip) {
    const auto known = std::ranges::find(decoded_, clip, [](const Decoded& entry) { return entry.clip.lock(); });
    if (known != decoded_.end()) {
        std::rotate(decoded_.begin(), known, known + 1);
        return decoded_.front().samples.get();
    }
    FreeUnneededSamples();

    Mix_Chunk* samples = Mix_LoadWAV_RW(ReaderOf(clip->Data()), SDL_TRUE);
    if (!samples) Console::Error("The sound {} cannot be decoded: {}", clip->Path(), Mix_GetError());
    decoded_.insert(decoded_.begin(), {clip, {samples, Mix_FreeChunk}});
    return samples;
}

void SoundDevice::FreeUnneededSamples() {
    std::size_t bytes = 0;
    std::erase_if(decoded_, [&](const Decoded& entry) {
        const auto clip = entry.clip.lock();
        if (!clip || clip->IsEmptied()) return true;
        if (entry.samples) bytes += entry.samples->alen;
        return bytes > MostDecodedBytes && !IsPlayed(entry.samples.get());
    });
}

}  // namespace Engine

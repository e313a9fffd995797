/*
 * Plays sounds through SDL_mixer in two ways. Short clips are decoded whole and play on the mixer
 * channel with the voice's number, while long ones are streams that take turns on the single music
 * channel. A stream is only prepared by `OpenStream`; it begins in `SetStreamVolume`, once it has
 * a level above 0 and the music channel is free. So the volume of a waiting stream has to be set
 * again and again until its turn comes. `played_` may outlive its stream, and is therefore only
 * compared, never dereferenced.
 */
#include "engine/audio/SoundDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Console.h"

namespace Engine {
namespace {

constexpr int SampleRate = 44100;  // that of the game's sounds, so that nothing is resampled
constexpr int BufferSamples = 1024;
constexpr int NoVoice = -1;
constexpr int FadeOutMilliseconds = 400, FadeInMilliseconds = 100;

SDL_RWops* ReaderOf(const Blob& data) {
    return SDL_RWFromConstMem(data.View().data(), static_cast<int>(data.View().size()));
}

// A channel still names its last chunk after that has ended, so it must also be playing to count.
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
        // Looked up while running, so the program needs no ALSA to link or start.
        void* setter = library_ ? SDL_LoadFunction(library_.get(), "snd_lib_error_set_handler") : nullptr;
        if (setter) reinterpret_cast<int (*)(Handler)>(setter)(handler);
    }

    std::unique_ptr<void, decltype(&SDL_UnloadObject)> library_{SDL_LoadObject("libasound.so.2"), SDL_UnloadObject};
};

}  // namespace

struct SoundDevice::Stream {
    int voice = 0;  ///< `NoVoice` once it is halted
    Blob data;      // the audio thread reads it, also after the clip's bundle has closed
    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music;
    bool loops = false;
    int level = 0;
    bool waits = true;  ///< to begin, or to go on
    double startSeconds = 0;
    int fadeInMilliseconds = FadeInMilliseconds;
};

std::unique_ptr<SoundDevice> SoundDevice::Open() {
    // Lives until the function returns, so that it covers both the opening and the failure.
    const QuietAlsa quiet;
    const bool hasDriver = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (hasDriver && Mix_OpenAudioDevice(SampleRate, AUDIO_S16SYS, 2, BufferSamples, nullptr, 0) == 0) {
        return std::unique_ptr<SoundDevice>(new SoundDevice);
    }
    // Reported before the subsystem is closed, while the error is still that of the failed call.
    Console::Warning("No sound device, the game stays silent: {}", SDL_GetError());
    if (hasDriver) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
}

SoundDevice::SoundDevice() {
    Mix_AllocateChannels(VoiceCount);
    const auto limit = [](void* limiter, Uint8* bytes, int count) {
        // `count` is in bytes: 1024 stereo frames of 16 bits are 4096 bytes, hence 2048 values.
        static_cast<Limiter*>(limiter)->Raise({reinterpret_cast<std::int16_t*>(bytes), count / sizeof(std::int16_t)});
    };
    Mix_SetPostMix(limit, &limiter_);
}

SoundDevice::~SoundDevice() {
    // The callback holds a pointer to `limiter_`, so it goes before anything else is torn down.
    Mix_SetPostMix(nullptr, nullptr);
    Mix_HaltMusic();  // or freeing it would wait for the end of a fade
    // Music and chunks are freed while the mixer is still open.
    streams_.clear();
    decoded_.clear();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::Start(int voice, const std::shared_ptr<SoundClip>& clip, bool loops, float volume) {
    Halt(voice);
    // When no stream can be had, the clip is decoded whole like a short one.
    const bool isStream = clip->Length() > LongClipSeconds && OpenStream(voice, *clip, loops);
    Mix_Chunk* samples = isStream ? nullptr : SamplesOf(clip);
    // For a chunk this sets the level before the first sample; for a stream it is the call that
    // may start it.
    SetVolume(voice, volume);
    if (samples) Mix_PlayChannel(voice, samples, loops ? -1 : 0);
}

void SoundDevice::SetVolume(int voice, float volume) {
    const auto level = static_cast<int>(std::lround(volume * Limiter::Share * MIX_MAX_VOLUME));
    if (Stream* stream = StreamOf(voice)) {
        SetStreamVolume(*stream, level);
    } else {
        Mix_Volume(voice, level);
    }
}

// A halted stream loses its voice at once but stays in the list while its fade is heard, because
// freeing it would block until the fade ends. A later `Halt` of any voice removes it.
void SoundDevice::Halt(int voice) {
    if (Stream* stream = StreamOf(voice)) {
        FadeOut(*stream);
        stream->voice = NoVoice;
    }
    std::erase_if(streams_, [this](const auto& stream) {
        return stream->voice == NoVoice && !(stream.get() == played_ && Mix_PlayingMusic());
    });
    Mix_HaltChannel(voice);
}

bool SoundDevice::IsBusy(int voice) const {
    const Stream* stream = StreamOf(voice);
    // A paused sound still counts as playing for SDL_mixer, so its voice stays busy. A stream that
    // waits for its turn does not.
    return (stream ? stream == played_ && !stream->waits && Mix_PlayingMusic() : Mix_Playing(voice)) != 0;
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

SoundDevice::Stream* SoundDevice::StreamOf(int voice) const {
    const auto found = std::ranges::find(streams_, voice, &Stream::voice);
    return found == streams_.end() ? nullptr : found->get();
}

// The new stream waits with level 0 until `SetVolume`. A stream that is halted and fading does not
// stand in the way, but one that is audible or about to be does. A loop of 60 seconds first starts
// at 59.9, then goes round to its beginning.
bool SoundDevice::OpenStream(int voice, const SoundClip& clip, bool loops) {
    const auto isHeard = [this](const auto& stream) {
        return stream->voice != NoVoice && stream->level > 0 &&
               (stream->waits || (stream.get() == played_ && Mix_PlayingMusic()));
    };
    if (std::ranges::any_of(streams_, isHeard)) return false;
    // `SDL_TRUE` hands the reader over to be closed, but not the bytes behind it; the stream holds
    // the blob for those.
    Mix_Music* music = Mix_LoadMUS_RW(ReaderOf(clip.Data()), SDL_TRUE);
    if (!music) return false;
    Stream& stream = *streams_.emplace_back(new Stream{voice, clip.Data(), {music, Mix_FreeMusic}, loops});
    // A fade goes in steps, which would tick in a loud note. So it passes while a loop's last notes die away, and the
    // first note is heard whole.
    if (loops) stream.startSeconds = clip.Length() - FadeInMilliseconds / 1000.0;
    return true;
}

void SoundDevice::SetStreamVolume(Stream& stream, int level) {
    // The level is stored even while the stream waits, as `OpenStream` judges by it whether the
    // stream will be heard.
    const bool hasChanged = std::exchange(stream.level, level) != level;
    if (!stream.waits && level == 0) {
        FadeOut(stream);
    } else if (!stream.waits && hasChanged && &stream == played_) {
        Mix_VolumeMusic(level);
    } else if (stream.waits && level > 0 && !Mix_PlayingMusic()) {
        // Reached only when no music plays, as starting one during a fade would block until that
        // is over.
        played_ = &stream;
        stream.waits = false;
        Mix_VolumeMusic(level);
        Mix_FadeInMusicPos(stream.music.get(), stream.loops ? -1 : 0, stream.fadeInMilliseconds, stream.startSeconds);
    }
}

void SoundDevice::FadeOut(Stream& stream) {
    // A stream that has ended by itself also returns here. It keeps `waits` false, so a later
    // change of volume does not start it again.
    if (stream.waits || &stream != played_ || !Mix_PlayingMusic()) return;
    stream.waits = true;
    // The position is negative where the format cannot tell it; the stream then goes on from its
    // start.
    stream.startSeconds = std::max(Mix_GetMusicPosition(stream.music.get()), 0.0);
    stream.fadeInMilliseconds = FadeOutMilliseconds;  // it may come back in the middle of a note
    Mix_FadeOutMusic(FadeOutMilliseconds);
}

Mix_Chunk* SoundDevice::SamplesOf(const std::shared_ptr<SoundClip>& clip) {
    const auto known = std::ranges::find(decoded_, clip, [](const Decoded& entry) { return entry.clip.lock(); });
    if (known != decoded_.end()) {
        // Moves the hit to the front and keeps the order of the rest: playing C in A, B, C gives
        // C, A, B.
        std::rotate(decoded_.begin(), known, known + 1);
        return decoded_.front().samples.get();
    }
    FreeUnneededSamples();

    Mix_Chunk* samples = Mix_LoadWAV_RW(ReaderOf(clip->Data()), SDL_TRUE);
    if (!samples) Console::Error("The sound {} cannot be decoded: {}", clip->Path(), Mix_GetError());
    // A failure is remembered too, as an entry without samples, so the clip is neither decoded nor
    // reported again while the entry stays.
    decoded_.insert(decoded_.begin(), {clip, {samples, Mix_FreeChunk}});
    return samples;
}

// Goes from the clip played last to the oldest. With 5, 5 and 4 million bytes the third brings the
// sum to 14 and is freed, unless a voice plays it. Freed sizes stay in the sum, so the older ones
// after it go too.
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

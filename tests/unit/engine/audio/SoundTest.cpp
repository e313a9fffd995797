/*
 * Plays clips from a bundle built in memory and checks what the Mixer makes of them as frames run.
 * Play hands out a source, RunFrames lets the Mixer distribute its voices, and HasVoice tells
 * which sources got one; this bookkeeping works without a sound device. Tests that need
 * SDL_mixer's own state open SDL's dummy driver first and then query its channels, its music
 * stream and their volumes.
 */
#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/app/Lifecycle.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"
#include "support/TestSounds.h"

namespace Engine {
namespace {

using namespace TestAssets;

std::string Music() {
    return Files::Read("Assets/Res/Audios/Bg/bgm_login.ogg").value();
}

class SoundTest : public EngineTest {
protected:
    Ref<SoundSource> Play(const std::string& name, bool loop = false) {
        const auto source = SceneObject::Create()->Add<SoundSource>();
        source->SetClip(bundle_->Load<SoundClip>("Assets/" + name + ".mp3"));
        source->SetLoop(loop);
        source->Play();
        return source;
    }
    static bool HasVoice(const Ref<SoundSource>& source) { return Mixer::Instance().HasVoice(source); }
    // SDL reads the variable when its audio starts, so it must be set before OpenDevice. The 1
    // replaces a value that is already there, and the setting stays in the process for later
    // tests.
    static bool OpenDevice(const char* driver) {
        setenv("SDL_AUDIODRIVER", driver, 1);
        return Mixer::Instance().OpenDevice();
    }

    // The music entry holds Ogg data under an .mp3 name, so these clips work only if the content
    // decides the format. The garbled entry keeps its length and differs in two bytes.
    std::shared_ptr<Bundle> bundle_ = MakeBundle({
        SoundEntry("Assets/short.mp3", Wave(0.5)),
        SoundEntry("Assets/long.mp3", Wave(11)),
        SoundEntry("Assets/music.mp3", Music()),
        SoundEntry("Assets/garbled.mp3", Wave(0.5).replace(20, 2, "??")),
        XmlEntry("Assets/Pond.prefab", Template::Kind, R"(
            <object name="Pond">
              <sound clip="short.mp3" volume="0.8" loop="true" blend="1" min="1" max="5"/>
              <object name="Ear" position="3 0"><listener/></object>
            </object>)"),
    });
};

TEST_F(SoundTest, MeasuresByContentAndRefusesWhatIsCutOff) {
    const std::string music = Music(), wave = Wave(0.5);
    EXPECT_DOUBLE_EQ(SoundClip::Measure(music), 90);
    EXPECT_DOUBLE_EQ(SoundClip::Measure(wave), 0.5);

    // In order: the last byte missing, the last Ogg page missing ("OggS" starts a page), a wave
    // cut after 100 bytes, a wave of no length, a bare marker and nothing at all.
    for (const std::string& broken : {music.substr(0, music.size() - 1), music.substr(0, music.rfind("OggS")),
                                      wave.substr(0, 100), Wave(0), std::string("RIFF"), std::string()}) {
        EXPECT_THROW(SoundClip::Measure(broken), FormatError) << broken.size();
    }
}

TEST_F(SoundTest, PlaysForTheClipsLengthInGameTimeMutedOrNot) {
    const auto once = Play("short"), loop = Play("short", true);
    once->SetMuted(true);
    // Half a second is 30 frames, so the clip must still play after 29 and end with the next. The
    // 60 seconds skipped during the pause don't count towards it, and muting doesn't stop the
    // count.
    RunFrames(29);
    Lifecycle::Pause();
    Clock::Skip(60);
    Lifecycle::Resume();
    EXPECT_TRUE(once->IsPlaying());
    RunFrames(1);
    EXPECT_FALSE(once->IsPlaying());
    EXPECT_TRUE(loop->IsPlaying());
}

TEST_F(SoundTest, EndsWithItsSwitchItsObjectOrItsBundle) {
    const auto disabled = Play("short", true), hidden = Play("short", true), orphan = Play("short", true);
    RunFrames();
    disabled->SetEnabled(false);
    // Play on a disabled source must not start it, just as activating the hidden object again must
    // not resume its sound. The third source is left alone and ends because its bundle closes.
    disabled->Play();
    hidden->Owner().SetActive(false);
    hidden->Owner().SetActive(true);
    bundle_->Close();
    RunFrames();
    for (const auto& source : {disabled, hidden, orphan}) EXPECT_FALSE(source->IsPlaying() || HasVoice(source));
}

TEST_F(SoundTest, FadesWithTheDistanceFromTheLastEnabledListener) {
    const auto source = Play("short");
    source->SetDistances(2, 6);
    source->SetBlend(1);
    source->Owner().SetPosition({100, 0, 0});
    EXPECT_EQ(source->HeardVolume(), 1) << "no listener";

    const auto far = SceneObject::Create()->Add<SoundListener>(), ear = SceneObject::Create()->Add<SoundListener>();
    // The source stands at x = 100 and fades from distance 2 to 6. A depth of -30 is ignored, so
    // the first case is at distance 2 and full. {103, 4} is 5 away: (6 - 5) / (6 - 2) = 0.25.
    // Blend sets how much of the fade applies: at distance 4 the fade is 0.5, and half of it
    // leaves 0.75.
    const struct {
        Vec3 place;
        float blend, heard;
    } cases[] = {{{102, 0, -30}, 1, 1},
                 {{103, 4, 0}, 1, 0.25f},
                 {{106, 0, 0}, 1, 0},
                 {{200, 0, 0}, 0, 1},
                 {{104, 0, 0}, 0.5f, 0.75f}};
    for (const auto& [place, blend, heard] : cases) {
        ear->Owner().SetPosition(place);
        source->SetBlend(blend);
        EXPECT_FLOAT_EQ(source->HeardVolume(), heard) << place.x;
    }
    ear->Owner().DestroyNow();
    // The remaining listener is out of range, so the fade is 0, and the blend of 0.5 left by the
    // last case keeps half the volume.
    EXPECT_FLOAT_EQ(source->HeardVolume(), 0.5f) << "the earlier listener counts again";
}

TEST_F(SoundTest, TheOldestSinglePlayGivesUpItsVoiceAndLoopsNever) {
    // These loops and the two single plays after them take every voice, so the next loop has to
    // displace one. The oldest single play loses its voice but goes on counting as playing.
    for (int i = 0; i < SoundDevice::VoiceCount - 2; ++i) Play("short", true);
    const auto oldest = Play("short"), older = Play("short");
    RunFrames();
    const auto loop = Play("short", true);
    RunFrames();
    EXPECT_TRUE(oldest->IsPlaying() && !HasVoice(oldest));
    EXPECT_TRUE(HasVoice(older) && HasVoice(loop));

    // Takes the voice of the last single play that had one. Now loops hold all voices, and both
    // newcomers below must wait.
    Play("short", true);
    const auto single = Play("short"), waitingLoop = Play("short", true);
    RunFrames();
    EXPECT_FALSE(HasVoice(single) || HasVoice(waitingLoop));
    loop->Stop();
    RunFrames();
    // The freed voice goes to the waiting loop although the single play was started before it.
    EXPECT_TRUE(HasVoice(waitingLoop) && !HasVoice(single));
}

TEST_F(SoundTest, IsAuthoredInATemplateAndSilentUntilPlayed) {
    const auto source = bundle_->Load<Template>("Assets/Pond.prefab")->Instantiate()->Find<SoundSource>();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    // A second is longer than the clip, so the source still plays only if the loop setting was
    // read from the template.
    RunSeconds(1);
    EXPECT_TRUE(source->IsPlaying());
    // The listener is 3 away in a range of 1 to 5: (5 - 3) / (5 - 1) = 0.5, times the volume 0.8
    // gives 0.4.
    EXPECT_FLOAT_EQ(source->HeardVolume(), 0.4f);
}

TEST_F(SoundTest, TheDeviceFollowsVolumePauseAndStop) {
    ASSERT_TRUE(OpenDevice("dummy"));
    const auto music = Play("music", true), secondLong = Play("long", true), effect = Play("short", true);
    music->SetVolume(0.5f);
    RunFrames();
    EXPECT_TRUE(Mix_PlayingMusic());
    // The piece started first gets the music stream; the second long clip and the effect play on
    // channels.
    EXPECT_EQ(Mix_Playing(-1), 2);
    // Passing -1 asks for the volume without changing it. Device volumes are scaled by
    // Limiter::Share, which the limiter divides out again.
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME * Limiter::Share / 2);

    Lifecycle::Pause();
    EXPECT_TRUE(Mix_PausedMusic() && Mix_Paused(-1) == 2);
    Lifecycle::Resume();
    effect->Owner().DestroyNow();
    RunFrames();
    EXPECT_FALSE(Mix_PausedMusic() || Mix_Paused(-1));
    EXPECT_EQ(Mix_Playing(-1), 1);

    Play("garbled");
    Play("garbled");
    RunFrames();
    // Two sources play the garbled clip, yet the failure is reported once.
    EXPECT_EQ(TakeMessages("Assets/garbled.mp3 cannot be decoded"), 1);

    bundle_->Close();
    RunFrames();
    // Closing the bundle silences the channels at once, while the music is still fading out.
    EXPECT_FALSE(Mix_Playing(-1));
    EXPECT_EQ(Mix_FadingMusic(), MIX_FADING_OUT);
}

TEST_F(SoundTest, OnePieceFadesOutBeforeTheNextAndSilencedMusicGoesOnAfterwards) {
    ASSERT_TRUE(OpenDevice("dummy"));
    // The device plays in real time.
    const auto runUntilFadeHasEnded = [] {
        // Waits until SDL_mixer's fading state differs from the one at the call. Frames keep
        // running meanwhile so that the Mixer can react when the fade ends.
        for (const auto fading = Mix_FadingMusic(); Mix_FadingMusic() == fading; RunFrames()) SDL_Delay(5);
    };
    const auto music = Play("music", true);
    RunFrames();
    EXPECT_EQ(Mix_FadingMusic(), MIX_FADING_IN);
    runUntilFadeHasEnded();
    // Moves the piece to 40 seconds, so that a position above or below 39 later tells whether it
    // went on or another began.
    Mix_SetMusicPosition(40);

    // At volume 0 the music gives up the stream to the story, which has to wait for the fade-out.
    // No channel plays then, so the story is streamed.
    music->SetVolume(0);
    const auto story = Play("long", true);
    RunFrames(2);
    EXPECT_EQ(Mix_FadingMusic(), MIX_FADING_OUT);
    runUntilFadeHasEnded();
    EXPECT_EQ(Mix_Playing(-1), 0) << "nothing is decoded whole";
    EXPECT_TRUE(Mix_PlayingMusic() && Mix_VolumeMusic(-1) > 0);
    EXPECT_LT(Mix_GetMusicPosition(nullptr), 39);

    story->Stop();
    music->SetVolume(0.5f);
    RunFrames();
    EXPECT_EQ(Mix_FadingMusic(), MIX_FADING_OUT);
    runUntilFadeHasEnded();
    // The music went on from where it was silenced; a restart would be near 0.
    EXPECT_GT(Mix_GetMusicPosition(nullptr), 39);
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME * Limiter::Share / 2);
}

TEST_F(SoundTest, ClipsThatPlayAreKeptBeyondTheLimitOfSamples) {
    ASSERT_TRUE(OpenDevice("dummy"));
    Play("music", true);
    Play("short", true);
    // With the stream taken, this second piece goes to a channel. Loading the next clip must not
    // drop it or the short one while they play, which makes three channels.
    Play("music", true);  // decoded whole, which is more than the limit
    Play("long", true);
    RunFrames();
    EXPECT_EQ(Mix_Playing(-1), 3);
}

TEST_F(SoundTest, TheLimiterTurnsAPileOfSoundsDownAndNothingElse) {
    Limiter limiter;
    // The loudest sample of one block of a tone, which must keep its shape.
    const auto raise = [&](float height) {
        std::vector<std::int16_t> samples(2048);
        for (int i = 0; i < std::ssize(samples); ++i)
            samples[i] = static_cast<std::int16_t>(height * std::sin(i / 50.f));
        limiter.Raise(samples);
        const int loudest = std::ranges::max(samples);
        // A clipped tone would have flat crests with many samples close to the peak; an evenly
        // scaled one has few.
        EXPECT_LT(std::ranges::count_if(samples, [&](int sample) { return sample > loudest - 30; }), 60);
        return loudest;
    };
    EXPECT_NEAR(raise(10000), 10000 / Limiter::Share, 4);
    for (const float height : {20000, 32000}) EXPECT_NEAR(raise(height), Limiter::Ceiling, 1);
    // The limiter carries its gain from block to block, so the order of these calls matters. Right
    // after the loud tones a quiet one is still held down, and 30 more blocks bring the gain back
    // to 1 / Share.
    EXPECT_LT(raise(10000), 12000);
    for (int block = 0; block < 30; ++block) raise(10000);
    EXPECT_NEAR(raise(10000), 10000 / Limiter::Share, 4);
}

TEST_F(SoundTest, GoesOnWithoutADevice) {
    EXPECT_FALSE(OpenDevice("missing"));
    const auto source = Play("short");
    RunFrames();
    // Without a device the source still counts as playing, and the failure gives one message.
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(TakeMessages("No sound device"), 1);
}

}  // namespace
}  // namespace Engine

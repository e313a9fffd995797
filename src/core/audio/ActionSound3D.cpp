#include "core/audio/ActionSound3D.h"

#include <array>
#include <string>

#include "core/audio/AudioManager.h"
#include "core/time/TimeHelper.h"
#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/scene/ComponentKinds.h"

namespace Game::inline Core::inline Audio {
namespace {

constexpr auto ClipNames = std::to_array<std::string_view>(
    {"scene_bird",  "scene_bird2", "scene_cat",  "scene_cock",   "scene_crow",         "scene_dove",   "scene_dove_fly",
     "scene_duck",  "scene_fish",  "scene_flys", "scene_frog",   "scene_garden_birds", "scene_lake",   "scene_mosquito",
     "scene_mouse", "scene_night", "scene_owl",  "scene_oriole", "scene_swallow",      "scene_thunder"});
static_assert(ClipNames.size() == static_cast<std::size_t>(SceneAudios::scene_thunder) + 1);

/// Of the authored pause, so that nothing keeps time.
constexpr float ShortestPause = 0.6f, LongestPause = 1.4f;

/// What is heard most has three recordings, which take turns wherever it sounds. The others are called like the first,
/// with a 2 and a 3.
std::string NextRecording(SceneAudios sound) {
    struct Turns {
        int birds = 0, lake = 0;
    };
    const std::string name(ClipNameOf(sound));
    if (sound != SceneAudios::scene_garden_birds && sound != SceneAudios::scene_lake) return name;
    int& turn = sound == SceneAudios::scene_lake ? PerRun<Turns>().lake : PerRun<Turns>().birds;
    const int recording = turn++ % 3 + 1;
    return recording == 1 ? name : name + std::to_string(recording);
}

}  // namespace

std::string_view ClipNameOf(SceneAudios sound) {
    return ClipNames.at(static_cast<std::size_t>(sound));
}

ActionSound3D::Authored ActionSound3D::Authored::Read(ComponentReader& reader) {
    Authored authored;
    authored.SoundType = static_cast<SceneAudios>(reader.ChoiceIndex("SoundType", ClipNames).value_or(0));
    authored.PlaybackInterval = reader.Number("PlaybackInterval");
    authored.PlayCount = reader.Integer("PlayCount", authored.PlayCount);
    authored.MaxRadius = reader.Integer("MaxRadius", authored.MaxRadius);
    authored.MinRadius = reader.Integer("MinRadius", authored.MinRadius);
    return authored;
}

void ActionSound3D::OnStarted() {
    PlaySound();
}

void ActionSound3D::OnDestroyed() {
    if (timer_ > 0) TimeHelper::CancelTimer(timer_);
}

void ActionSound3D::PlaySound() {
    SoundGroup& group = AudioManager::Instance().Effect();
    const std::string name = NextRecording(settings_.SoundType);
    SoundPlayer& player = AudioManager::Instance().GetPlayer(group.GroupName() + "/" + name);
    // Each tree of an orchard has its bird, but they would all sing the same at once. The others wait for their next
    // turn.
    if (!player.isPlaying()) {
        const auto sound = group.Play(name, false, &Owner());
        sound->GetAudioSource()->SetDistances(static_cast<float>(settings_.MinRadius),
                                              static_cast<float>(settings_.MaxRadius));
    }
    if (settings_.PlaybackInterval == 0 || repeats_++ == settings_.PlayCount) return;
    const double pause = settings_.PlaybackInterval * Random::Looks().Float(ShortestPause, LongestPause);
    timer_ = TimeHelper::AddTimer(Bind(this, &ActionSound3D::PlaySound), player.Length() + pause, TimeUnit::Second, 1);
}

}  // namespace Game::inline Core::inline Audio

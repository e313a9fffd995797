#include "core/audio/ActionSound3D.h"

#include <fmt/core.h>

#include <array>

#include "core/audio/AudioManager.h"
#include "core/log/LogHelper.h"
#include "core/time/TimeHelper.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/ComponentKinds.h"

namespace Game::inline Core::inline Audio {
namespace {

constexpr auto ClipNames = std::to_array<std::string_view>(
    {"scene_bird",  "scene_bird2", "scene_cat",  "scene_cock",   "scene_crow",         "scene_dove",   "scene_dove_fly",
     "scene_duck",  "scene_fish",  "scene_flys", "scene_frog",   "scene_garden_birds", "scene_lake",   "scene_mosquito",
     "scene_mouse", "scene_night", "scene_owl",  "scene_oriole", "scene_swallow",      "scene_thunder"});
static_assert(ClipNames.size() == static_cast<std::size_t>(SceneAudios::scene_thunder) + 1);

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
    if (settings_.PlaybackInterval == 0) return;
    const double period = _clipLen + settings_.PlaybackInterval;
    LogHelper::Log(fmt::format("{}", period));
    _timer = TimeHelper::AddTimer(Bind(this, &ActionSound3D::PlaySound), period, TimeUnit::Second, settings_.PlayCount);
}

void ActionSound3D::OnDestroyed() {
    if (_it) _it->Destroy();
    if (_timer > 0) TimeHelper::CancelTimer(_timer);
}

void ActionSound3D::PlaySound() {
    // After a pause the timer makes up all its missed periods at once; one sound stands for them all.
    if (std::exchange(playedInFrame_, Clock::Frame()) == Clock::Frame()) return;
    if (_it) _it->Destroy();
    _it = AudioManager::Instance().GetSoundGroup(SOUNT_GROUP).Play(ClipNameOf(settings_.SoundType));
    SoundSource& source = *_it->GetAudioSource();

    Vec3 place = Owner().Position();
    if (const Ref<Camera> camera = CameraStack::Main()) place.z = camera->Owner().Position().z;
    source.Owner().SetPosition(place);
    source.SetBlend(1);
    source.SetDistances(static_cast<float>(settings_.MinRadius), static_cast<float>(settings_.MaxRadius));
    _clipLen = source.Clip() ? source.Clip()->Length() : 0;
}

}  // namespace Game::inline Core::inline Audio

/*
 * Plays the game's sounds by URLs of the form group/clip. The part before the slash picks a
 * `SoundGroup`, which carries the mute state, while the whole URL is the key of a `SoundPlayer`;
 * both are made on first request and kept in maps. The mute flags are held here, pushed to the
 * groups and written to the player's settings when they change. `BalanceMusic` and `GC` do a
 * little work per call, so both rely on repeated calls.
 */
#include "core/audio/AudioManager.h"

#include <fmt/core.h>

#include <algorithm>
#include <ranges>
#include <span>

#include "core/audio/ActionSound3D.h"
#include "core/audio/SoundRetriever.h"
#include "core/defines/SysPathDefine.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Root.h"
#include "userdata/PlayerSettingInfo.h"
#include "userdata/UserDataManager.h"

namespace Game::inline Core::inline Audio {
namespace {

constexpr const char* RootName = "soundPlayerObject";
constexpr float SoftMusic = 0.35f;
// Going from full share to 0.35 takes 17 calls of `BalanceMusic`: 0.65 / 0.04 is 16.25, and the
// last step is shorter.
constexpr float MusicChangeInAStep = 0.04f;

/// Empty for a type that the list does not reach.
std::string_view SoundOfSpecial(std::span<const char* const> sounds, ElementType type) {
    // The lists follow the enum's order from `CombineCross` on, which has index 0. With four
    // sounds, the type four places after it gets index 4 and so none.
    const int index = static_cast<int>(type) - static_cast<int>(ElementType::CombineCross);
    return index >= 0 && index < std::ssize(sounds) ? sounds[index] : "";
}

}  // namespace

void AudioManager::Init() {
    // The search by name catches an object that this manager does not hold, so that two never
    // share the name.
    if (const auto old = _soundPlayerObject ? _soundPlayerObject : Scenes::Find(RootName)) old->DestroyNow();
    _soundPlayerObject = SceneObject::Create(RootName);
    _soundPlayerObject->Add<SoundRetriever>();
    _soundPlayerObject->SetSurvives();
    if (!listener) ResetAudioListener();
    UI::SetSoundPlayer(Bind(this, [this](const std::string& name) { Effect().Play(name); }), "ui_click");
    ComponentKinds::Register<ActionSound3D>("ActionSound3D");
}

void AudioManager::SetAudioProperty() {
    musicMuted_ = PlayerSettingInfo::MusicMute();
    soundMuted_ = PlayerSettingInfo::SoundMute();
    ApplyMutes();
}

std::shared_ptr<SoundItem> AudioManager::Play(std::string_view url, bool loop) {
    const std::size_t slash = url.find('/');
    if (slash == url.npos) return nullptr;
    SoundGroup& group = GetSoundGroup(url.substr(0, slash));
    // Only music is stopped first: a new piece replaces the old one instead of sounding over it.
    if (group.GroupName() == SysPathDefine::AudioBGGroup) group.StopAll();
    group.SetMute(IsMuted(group.GroupName()));
    return group.Play(url, loop);
}

void AudioManager::PlayUnlessSounding(std::string_view url) {
    if (!GetPlayer(url).isPlaying()) Play(url);
}

void AudioManager::PlayAboveMusic(std::string_view url) {
    // A muted sound must not soften the music. A later sound replaces the one kept here, so the
    // music follows the latest.
    if (auto sound = Play(url); sound && !soundMuted_) aboveMusic_ = std::move(sound);
}

void AudioManager::BalanceMusic() {
    if (!aboveMusic_) return;
    const float wanted = aboveMusic_->Playing() ? SoftMusic : 1;
    const float share = BG().Share();
    // The clamp yields the exact rest once that is less than a step: from 0.98 it adds 0.02, not
    // 0.04. So the sum arrives at 1 itself, which the test below needs before it lets go of the
    // sound.
    BG().SetShare(share + std::clamp(wanted - share, -MusicChangeInAStep, MusicChangeInAStep));
    if (BG().Share() == 1) aboveMusic_ = nullptr;
}

bool AudioManager::Stop(std::string_view url) {
    SoundPlayer& player = GetPlayer(url);
    if (!player.isPlaying()) return false;
    player.StopAll();
    return true;
}

std::shared_ptr<SoundItem> AudioManager::PlayElementDestroy(ElementType type) {
    switch (type) {
        case ElementType::China: return Play(AudioRes::Match_China);
        case ElementType::Stone1:
        case ElementType::Stone2: return Play(*Random::Looks().Pick(AudioRes::Match_Stone));
        case ElementType::WoodBox1:
        case ElementType::WoodBox2: return Play(*Random::Looks().Pick(AudioRes::Match_Box));
        case ElementType::Pond: return Play(AudioRes::Match_Pool);
        case ElementType::Snail1: return Play(AudioRes::Match_Snail1);
        default: return nullptr;
    }
}

std::shared_ptr<SoundItem> AudioManager::PlayGrassLandDestroy(GrassType grassType) {
    // Counts on `Leaves1` to `Leaves4` being neighbours in the enum.
    const bool isLeaves = grassType >= GrassType::Leaves1 && grassType <= GrassType::Leaves4;
    return isLeaves ? Play(AudioRes::Match_Grass) : nullptr;
}

void AudioManager::PlayMatchCombo(int combo) {
    // Combos count from 1: 0 gets the first sound, and one beyond the list repeats the last.
    Play(AudioRes::MatchCombo[std::clamp<int>(combo, 1, AudioRes::MatchCombo.size()) - 1]);
}

void AudioManager::PlayMatchCombine(ElementType combineType) {
    Play(SoundOfSpecial(AudioRes::Match_Combine_Common, combineType));
}

void AudioManager::PlayMatchBlast(ElementType blastType) {
    Play(SoundOfSpecial(AudioRes::Match_Blast_Common, blastType));
}

void AudioManager::PlayMatchAudioClip(std::string_view audioClipName) {
    if (audioClipName.empty()) return Console::Error("The name to play match blast audio is null!");
    Play(fmt::format("{}/{}", SysPathDefine::AudioMatchGroup, audioClipName));
}

void AudioManager::PlayUseProp(int propId) {
    for (const auto& [id, url] : AudioRes::Match_User_Props) {
        if (id == propId) Play(url);
    }
}

void AudioManager::SetMusicMute(bool mute) {
    if (std::exchange(musicMuted_, mute) == mute) return;
    PlayerSettingInfo::SetMusicMute(mute);
    BG().SetMute(mute);
    UserDataManager::Instance().SerializeSettingData();
}

void AudioManager::SetSoundMute(bool mute) {
    if (std::exchange(soundMuted_, mute) == mute) return;
    PlayerSettingInfo::SetSoundMute(mute);
    // This flag rules every group but the music, and the UI's own sounds too, so muting a single
    // group would not do.
    ApplyMutes();
    UserDataManager::Instance().SerializeSettingData();
}

bool AudioManager::IsMuted(std::string_view groupName) const {
    return groupName == SysPathDefine::AudioBGGroup ? musicMuted_ : soundMuted_;
}

void AudioManager::ApplyMutes() {
    UI::SetSoundsOn(!soundMuted_);
    for (auto& [name, group] : allGroup) group.SetMute(IsMuted(name));
}

SoundGroup& AudioManager::GetSoundGroup(std::string_view groupName) {
    if (!_soundPlayerObject) Init();
    const std::string name(groupName);
    // The mute flag passed here counts only for a new group, which would otherwise miss an earlier
    // `ApplyMutes`.
    return allGroup.try_emplace(name, name, IsMuted(name)).first->second;
}

SoundGroup& AudioManager::BG() {
    return GetSoundGroup(SysPathDefine::AudioBGGroup);
}

SoundGroup& AudioManager::Effect() {
    return GetSoundGroup(SysPathDefine::AudioEffectGroup);
}

SoundPlayer& AudioManager::GetPlayer(std::string_view url) {
    const std::string path(url);
    return allPlayer.try_emplace(path, path).first->second;
}

Ref<SceneObject> AudioManager::soundPlayerObject() {
    if (!_soundPlayerObject) Init();
    return _soundPlayerObject;
}

void AudioManager::GC() {
    for (auto& [url, player] : allPlayer) player.GC();
    DropSilentPlayers(MostSilentPlayers);
}

void AudioManager::DropSilentPlayers(int left) {
    const auto isSilent = [](const auto& entry) { return entry.second.SoundCount() == 0; };
    if (std::ranges::count_if(allPlayer, isSilent) <= left) return;  // as in nearly every step
    std::vector<SoundPlayer*> silent;
    for (auto& entry : allPlayer) {
        if (isSilent(entry)) silent.push_back(&entry.second);
    }
    // Latest start first, so `drop` passes over the ones to keep: with 5 silent players and `left`
    // at 3, the two that started longest ago go.
    std::ranges::sort(silent, std::greater(), &SoundPlayer::LastStart);
    for (SoundPlayer* player : silent | std::views::drop(left)) {
        player->Release();
        allPlayer.erase(allPlayer.find(player->url()));
    }
}

void AudioManager::ResetAudioListener() {
    auto ofCameras = Mixer::Instance().Listeners();
    std::erase_if(ofCameras, [](const Ref<SoundListener>& other) { return !other->Owner().Find<Camera>(); });
    // Each call destroys the listener set before it, so of several on cameras the last one stays.
    for (const auto& other : ofCameras) SetAudioLisenter(other);
    if (!ofCameras.empty()) return;

    const Ref<Camera> camera = CameraStack::Main();
    SetAudioLisenter(camera ? Ref(&camera->Owner()) : _soundPlayerObject);
}

void AudioManager::SetAudioLisenter(const Ref<SoundListener>& newListener) {
    // Without the comparison, setting the current listener again would destroy it. Null is allowed
    // and leaves no listener.
    if (listener && listener != newListener) listener->DestroyNow();
    listener = newListener;
}

void AudioManager::SetAudioLisenter(const Ref<SceneObject>& gobj) {
    SetAudioLisenter(gobj ? gobj->Find<SoundListener>() : nullptr);
}

}  // namespace Game::inline Core::inline Audio

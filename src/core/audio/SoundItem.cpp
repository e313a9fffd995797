/*
 * Ties one start of a sound to a borrowed source. The constructor starts it, the group then adds
 * its volume, and `Destroy` hands the source back.
 */
#include "core/audio/SoundItem.h"

#include "core/audio/SoundGroup.h"
#include "core/audio/SoundPlayer.h"
#include "engine/base/Clock.h"

namespace Game::inline Core::inline Audio {

SoundItem::SoundItem(SoundPlayer& player, Ref<SoundSource> source, bool loops)
    : loop(loops), _soundPlayer(&player), audioSource(std::move(source)), _lastPlayTime(Clock::GameTime()) {
    audioSource->SetLoop(loop);
    audioSource->SetVolume(1);
    audioSource->Play();
}

void SoundItem::SetGroup(SoundGroup& group) {
    _soundGroup = &group;
}

void SoundItem::SetVolume(float volume) {
    _volume = volume;
    if (audioSource)
        audioSource->SetVolume(_soundGroup ? _volume * _soundGroup->volume() * _soundGroup->Share() : _volume);
}

void SoundItem::SetMute(bool mute) {
    if (audioSource) audioSource->SetMuted(mute);
}

void SoundItem::Stop() {
    if (audioSource) audioSource->Stop();
}

void SoundItem::Destroy() {
    // The player and the group drop their pointers below, which may be the last ones.
    const auto keepAlive = shared_from_this();
    Stop();
    // Must come before the source is cleared, because the player reads it from the item.
    if (_soundPlayer) _soundPlayer->onSoundOver(*this);
    audioSource = nullptr;
}

}  // namespace Game::inline Core::inline Audio

#pragma once

#include <memory>

#include "core/Prelude.h"
#include "engine/audio/SoundSource.h"

namespace Game::inline Core::inline Audio {

class SoundGroup;
class SoundPlayer;

/// One start of a sound, shared by its player, its group and whoever started it. Once it is over its source serves
/// other sounds, and every call on it does nothing.
class SoundItem : public std::enable_shared_from_this<SoundItem> {
public:
    /// Starts the source.
    SoundItem(SoundPlayer& player, Ref<SoundSource> source, bool loops);

    Ref<SoundPlayer> Player() const { return _soundPlayer; }
    /// None when it was started without a group.
    Ref<SoundGroup> Group() const { return _soundGroup; }
    void SetGroup(SoundGroup& group);
    Ref<SoundSource> GetAudioSource() const { return audioSource; }
    /// In game time.
    double lastPlayTime() const { return _lastPlayTime; }

    /// The sound's own; the source plays at this times the group's.
    float volume() const { return _volume; }
    void SetVolume(float volume);
    bool mute() const { return audioSource && audioSource->IsMuted(); }
    void SetMute(bool mute);

    bool Playing() const { return audioSource && audioSource->IsPlaying(); }
    bool isOver() const { return !audioSource; }
    /// The sound stays registered until the next sweep.
    void Stop();
    /// Stops the sound, gives its source back and takes it out of its player and its group at once.
    void Destroy();

    const bool loop;

private:
    Ref<SoundPlayer> _soundPlayer;
    Ref<SoundGroup> _soundGroup;
    Ref<SoundSource> audioSource;
    float _volume = 1;
    double _lastPlayTime;
};

}  // namespace Game::inline Core::inline Audio

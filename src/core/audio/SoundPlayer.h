#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/audio/SoundItem.h"
#include "engine/scene/SceneObject.h"

namespace Game::inline Core::inline Audio {

/// Plays one clip path: it holds the clip, and a scene object with a pool of sources for it. The `AudioManager` owns
/// it. When the clip cannot be loaded, its sounds start and end silently.
class SoundPlayer final : public Object {
public:
    explicit SoundPlayer(std::string url);

    const std::string& url() const { return urlStr; }
    /// In seconds; 0 without a clip.
    double Length() const { return clip ? clip->Length() : 0; }
    /// Sounds started and not yet seen finished.
    int SoundCount() const { return static_cast<int>(allChannel.size()); }
    /// In game time.
    double LastStart() const { return lastStart_; }
    /// What new sounds start with.
    float volume() const { return _volume; }
    void SetVolume(float volume) { _volume = volume; }

    /// With an object, the sound is heard from there. None when `onLoadOver` is set and `loop` is not.
    std::shared_ptr<SoundItem> playSound(bool loop, bool onLoadOver, const Ref<SceneObject>& obj);
    bool isPlaying() const;
    /// Ends all its sounds at once.
    void StopAll();
    /// Ends the sounds that no longer play.
    void GC();
    /// Gives back its clip and destroys its object, before it goes.
    void Release();

private:
    friend class SoundItem;

    Ref<SoundSource> GetNextAudioSource(const Ref<SceneObject>& go);
    /// Takes back the sound's source, and takes the sound out of this player and its group.
    void onSoundOver(const SoundItem& item);
    SceneObject& PlayObject();

    std::string urlStr;
    std::shared_ptr<SoundClip> clip;
    Ref<SceneObject> playObject;
    std::vector<Ref<SoundSource>> unUsedPool;
    std::vector<std::shared_ptr<SoundItem>> allChannel;
    float _volume = 1;
    double lastStart_ = 0;
};

}  // namespace Game::inline Core::inline Audio

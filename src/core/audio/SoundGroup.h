#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/audio/SoundItem.h"
#include "engine/scene/SceneObject.h"

namespace Game::inline Core::inline Audio {

/// Sounds that share a volume and a mute flag. The group "Match" does not start a sound again while it still plays, so
/// that a cascade never stacks one effect. The `AudioManager` owns it for the run.
class SoundGroup final : public Object {
public:
    SoundGroup(std::string groupName, bool mute);

    const std::string& GroupName() const { return _groupName; }
    float volume() const { return _voi; }
    void SetVolume(float volume);
    /// How much of the volume is left while something else has to be heard.
    float Share() const { return share_; }
    void SetShare(float share);
    bool mute() const { return _mute; }
    void SetMute(bool mute);

    /// `url` is a clip path, or a name within this group. With an object, the sound is heard from there. None for a
    /// blank one and for a sound that may not start again yet.
    std::shared_ptr<SoundItem> Play(std::string_view url, bool loop = false, const Ref<SceneObject>& obj = {});
    /// The sounds stay registered until the next sweep.
    void StopAll();

    void addSoundItem(const std::shared_ptr<SoundItem>& item);
    void onSoundOver(const SoundItem& item);

private:
    bool MayStart(std::string_view url) const;

    std::string _groupName;
    float _voi = 1, share_ = 1;
    bool _mute;
    std::vector<std::shared_ptr<SoundItem>> allChannel;
    /// For how many seconds a playing sound keeps its path from starting again; 0 for not at all.
    int singleChangleDuration;
    std::map<std::string, std::shared_ptr<SoundItem>, std::less<>> singleChangleCatch;
    bool loadOverToPlay = false;
};

}  // namespace Game::inline Core::inline Audio

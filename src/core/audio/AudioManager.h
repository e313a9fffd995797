#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "core/audio/AudioRes.h"
#include "core/audio/SoundGroup.h"
#include "core/audio/SoundPlayer.h"
#include "core/types/MatchTypes.h"
#include "engine/audio/SoundListener.h"

namespace Game::inline Core::inline Audio {

/// Plays every sound of the game by its clip path (see `AudioRes`), whose first part names the group. The group "Bg" is
/// the music, one track at a time, and follows the music switch; all others follow the sound switch. The manager and
/// its groups last for the run; a player and its clip go when too many others have been heard since.
class AudioManager : public Singleton<AudioManager> {
public:
    /// More than the garden and a level need together.
    static constexpr int MostSilentPlayers = 96;

    /// Makes the sound root object anew and finds the listener. From then on the UI's sounds are heard, and scenes may
    /// name `ActionSound3D`.
    void Init();
    /// Takes both switches from the player's settings.
    void SetAudioProperty();

    /// None for a path without a group, and for a "Match" sound that may not start again yet.
    std::shared_ptr<SoundItem> Play(std::string_view url, bool loop = false);
    /// For what may be asked for by several at once, or many times in a row.
    void PlayUnlessSounding(std::string_view url);
    /// The music is softer while it sounds.
    void PlayAboveMusic(std::string_view url);
    /// Stops all sounds of the path; false when none was playing.
    bool Stop(std::string_view url);

    // The board's sounds. What has no sound of its own plays nothing.

    std::shared_ptr<SoundItem> PlayElementDestroy(ElementType type);
    std::shared_ptr<SoundItem> PlayGrassLandDestroy(GrassType grassType);
    /// Rises with the count, up to the seventh.
    void PlayMatchCombo(int combo);
    void PlayMatchCombine(ElementType combineType);
    void PlayMatchBlast(ElementType blastType);
    /// A name within the group "Match".
    void PlayMatchAudioClip(std::string_view audioClipName);
    void PlayUseProp(int propId);

    // The player's switches. A change is stored in the settings and saved.

    bool musicMuted() const { return musicMuted_; }
    void SetMusicMute(bool mute);
    bool soundMuted() const { return soundMuted_; }
    void SetSoundMute(bool mute);

    // These make what is missing.

    SoundGroup& GetSoundGroup(std::string_view groupName);
    SoundGroup& BG();
    SoundGroup& Effect();
    SoundPlayer& GetPlayer(std::string_view url);
    /// The parent of the players' objects, which survives scene loads.
    Ref<SceneObject> soundPlayerObject();

    /// For each fixed step: lets the music step back, or come back.
    void BalanceMusic();
    /// Gives the sources of finished sounds back to their players, and holds the silent players to their limit.
    void GC();
    /// Ends the players that have been silent longest, until so many silent ones are left.
    void DropSilentPlayers(int left);

    /// Keeps the listener of the last camera that has one, and destroys those of the other cameras.
    void ResetAudioListener();
    /// Destroys the listener held so far, unless it is the same.
    void SetAudioLisenter(const Ref<SoundListener>& newListener);
    void SetAudioLisenter(const Ref<SceneObject>& gobj);

private:
    bool IsMuted(std::string_view groupName) const;
    void ApplyMutes();

    std::map<std::string, SoundPlayer, std::less<>> allPlayer;
    std::map<std::string, SoundGroup, std::less<>> allGroup;
    Ref<SceneObject> _soundPlayerObject;
    Ref<SoundListener> listener;
    std::shared_ptr<SoundItem> aboveMusic_;
    bool musicMuted_ = false;
    bool soundMuted_ = false;
};

}  // namespace Game::inline Core::inline Audio

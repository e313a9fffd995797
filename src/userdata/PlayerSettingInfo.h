#pragma once

#include "config/LanguageSetting.h"
#include "engine/base/PerRun.h"

namespace Game {

/// What the player has set for music, sounds and language, for the run. It only holds the values: those who set them
/// also apply and save them.
class PlayerSettingInfo {
public:
    static bool MusicMute() { return Data()._musicMute; }
    static void SetMusicMute(bool mute) { Data()._musicMute = mute; }

    static bool SoundMute() { return Data()._soundMute; }
    static void SetSoundMute(bool mute) { Data()._soundMute = mute; }

    /// `None` until the first translated table is read or the player chooses.
    static LanguageType CurrentLanguageType() { return LanguageSetting::Current(); }
    static void SetLanguageType(LanguageType language) { LanguageSetting::Set(language); }

private:
    struct State {
        bool _musicMute = false;
        bool _soundMute = false;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

#include "story/commands/StorySounds.h"

#include "core/audio/AudioManager.h"
#include "formats/StoryPanelConfigs.h"

namespace Game {

StorySounds::StorySounds() {
    subscriptions_.Add(GameEventType::Story_GetPlayAudioData, Bind(this, &StorySounds::OnGetStoryPlayAudioData));
}

void StorySounds::OnDestroying() {
    subscriptions_.RemoveAll();
    if (endsWithStory_) StopStroyAudio();
    if (gameMusic_) gameMusic_->SetVolume(1);
}

void StorySounds::StopStroyAudio() {
    if (const auto sound = std::exchange(playing_, nullptr)) sound->Stop();
}

void StorySounds::OnGetStoryPlayAudioData(const std::shared_ptr<const StoryConfigPlayAudio>& audio) {
    AudioManager& manager = AudioManager::Instance();
    gameMusic_ = &manager.BG();
    gameMusic_->SetVolume(audio->bgmSwitch ? 1 : 0);
    if (audio->audioName.empty()) return;

    StopStroyAudio();
    const bool isMusic = audio->audioType == StoryAudioType::StoryBGMAudio;
    playing_ = manager.Play(audio->ClipPath(), audio->loop);
    endsWithStory_ = isMusic || audio->loop;
    if (playing_ && isMusic) playing_->SetMute(manager.musicMuted());
}

}  // namespace Game

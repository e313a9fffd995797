#pragma once

#include <memory>

#include "core/audio/SoundGroup.h"
#include "core/events/Subscriptions.h"

namespace Game {

/// The sounds of one play, one at a time. It silences the game's music when the script says so, without touching the
/// player's switch. The `StoryManager` owns it; music and loops end with it, and the game's own music comes back.
class StorySounds final : public Object {
public:
    StorySounds();

    void StopStroyAudio();

private:
    void OnDestroying() override;
    void OnGetStoryPlayAudioData(const std::shared_ptr<const StoryConfigPlayAudio>& audio);

    std::shared_ptr<SoundItem> playing_;
    bool endsWithStory_ = false;
    Ref<SoundGroup> gameMusic_;  ///< once the script has had a say in it
    Subscriptions subscriptions_;
};

}  // namespace Game

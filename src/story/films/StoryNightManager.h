#pragma once

#include "core/Singleton.h"
#include "core/events/Subscriptions.h"

namespace Game {

/// Lets a night pass while its story goes on: the screen closes in on what the camera sees, the film of the sunrise
/// plays, and the screen opens again. It listens to the story panel only for that long, and never beyond the story.
class StoryNightManager final : public Singleton<StoryNightManager> {
public:
    void EnterNight();

private:
    using Step = void (StoryNightManager::*)();

    void PlayNight2DayVedio();
    void OpenAgain();
    void ExitNight();
    void Fade(CameraFadeType fadeType, Step next);
    void Await(GameEvent<> event, Step next);

    Subscriptions subscriptions_;
};

}  // namespace Game

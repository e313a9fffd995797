#pragma once

#include <memory>

#include "core/Singleton.h"
#include "core/events/Subscriptions.h"

namespace Game {

/// Lets a night pass while its story goes on: the screen closes in on what the camera sees, the film of the sunrise
/// plays, and the screen opens again. It listens to the story panel only for that long, and never beyond the story.
class StoryNightManager final : public Singleton<StoryNightManager> {
public:
    void EnterNight();

private:
    void Fade(CameraFadeType fadeType);
    void OnTransitionFinished();
    void PlayNight2DayVedio();
    void ExitNight();

    CameraFadeType _fadeType = CameraFadeType::None;
    Subscriptions subscriptions_;
};

}  // namespace Game

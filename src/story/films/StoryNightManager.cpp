/*
 * Runs the night as a chain of steps, each started by the event that ends the one before: fade,
 * film, second fade, exit. Each step drops the previous subscriptions before it adds its own, and
 * a reset of the story leads to ExitNight from wherever the chain stands.
 */
#include "story/films/StoryNightManager.h"

#include "engine/scene/CameraStack.h"
#include "engine/scene/SceneObject.h"
#include "formats/StoryPanelConfigs.h"

namespace Game {

void StoryNightManager::EnterNight() {
    Fade(CameraFadeType::LessenFade, &StoryNightManager::PlayNight2DayVedio);
}

void StoryNightManager::PlayNight2DayVedio() {
    const auto switchVideo = std::make_shared<StoryConfigPlayVideo>();
    switchVideo->videoName = "JQ_night2day_Video";
    subscriptions_.RemoveAll();
    // Listening starts before the film is asked for, so an end reported inside that call is not
    // missed.
    Await(GameEventType::Story_PlayVideoFinished, &StoryNightManager::OpenAgain);
    Raise(GameEventType::Story_UpdatePlayVideoView, switchVideo);
}

void StoryNightManager::OpenAgain() {
    Fade(CameraFadeType::ExpandFade, &StoryNightManager::ExitNight);
}

void StoryNightManager::ExitNight() {
    subscriptions_.RemoveAll();
}

void StoryNightManager::Fade(CameraFadeType fadeType, Step next) {
    // A fade that is still playing reports its end inside the call, and that is not the end of this one.
    subscriptions_.RemoveAll();
    const Ref<Camera> camera = CameraStack::Main();
    const Vec3 centre = camera ? camera->Owner().Position() : Vec3();
    Raise(GameEventType::Story_SceneTransitionBegin, centre, fadeType, std::string(), false);
    Await(GameEventType::Story_SceneTransitionFinished, next);
}

// It adds to what is subscribed, so callers clear first; otherwise an earlier step could run
// again.
void StoryNightManager::Await(GameEvent<> event, Step next) {
    subscriptions_.Add(event, Bind(this, next));
    subscriptions_.Add(GameEventType::Story_StoryResetData, Bind(this, &StoryNightManager::ExitNight));
}

}  // namespace Game

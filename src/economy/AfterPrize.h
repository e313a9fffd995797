#pragma once

#include "core/scenes/SceneController.h"
#include "core/types/TutorialSource.h"
#include "economy/CurrentScene.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerMatchInfo.h"

// What may follow a window that shows a prize.
namespace Game {

/// A tutorial starts in the garden when the window has closed, so the window must lead nowhere else.
inline bool IsTutorialWaiting() {
    return IsCurrentScene("Main") && SceneController::Instance()->Scene()->ToEexcutedTutorialld() != 0;
}

inline bool MayAskForRating(int level = PlayerMatchInfo::CurrentLevelId()) {
    constexpr int FirstRatingLevel = 4;
    return !PlayerBaseInfo::IsUserEvaluated() && level >= FirstRatingLevel && !TutorialOverlay::IsShowing();
}

}  // namespace Game

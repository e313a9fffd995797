#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Game {
class RoleComponent;
}

/// The home world at a stage of the task chain, for places and tests.
namespace Game::Garden {

inline constexpr int YardRestored = 3020112, LakeRestored = 3020212, AllRestored = 3020310;

inline constexpr int Gardener = 5010001, Puff = 5010002, Coo = 5010003, Dumpling = 5010004, Hazel = 5010005,
                     Rowan = 5010006, Glimmer = 5010007, Fairy = 5010008;

/// For a game that has just been started. The main tasks up to this one are finished (0: none), their facilities have
/// the `style`-th look (1 to 3), their clouds are gone, and all who live there by then stand at their favourite spots.
void PrepareSave(int lastFinishedTask, int style = 1);
/// The tasks' part of that: the opening and these tasks with their stories are behind the player, the next ones are
/// open, and their chapter has begun. No box has been claimed in it.
void PrepareTasks(int lastFinishedTask);
/// Starts the game on such a save and goes through the login, so the characters are free to act.
void Enter(int lastFinishedTask, int style = 1);

/// Ends the birds, the lake and the like, which load and drop their recordings as chance has it: for tests that count.
void Silence();

/// None for a role that is not in the world.
Engine::Ref<RoleComponent> Role(int roleId);

}  // namespace Game::Garden

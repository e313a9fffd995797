#pragma once

#include <string>

/// What the memories and the character files share: main tasks unlock them.
namespace Game::AlbumUnlocks {

/// Names the task and its chapter; empty for an unknown one.
std::string TipFor(int taskId);

}  // namespace Game::AlbumUnlocks

#pragma once

#include "story/commands/StoryCommand.h"

namespace Game::StoryFactory {

/// For any kind that the reader has a record of.
Own<StoryCommand> Create(StoryCommandType kind);

// The three families, each in a file of its own. None for a kind of another.

Own<StoryCommand> CreateForPanel(StoryCommandType kind);
Own<StoryCommand> CreateForWorld(StoryCommandType kind);
Own<StoryCommand> CreateForRole(StoryCommandType kind);

}  // namespace Game::StoryFactory

#include "story/commands/StoryFactory.h"

namespace Game::StoryFactory {
namespace {

/// The NPCs' kinds, a character's replacement or AI mode, and a facility's effects: they only take their turn on their
/// track.
class IdleCommand final : public InstantCommand<StoryConfig> {
    void Apply() override {}
};

}  // namespace

Own<StoryCommand> Create(StoryCommandType kind) {
    for (const auto family : {CreateForPanel, CreateForWorld, CreateForRole}) {
        if (Own<StoryCommand> command = family(kind)) return command;
    }
    return MakeOwn<IdleCommand>();
}

}  // namespace Game::StoryFactory

/*
 * Builds two places for each story id. The first enters the story and lets it play until its key
 * line, then 2.5 seconds more; the second only enters it and leaves it at its beginning. The key
 * line is looked up when the place runs, in the story that is current after the entry.
 */
#include "support/driver/Stories.h"

#include <fmt/core.h>

#include <deque>

#include "formats/StoryPanelConfigs.h"
#include "story/StoryManager.h"
#include "support/driver/Place.h"

namespace Game {
namespace {

/// The first line of the conversation that the script notes as "Key moment", else of its first.
int KeyLine(const StoryModel& story) {
    // Zero means that no line has been found yet, so the first conversation fills it and a later
    // "Key moment" replaces it. Of several so marked the last wins; a story without conversations
    // gives 0.
    int key = 0;
    for (const auto& config : story.InStartOrder()) {
        const auto* talk = dynamic_cast<const StoryConfigConversation*>(config.get());
        if (talk && (key == 0 || talk->desc == "Key moment")) key = std::stoi(talk->conversations.front().dialogText);
    }
    return key;
}

// A deque does not move its elements when it grows, so a place keeps its address while later ones
// are added.
const std::deque<Place> stories = [] {
    std::deque<Place> places;
    for (const int id : Stories::All()) {
        places.emplace_back(fmt::format("story-{}", id), "the story's key moment; auto play goes on", [id] {
            Stories::EnterAt(id);
            Stories::WatchUntilLine(KeyLine(*StoryManager::Instance().CurrentStoryModel()));
            Stories::WatchFor(2.5);
        });
        places.emplace_back(fmt::format("story-{}-start", id), "its first moment, for a strip of all of it",
                            [id] { Stories::EnterAt(id); });
    }
    return places;
}();

}  // namespace
}  // namespace Game

#pragma once

#include <memory>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "core/types/StorySource.h"

namespace Game {

struct Conversation;

/// Passes what a story's commands ask of the screen on to the panel, and knows which line of a conversation is being
/// shown. It shares the script's records until the story stops. `StoryFacade` registers it for the run.
class StoryProxy final : public Proxy, public StorySource {
public:
    static constexpr const char* NAME = "StoryProxy";

    StoryProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    int CurrentStoryId() const override;
    /// What the playing story allows; nothing between two stories.
    bool CanSkip() const;
    bool CanAutoPlay() const;

    /// None before a story's first line.
    const Conversation* CurrentConversation() const { return LineAt(current_); }
    /// The line shown before it; none for the first that a command shows.
    const Conversation* PreConversation() const { return LineAt(previous_); }
    int CurrentIndex() const { return current_; }
    bool IsLastConversation() const { return !LineAt(current_ + 1); }
    void ShowConversation(int index);
    /// The scene mask stays up until a line's background is in place.
    bool PreSceneMask() const;
    /// The scene mask goes up after the last line.
    bool HoldSceneMask() const;

private:
    bool IsStopped() const override;
    void StopStory(bool interrupt) override;
    void ShowTip(bool visible) override;

    void OnStartStoryProcess(int storyId);
    void OnGetStoryConversationData(std::shared_ptr<const StoryConfigConversation> config, int index);
    void OnStoryResetData();
    void OnSwitchNight();
    const Conversation* LineAt(int index) const;

    static constexpr int NoLine = -1;

    std::shared_ptr<const StoryConfigConversation> conversations_;
    int current_ = NoLine, previous_ = NoLine;
    Subscriptions subscriptions_;
};

}  // namespace Game

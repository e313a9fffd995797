#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "core/events/Subscriptions.h"
#include "formats/StoryModel.h"

namespace Game {

class StoryCommand;
class StorySounds;

/// Plays one story script at a time in the garden: it makes a command of each entry and starts them on a clock that
/// conversations, films and choices hold. At the end it stores what lasts, hands the garden back and announces the end.
/// The commands go with their play, so nothing that they waited for reaches the next story.
class StoryManager final : public Singleton<StoryManager> {
public:
    /// An animated item that the player has not seen yet, and its line.
    struct PendingItem {
        std::string name;
        std::shared_ptr<const StoryConfigConversation> conversation;
        int lineIndex = 0;
    };

    StoryManager();
    ~StoryManager() override;

    /// Loads, builds and plays a story, once those asked for before it have stopped. One that cannot be played is an
    /// error line and ends in the next frame.
    void Request(int storyId);

    /// None after an error line.
    std::shared_ptr<const StoryModel> GetStoryData(int storyFileId);
    static std::shared_ptr<const StoryModel> GetStoryDataWithPath(const std::string& path);
    void ParseStoryModel(std::shared_ptr<const StoryModel> storyModel);
    void Play(int storyId);
    /// Starts the clock. The panel calls it when it is ready, except for the opening story.
    void StartPlay();
    void Pause() { _isStoryPaused = true; }
    /// Moves the clock on by that many seconds and lets it run.
    void Resume(float duration);
    /// The skip. The story stops inside the call, unless animated items are still to be shown.
    void ForceExcuteAllCommands();
    /// An interrupted story does not announce its end, and its choice stays open.
    void Stop(bool interrupt);

    /// True whenever no story plays.
    bool StoryStoped() const { return _storyStoped; }
    /// From a skip until the next play.
    bool SkipState() const { return skipState_; }
    /// Of the story that plays or played last; 0 before the first.
    int StoryId() const { return _storyFileId; }
    /// None between two stories.
    const std::shared_ptr<const StoryModel>& CurrentStoryModel() const { return model_; }
    bool GetStoryCommandAllFinished() const;

private:
    void PlayNext();
    void EndUnplayed(int storyId);
    void AddCommand(Own<StoryCommand> command, const std::shared_ptr<const StoryConfig>& config);
    void Tick();
    void CacheAllCommandsResult();
    void ShowNextItemOrStop();
    void OnLittleItemPlay(const std::string& name);
    void OnLittleItemComplete(const std::string& name, bool skipClicked);

    std::deque<int> waiting_;
    bool betweenStories_ = false;  ///< one is being ended, or will be in the next frame

    std::shared_ptr<const StoryModel> model_;
    std::vector<Own<StoryCommand>> _storyCommands;
    std::vector<PendingItem> CannotForceExexuteCommands;
    Own<StorySounds> sounds_;
    /// Keeps the play's locks.
    Scope play_;
    Subscriptions subscriptions_;
    double _totalTime = 0;  ///< in milliseconds
    int _storyTimerGUID = 0;
    int _storyFileId = 0;
    bool _isStoryPaused = false;
    bool skipState_ = false;
    bool _storyStoped = true;
};

}  // namespace Game

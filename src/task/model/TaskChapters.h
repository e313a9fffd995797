#pragma once

#include <array>
#include <optional>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/types/RewardItem.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {

/// The chapters and their reward boxes, and what the task window showed last, from which it animates to what is now.
/// The `TaskProxy` owns it.
class TaskChapters final : public Object {
public:
    static constexpr int FirstChapterId = 3010001;
    static constexpr int MostBoxes = 4;

    /// The Reward row of each box; 0 for none.
    static std::array<int, MostBoxes> RewardIdsOf(int chapterId);
    /// What a Reward row holds.
    static std::vector<RewardItem> ItemsOf(int rewardId);

    void Listen(Subscriptions& subscriptions);
    /// At a login, once the open tasks are there.
    void Load(bool isFirstRun);
    /// The task is finished. The chapter may end with the last one on its list.
    void StrikeOff(int taskId);

    static ShowChapterData CurShowChapterData();
    static ShowChapterData LastShowChapterData();

    /// The window opens. Answers the tasks that it showed last; none when the next chapter begins with a story, which
    /// closes it instead.
    std::optional<PlayerTaskInfo::TaskMap> BeginShowing();
    /// The window has shown the old chapter's end. Shows the boxes that were granted at the change, flying from this
    /// screen position, and then opens the window on the new chapter.
    void ReceiveLastChapterReward(Vec3 comPos);

private:
    /// Moves on to the next chapter if the points are reached, and lists its tasks.
    void CheckGetNextChapter();
    /// The same without the list. Answers whether that chapter has begun with a story, which closes the window.
    bool CheckGetNextChapterReward();
    void OnTaskWindowClose();
    void OnGiveUserChapterReward(int boxIndex, int rewardId, Vec3 position);
    void OnStoryFinished(int storyId);
    void ShowRewardInfo(const std::vector<RewardItem>& items, Vec3 position);

    /// All that is not saved.
    struct Run {
        PlayerTaskInfo::TaskMap _lastShowDataDict;
        std::optional<ShowChapterData> showing;  ///< in the open window
        std::vector<int> chapterTasks;           ///< not finished yet; only of a chapter that has begun in this run
        std::vector<RewardItem> leftOver;        ///< granted at a change of chapters, and not shown yet
        std::optional<int> storyOfChange;
    };
    Run run_;
};

}  // namespace Game

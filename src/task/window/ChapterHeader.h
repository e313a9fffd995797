#pragma once

#include <vector>

#include "engine/ui/ProgressBar.h"
#include "task/window/ChapterRewardItem.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// The top of the task window, which owns it: the chapter's title, its bar and the reward boxes along that.
class ChapterHeader final : public Object {
public:
    explicit ChapterHeader(const Ref<UI::Component>& content);

    /// The boxes of a chapter that is over have all been granted, and take no taps.
    void SetChapterUI(const ShowChapterData& chapter, const std::vector<int>& claimed, bool isOver);
    void UpdateRewardInfo(const std::vector<int>& claimed, int chapterPoint);
    void GrowTo(int chapterPoint);
    void FillUp(Delegate<> onComplete) { UpdateChapterProgress(100, std::move(onComplete)); }

    void ShowPreview(int boxIndex);
    void HideAllChapterRewardInfo();
    Vec3 LastBoxOnScreen() const;

private:
    double Percent() const;
    void UpdateChapterProgress(double endValue, Delegate<> onComplete);

    Ref<UI::Component> content_;
    Ref<UI::ProgressBar> bar_;
    std::vector<Own<ChapterRewardItem>> _rewardBoxList;  ///< those that the chapter has
    std::vector<int> _currentGetRewardLst;
    int _chapterPoint = 0, _chapterTotalPoint = 0;
};

}  // namespace Game

#include "task/window/ChapterHeader.h"

#include <algorithm>

#include "core/defines/SysPathDefine.h"
#include "core/ui/LentEffect.h"
#include "engine/ui/Ui.h"
#include "task/model/TaskChapters.h"
#include "userdata/StoreHelpers.h"

namespace Game {
namespace {

constexpr const char* BoxNames[TaskChapters::MostBoxes] = {"m_firstBoxBtn", "m_secondBoxBtn", "m_thirdBoxBtn",
                                                           "m_forthBoxBtn"};
constexpr double GrowSeconds = 0.3;

}  // namespace

ChapterHeader::ChapterHeader(const Ref<UI::Component>& content)
    : content_(content), bar_(RequireChild<UI::ProgressBar>(content, "m_TaskPrgBar")) {}

void ChapterHeader::SetChapterUI(const ShowChapterData& chapter, const std::vector<int>& claimed, bool isOver) {
    const auto row = ChapterCfgManager::Instance().GetConfigByID(chapter.ChapterID);
    const auto title = RequireChild<UI::Text>(content_, "m_TxtChapterTitle");
    title->SetVisible(row != nullptr);
    if (!row) return Console::Error("There is no chapter {}", chapter.ChapterID);
    title->Format(row->firstChapterName, row->chapterName);
    _chapterTotalPoint = row->yurbelNum;

    const int boxCount = std::clamp(row->boxCount, 0, TaskChapters::MostBoxes);
    for (int index = 0; index < boxCount; ++index) {
        const auto view = RequireChild<UI::Component>(content_, BoxNames[index]);
        view->SetVisible(true);
        view->SetTouchable(!isOver);
        view->SetX(bar_->X() + bar_->Width() * static_cast<float>(index + 1) / static_cast<float>(boxCount));
        const int rewardId = TaskChapters::RewardIdsOf(row->id)[index];
        _rewardBoxList.emplace_back(MakeOwn<ChapterRewardItem>(index, TaskChapters::ItemsOf(rewardId)))
            ->SetComponent(view);
    }
    UpdateRewardInfo(isOver ? std::vector{0, 1, 2, 3} : claimed, chapter.ChapterPoint);
    bar_->SetValue(Percent());
}

void ChapterHeader::UpdateRewardInfo(const std::vector<int>& claimed, int chapterPoint) {
    _currentGetRewardLst = claimed;
    _chapterPoint = chapterPoint;
    const int boxCount = static_cast<int>(_rewardBoxList.size());
    for (int index = 0; index < boxCount; ++index) {
        const bool isReached = int64_t{chapterPoint} * boxCount >= int64_t{_chapterTotalPoint} * (index + 1);
        _rewardBoxList[index]->SetData(!isReached                               ? RewardBoxState::CannotGetReward
                                       : StoreHelpers::Contains(claimed, index) ? RewardBoxState::AlreadyGotReward
                                                                                : RewardBoxState::CanGetReward);
    }
}

void ChapterHeader::GrowTo(int chapterPoint) {
    UpdateRewardInfo(_currentGetRewardLst, chapterPoint);
    UpdateChapterProgress(Percent(), {});
}

double ChapterHeader::Percent() const {
    return _chapterTotalPoint == 0 ? 0 : _chapterPoint * 100.0 / _chapterTotalPoint;
}

void ChapterHeader::UpdateChapterProgress(double endValue, Delegate<> onComplete) {
    const Ref<UI::Wrapper> sparks = ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_progressBar"),
                                                   RequireChild<UI::Graph>(bar_, "FXPos"));
    bar_->TweenValue(endValue, GrowSeconds, Bind(this, [sparks, onComplete] {
                         if (sparks) sparks->Dispose();
                         onComplete();
                     }));
}

void ChapterHeader::ShowPreview(int boxIndex) {
    for (int index = 0; index < std::ssize(_rewardBoxList); ++index)
        _rewardBoxList[index]->SwitchRewardShowState(index == boxIndex);
}

void ChapterHeader::HideAllChapterRewardInfo() {
    for (const auto& box : _rewardBoxList) box->SwitchRewardShowState(false);
}

Vec3 ChapterHeader::LastBoxOnScreen() const {
    return _rewardBoxList.empty() ? Vec3() : _rewardBoxList.back()->OnScreen();
}

}  // namespace Game

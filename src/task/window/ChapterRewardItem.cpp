/*
 * Turns one state value into the look of a reward box and the answer to a tap on it. SetData
 * stores the state, InitComplete shows it as a controller page and a shake, and OnClick chooses
 * the event from it. A tap never changes the state, so the box looks claimed only after another
 * SetData.
 */
#include "task/window/ChapterRewardItem.h"

#include "core/events/EventCenter.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr float PreviewEntryWidth = 78;

}  // namespace

void ChapterRewardItem::GetUIElement() {
    _viewItem->OnClick().Set(Bind(this, &ChapterRewardItem::OnClick));
}

void ChapterRewardItem::SetData(RewardBoxState state) {
    _currentBoxState = state;
    SetDataComplete();
}

void ChapterRewardItem::InitComplete() {
    SwitchRewardShowState(false);
    // The enum's numbers serve as page numbers, so the order of RewardBoxState must match the
    // controller's pages.
    _viewItem->GetController("m_rewardCtrl")->SetPage(static_cast<int>(_currentBoxState));
    const Ref<UI::Transition> shake = _viewItem->GetTransition("m_shake");
    _currentBoxState == RewardBoxState::CanGetReward ? shake->Play({}, {.times = -1}) : shake->Stop();
}

void ChapterRewardItem::SwitchRewardShowState(bool show) {
    if (show) FillPreview();
    // A box without rewards stays on page 0 even when asked to show them.
    _viewItem->GetController("showReward")->SetPage(show && !_rewardList.empty() ? 1 : 0);
}

void ChapterRewardItem::FillPreview() const {
    const auto list = RequireChild<UI::List>(Child<UI::Component>("preview"), "m_rewardList");
    // Rows of an earlier preview go back first, or each opening would add the same rewards again.
    list->ReturnAllRows();
    for (const RewardItem& reward : _rewardList) {
        const auto entry = list->AddRow().As<UI::Label>();
        entry->SetIcon(reward.ItemIcon);
        entry->Format(reward.Count);
    }
    // Three rewards make the list 3 * 78 = 234 wide.
    list->SetWidth(PreviewEntryWidth * static_cast<float>(_rewardList.size()));
}

Vec3 ChapterRewardItem::OnScreen() const {
    const Vec2 middle = UI::GlobalToScreen(_viewItem->LocalToGlobal(_viewItem->Size() * 0.5f));
    return {middle.x, middle.y, 0};
}

void ChapterRewardItem::OnClick() {
    if (_currentBoxState == RewardBoxState::CannotGetReward) {
        Raise(GameEventType::Task_ShowTaskChapterReward, _boxIndex);
    } else if (_currentBoxState == RewardBoxState::CanGetReward) {
        _viewItem->GetTransition("m_shake")->Stop();
        Raise(GameEventType::Task_GetChapterReward, _boxIndex, OnScreen());
    }
}

}  // namespace Game

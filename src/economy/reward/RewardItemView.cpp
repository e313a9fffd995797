/*
 * Shows one reward and times its entrance. `InitComplete` fills the widgets and hides the amounts,
 * `PlayShow` runs the transitions, and their ends bring the amounts in. A reward with
 * `NeedExchange` first shows its original icon and swaps it for the real one before any amount
 * appears.
 */
#include "economy/reward/RewardItemView.h"

#include "core/time/TimeHelper.h"
#include "economy/TimeText.h"

namespace Game {

int RewardItemView::ShowIndex(int index, int total) {
    // Everything is doubled to stay in whole numbers, since the middle of an even list lies
    // between two rows. Five rows give 2, 1, 0, 1, 2 and four give 1, 0, 0, 1.
    return std::abs(2 * index - (total - 1)) / 2;
}

void RewardItemView::SetData(RewardItem item, int index, int total) {
    item_ = std::move(item);
    index_ = index;
    total_ = total;
    // Comes last, because `InitComplete` works from the three fields set above.
    SetDataComplete();
}

void RewardItemView::GetUIElement() {
    icon_ = Child<UI::Loader>("icon");
    originIcon_ = Child<UI::Loader>("m_originIcon");
    title_ = Child<UI::Text>("title");
    midTitle_ = Child<UI::Text>("mid_title");
}

void RewardItemView::InitComplete() {
    icon_->SetAddress(item_.ItemIcon);
    icon_->SetVisible(!item_.NeedExchange);
    title_->Format(item_.Count);
    if (item_.AutoUse()) midTitle_->SetText(MinutesAndSeconds(item_.Time));
    if (item_.NeedExchange) originIcon_->SetAddress(item_.OriginIcon);
    ShowAmounts(false);

    if (index_ == 0) return PlayShow();
    // In a list of five, row 3 waits 1 * 0.04 seconds and row 4 waits 0.08.
    TimeHelper::AddTimer(Bind(this, &RewardItemView::PlayShow), ShowIndex(index_, total_) * ANIMATION_INTERVAL,
                         TimeUnit::Second, 1);
}

void RewardItemView::PlayShow() {
    UI::Play(_viewItem->GetTransition("m_show"), Bind(this, &RewardItemView::OnShowComplete));
    if (item_.NeedExchange) {
        // Runs alongside "m_show", but the amounts wait for the end of this one, when the real
        // icon has taken its place.
        UI::Play(_viewItem->GetTransition("m_replace"), Bind(this, &RewardItemView::ShowAmounts, true));
    }
}

void RewardItemView::OnShowComplete() {
    if (!item_.NeedExchange) return ShowAmounts(true);
    // Scaled to nothing before it is made visible, or it would flash up at full size over the
    // original icon.
    icon_->SetScale({0, 0});  // "m_replace" lets it grow
    icon_->SetVisible(true);
}

void RewardItemView::ShowAmounts(bool shown) {
    title_->SetVisible(shown);
    // The middle title got a text just for items that are used at once, so it stays hidden for the
    // others.
    midTitle_->SetVisible(shown && item_.AutoUse());
}

void RewardItemView::PlayHide() {
    ShowAmounts(false);
    UI::Play(_viewItem->GetTransition("m_hide"));
}

}  // namespace Game

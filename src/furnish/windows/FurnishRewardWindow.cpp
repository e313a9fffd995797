/*
 * Presents the first of the earned rewards after a box has flown in and opened. `DoShowAnimation`
 * starts the box, whose opening leads to `ShowReward`; without a box `ShowReward` runs at once, so
 * both ways end in `OnShown`. The timer from `SetData` runs apart from the animation, and only
 * when it fires does the mask get its click handler.
 */
#include "furnish/windows/FurnishRewardWindow.h"

#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/time/TimeHelper.h"
#include "core/ui/LentEffect.h"
#include "economy/RewardBox.h"
#include "engine/tween/SceneTweens.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr double UnclosableSeconds = 3;
constexpr double BoxFlightSeconds = 0.3;
constexpr float BoxScale = RewardBox::FullScale;

}  // namespace

void FurnishRewardWindow::SetData(const std::vector<RewardItem>& rewards) {
    // The timer starts ahead of the check for an empty list, so that a window without rewards can
    // be closed as well.
    TimeHelper::AddTimer(Bind(this, &FurnishRewardWindow::AllowClosing), UnclosableSeconds, TimeUnit::Second, 1);
    if (rewards.empty()) return;
    Part<UI::Text>("m_rewardName")->SetText(rewards.front().ItemName);
    Part<UI::Loader>("m_rewardIcon")->SetAddress(rewards.front().ItemIcon);
}

void FurnishRewardWindow::DoShowAnimation() {
    box_ = RewardBox::Show(Part<UI::Graph>("_boxHolder"), /*destoryCache=*/true);
    if (!box_) return ShowReward();

    const Ref<SceneObject> box = box_->Content();
    RewardBox::Open(box, Bind(this, &FurnishRewardWindow::ShowReward));
    box->SetLocalScale({1, 1, 1});
    // The box starts off centre by half the root's width, along Y: with a width of 1000 it moves
    // from -500 to 0 while it grows.
    box->SetLocalPosition({0, -UI::Root::Instance().Width() / 2, 0});
    TweenScale(box, {BoxScale, BoxScale, BoxScale}, BoxFlightSeconds);
    TweenPosition(box, Axis::Y, 0, BoxFlightSeconds, TweenSpace::Local);
}

void FurnishRewardWindow::ShowReward() {
    // There is no box when `DoShowAnimation` came here directly.
    if (box_) box_->Dispose();
    AudioManager::Instance().PlayUnlessSounding(AudioRes::TaskFinish);
    Content()->GetController("m_state")->SetPage("reward");
    ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_liuguang_new"), Part<UI::Graph>("lightHolder"));
    SetPivot({0.5f, 0.5f});
    UI::Play(Content()->GetTransition("open"), Bind(this, &FurnishRewardWindow::OnShown));
}

void FurnishRewardWindow::AllowClosing() {
    Part("m_clickMask")->OnClick().Set(Bind(this, &FurnishRewardWindow::Hide));
    Part("hint")->SetVisible(true);
}

void FurnishRewardWindow::DoHideAnimation() {
    // With the mask gone, a second tap during the closing animation can't call `Hide` again.
    Part("m_clickMask")->SetVisible(false);
    FurnishWindow::DoHideAnimation();
}

}  // namespace Game

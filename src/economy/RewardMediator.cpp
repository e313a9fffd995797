/*
 * Queues rewards and shows them one at a time: the amount, a tap, the flight of the coins, then
 * the payment of a task's reward. SetData appends a request and starts the show if no other is
 * waiting. InitComplete, OnShowComplete, OnContinue, FlyCoins and Finish then follow one another
 * through the callbacks of the transitions and the tween. A flight that can't take place goes
 * straight to Finish, which starts the next request or asks to be closed.
 */
#include "economy/RewardMediator.h"

#include <algorithm>

#include "config/EconomyTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/module/Facade.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "core/ui/ResourceEffectManager.h"
#include "engine/app/Dissolve.h"
#include "engine/base/Guard.h"
#include "engine/tween/PathTweens.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

constexpr int RewardText = 7010296;
constexpr double TrailSeconds = 1;
/// The coins swing out this way before they turn to the counter. Scene objects count y upwards.
constexpr Vec3 TrailSwing{200, -100, 0};

RewardItem FirstRewardOf(int rewardId) {
    const auto row = RewardCfgManager::Instance().GetConfigByID(rewardId);
    if (!row) Console::Error("There is no reward {}", rewardId);
    // A missing row, an empty list and a first count of 0 give the same default reward.
    // InitComplete leaves the number blank for a count that isn't above 0.
    if (!row || row->itemId.empty() || row->num.empty() || row->num[0] == 0) return {};
    return {row->itemId[0], row->num[0]};
}

}  // namespace

void RewardMediator::SetData(int rewardId, int taskId) {
    // A task that is still queued is not queued twice. Requests without a task share the id 0 and
    // are exempt, so several of them can wait together.
    if (taskId != 0 && std::ranges::count(requests_, taskId, &Request::taskId) > 0) return;
    const RewardItem reward = FirstRewardOf(rewardId);
    requests_.push_back({reward, taskId});
    FirebasePoint::ReceiveRewardGold("main_task", reward.Count);
    PlayerTaskInfo::SetAllowOpenTaskWindow(false);
    if (taskId == 0) reward.Receive();

    if (!PanelView) return Finish();  // nothing to tap
    // A second request makes the size 2 and starts nothing here. Finish shows it once the first
    // has been popped.
    if (requests_.size() == 1) SetDataComplete();
}

void RewardMediator::GetUIElement() {
    Child<UI::Button>("m_continueBtn")->SetTitle(CommonMethods::ClientString(ConfirmTextId));
    Child<UI::Text>("m_title")->Format(CommonMethods::ClientString(RewardText));
    Child("m_continueBtn")->OnClick().Set(Bind(this, &RewardMediator::OnContinue));
    Child("bg_mask")->OnClick().Set(Bind(this, &RewardMediator::OnContinue));
}

void RewardMediator::InitComplete() {
    AudioManager::Instance().PlayUnlessSounding(AudioRes::TaskFinish);
    const int amount = requests_.front().reward.Count;
    Child<UI::Text>("m_rewardNum")->SetText(amount > 0 ? Format("+{0}", amount) : "");
    UI::Play(PanelView->GetTransition("m_show"), Bind(this, &RewardMediator::OnShowComplete));
}

void RewardMediator::OnShowComplete() {
    waitsForTap_ = true;
    Dissolve::Ask();
    glow_ = ShowLentEffect(fmt::format(SysPathDefine::AREAUNLOCK_UI_TEMPLETE_PATH, "Coin_Glow"),
                           Child<UI::Graph>("m_effHolder"));
}

void RewardMediator::OnContinue() {
    // The button and the mask both lead here. The flag is taken by the first tap, so a second one
    // during the hide transition can't start another flight.
    if (!std::exchange(waitsForTap_, false)) return;
    Dissolve::Ask();
    if (glow_) glow_->Dispose();
    UI::Play(PanelView->GetTransition("m_hide"), Bind(this, &RewardMediator::FlyCoins));
}

void RewardMediator::FlyCoins() {
    const auto counter = ResourceEffectManager::Instance().GetObjFromResourcesLocationDic(
        ResourcesLocationType::MainViewMediator, ResourceType::Gold);
    if (!counter || !counter->IsOnScreen()) return Finish();

    const auto holder = Child<UI::Graph>("m_coinHolder");
    trail_ = ShowLentEffect(SysPathDefine::UI_GOLD_EFFECT, holder);
    if (!trail_) return Finish();
    AudioManager::Instance().Play(AudioRes::GoldOut);
    // The centre of the counter, seen from the holder. With an end of (300, 120) the path leads to
    // (300, -120, 0), because the UI counts y downwards.
    const Vec2 end = counter->LocalTo(*holder, counter->Size() * 0.5f);
    TweenPath(trail_->Content(), {TrailSwing, {end.x, -end.y, 0}}, TrailSeconds,
              {.shape = PathShape::CatmullRom, .space = TweenSpace::Local})
        .WithEase(Ease::SineIn)
        .OnComplete(Bind(this, &RewardMediator::Finish));
}

void RewardMediator::Finish() {
    if (trail_) {
        AudioManager::Instance().Play(AudioRes::GoldIn);
        trail_->Dispose();
    }
    // Taken out of the queue before the events below, which may get this mediator removed. What
    // follows the close event uses the local request and no members.
    const Request request = std::move(requests_.front());
    requests_.pop_front();

    if (requests_.empty()) {
        Raise(GameEventType::TaskFeedBack_CloseRewardMediator);
    } else {
        SetDataComplete();
    }
    if (request.taskId == 0) return;

    // Shut again, because OnRemove allows the window when the close event has removed the
    // mediator.
    PlayerTaskInfo::SetAllowOpenTaskWindow(false);
    Guard([&] {
        request.reward.Receive();
        Raise(GameEventType::Task_TaskFinished, TaskType::RewardTask, request.taskId);
    });
    // The finished task may have earned the next reward.
    PlayerTaskInfo::SetAllowOpenTaskWindow(!Facade::Instance().HasMediator(NAME));
}

void RewardMediator::OnRemove() {
    PlayerTaskInfo::SetAllowOpenTaskWindow(true);
    if (trail_) KillTweens(PlacementOf(trail_->Content()));  // it is only borrowed
    FairyBase::OnRemove();
}

}  // namespace Game

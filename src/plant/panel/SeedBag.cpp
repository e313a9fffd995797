/*
 * Sows on a press and runs two separate countdowns by the second, one to the next seed and one to
 * the end of a frenzy. Events start or stop them, each tick lowers the seconds left, and reaching
 * 0 raises an event for the model. The seed count and the mode are read from the PlantProxy at
 * each redraw, so Show can be called after any change.
 */
#include "plant/panel/SeedBag.h"

#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysPathDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "economy/TimeText.h"
#include "engine/ui/Text.h"
#include "plant/PlantProxy.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int NoSeedsTip = 7010266;
constexpr int MostSeeds = SysConfigDefine::PLANT_MAX_SEEDS_NUM;

}  // namespace

SeedBag::SeedBag(Ref<UI::Button> button, Delegate<> onSown) : button_(std::move(button)), onSown_(std::move(onSown)) {
    button_->OnClick().Set(Bind(this, &SeedBag::OnSeedBtnClick));
    ShowLentEffect(Format(SysPathDefine::PLANT_TEMPLETE_PATH, "UI_kuangre"),
                   RequireChild<UI::Graph>(button_, "m_animaHolder"), /*destoryCache=*/true);
    subscriptions_.Add(Event::Plant_UpdatePlantSeedNum, Bind(this, [this](int) { Show(); }));
    subscriptions_.Add(Event::Plant_UpdateSeedNumRecoverTime, Bind(this, &SeedBag::InitLeftTimer));
    subscriptions_.Add(Event::Plant_UpdatePlantModelInfo, Bind(this, &SeedBag::InitFrenzyTimer));
    Show();
}

void SeedBag::OnSeedBtnClick() {
    const Ref<PlantProxy> plants = PlantProxy::Find();
    if (plants->PlantSeedNum == 1) FirebasePoint::GenerateMergeSeed();
    // An empty bag still sows during a frenzy.
    if (plants->PlantSeedNum == 0 && !plants->BFrenzyModle()) return CommonMethods::ShowMiddleTips(NoSeedsTip);
    Raise(Event::Plant_FiledPlantCrop, 1);
    onSown_();
}

void SeedBag::Show() const {
    const Ref<PlantProxy> plants = PlantProxy::Find();
    // The seed countdown keeps running behind a frenzy, so the button can return to it with the
    // right time.
    const bool isFrenzy = frenzy_.left > 0 && plants->BFrenzyModle();
    const int seconds = isFrenzy ? frenzy_.left : seed_.left;
    button_->Format(plants->PlantSeedNum, MostSeeds);
    button_->GetController("state")->SetPage(isFrenzy ? 1 : 0);
    // A full bag has no next seed to wait for, so page 1 applies then, unless a frenzy runs.
    button_->GetController("time_visible")->SetPage(isFrenzy || plants->PlantSeedNum < MostSeeds ? 0 : 1);
    RequireChild<UI::Text>(button_, "m_time")->SetText(seconds > 0 ? MinutesAndSeconds(seconds) : "00：00");
}

void SeedBag::Restart(Countdown& countdown, int seconds, void (SeedBag::*tick)()) {
    // Two timers on one countdown would take off two seconds at a time.
    if (countdown.timer != 0) TimeHelper::CancelTimer(countdown.timer);
    countdown.left = seconds;
    // The timer repeats as often as there are seconds: 90 ticks bring 90 down to 0, and the last
    // one raises the event.
    countdown.timer = seconds > 0 ? TimeHelper::AddRealTimer(Bind(this, tick), 1, TimeUnit::Second, seconds) : 0;
    Show();
}

void SeedBag::InitLeftTimer(int seconds) {
    Restart(seed_, seconds, &SeedBag::OnTimeCDUpdate);
}

void SeedBag::OnTimeCDUpdate() {
    // Raised before the redraw, so a listener that restarts the countdown at once has its new time
    // shown.
    if (--seed_.left == 0) Raise(Event::Plant_OnRecoverAPlantSeed);
    Show();
}

void SeedBag::InitFrenzyTimer(PlantModel mode, int seconds) {
    // Any other mode passes 0, which stops the timer and hands the display back to the seeds.
    Restart(frenzy_, mode == PlantModel::Frenzy ? seconds : 0, &SeedBag::OnFrenzyTimeCDUpdate);
}

void SeedBag::OnFrenzyTimeCDUpdate() {
    if (--frenzy_.left == 0) Raise(Event::Plant_SwitchPlantModel, PlantModel::Normal);
    Show();
}

}  // namespace Game

/*
 * Stages the celebration in two steps: a camera flight to the area, then fans, effects and a
 * transition. SetData stores the target and InitComplete starts the flight, whose callback turns
 * the page and sets a timer. Taps are ignored until that timer is up; after it, a tap raises the
 * closing event.
 */
#include "world/unlock/AreaUnlockMediator.h"

#include <fmt/core.h>

#include "core/defines/SysPathDefine.h"
#include "core/resources/SkeletonHelper.h"
#include "core/time/TimeHelper.h"
#include "core/ui/LentEffect.h"
#include "engine/ui/Ui.h"
#include "world/CameraController.h"
#include "world/unlock/AreaUnlockProxy.h"

namespace Game {
namespace {

constexpr double FlightSeconds = 0.5;
constexpr double UnclickableSeconds = 1.5;
/// The mask is drawn at this share of the design size, and stretched over the screen.
constexpr float MaskShare = 0.25f;

// Used as page numbers of the m_state controller, so the order must match its pages.
enum State { Flying, Celebrating };

constexpr struct {
    const char* loader;
    const char* skeleton;
} Fans[] = {{"m_lfan", "FK_shanzi_1_SP"}, {"m_rfan", "FK_shanzi_2_SP"}};

constexpr struct {
    const char* holder;
    const char* name;
    // Lets both sides share one ribbon effect: the left one is turned by 180 degrees about the y
    // axis.
    bool isMirrored = false;
} Effects[] = {{"m_titleHolder", "UI_liuguang_f"},
               {"m_l_ribbonHolder", "UI_Ribbon", true},
               {"m_r_ribbonHolder", "UI_Ribbon"},
               {"m_rcloudHolder", "UI_CloudR"},
               {"m_lcloudHolder", "UI_CloudL"}};

/// It is shown twice in a whole game, so it is not kept for later.
Ref<UI::Wrapper> ShowSingleAnima(const Ref<UI::Graph>& holder, const char* name) {
    return ShowLentEffect(fmt::format(SysPathDefine::AREAUNLOCK_UI_TEMPLETE_PATH, name), holder, /*destoryCache=*/true);
}

}  // namespace

void AreaUnlockMediator::SetData(const AreaUnlockData& area) {
    // Only the position is kept, so the area need not outlive this call.
    areaPosition_ = area.AreaPosition();
    SetDataComplete();
}

void AreaUnlockMediator::GetUIElement() {
    PanelView->OnClick().Set(Bind(this, &AreaUnlockMediator::CloseHandle));
    SkeletonHelper::SetSkeletonAnimationToLoader3D("yurbhuaxian", Child<UI::SkeletonLoader>("m_ykq"), {}, {}, 0,
                                                   "kaixin", true);
    ShowMaskGameObjct();
}

void AreaUnlockMediator::ShowMaskGameObjct() const {
    const Ref<UI::Wrapper> mask = ShowSingleAnima(Child<UI::Graph>("m_maskHolder"), "UI_mask");
    // With a design size of 1000 by 2000 the mask is drawn at 250 by 500, and a screen of 1000 by
    // 2400 scales it by 4 and 4.8.
    const Vec2 screen = UI::Root::Instance().Size(), drawn = UI::Root::DesignSize * MaskShare;
    if (mask) mask->SetScale({screen.x / drawn.x, screen.y / drawn.y});
}

void AreaUnlockMediator::InitComplete() {
    // Ended before the new one begins, or the callback of an earlier flight could start this
    // celebration too soon.
    showing_.End();
    showing_.Begin();
    PanelView->GetController("m_state")->SetPage(Flying);
    // An earlier show may have left the panel clickable.
    SetClickable(false);
    HideBelowAllComponetWithout(NAME);

    const auto celebrate = Bind(showing_, [this] { OnCameraMove2TargetAraePosition(); });
    const Ref<CameraController> camera = CameraController::Instance();
    // Without a camera the celebration starts at once. Otherwise the panel would stay on the
    // flying page and never take a tap, since the timer is set there.
    if (!camera) return celebrate();
    camera->OnMoveToPositionInTime(areaPosition_, FlightSeconds, celebrate);
}

void AreaUnlockMediator::OnCameraMove2TargetAraePosition() {
    // Counted from the arrival: with a flight of 0.5 seconds, taps work about 2 seconds after the
    // start.
    TimeHelper::AddTimer(Bind(showing_, [this] { SetClickable(true); }), UnclickableSeconds, TimeUnit::Second, 1);
    for (const auto& fan : Fans) {
        SkeletonHelper::SetSkeletonAnimationToLoader3D(fan.skeleton, Child<UI::SkeletonLoader>(fan.loader), {}, {}, 0,
                                                       "shengzhang", false, SysPathDefine::AU_SKELETON_RES_PATH);
    }
    for (const auto& effect : Effects) {
        const Ref<UI::Wrapper> shown = ShowSingleAnima(Child<UI::Graph>(effect.holder), effect.name);
        // The content is turned and not the holder. An effect that did not load is passed over,
        // and the others still show.
        if (shown && effect.isMirrored) shown->Content()->SetLocalAngles({0, 180, 0});
    }
    PanelView->GetController("m_state")->SetPage(Celebrating);
    UI::Play(PanelView->GetTransition("celebrate"));
}

void AreaUnlockMediator::SetClickable(bool clickable) {
    _clickable = clickable;
    Child("tapHint")->SetVisible(clickable);
}

// Closing is left to whoever hears the event; the panels below come back in OnDestoryView.
void AreaUnlockMediator::CloseHandle() const {
    if (_clickable) Raise(GameEventType::AreaUnlock_CloseAreaUnlockMediator);
}

}  // namespace Game

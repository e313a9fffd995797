/*
 * Shows a neighbour's gift of power and passes its icon on when the window hides. `OnInit` starts
 * the effects and a timer; the timer brings the icon, whose "appear" transition in turn makes the
 * window closable. `OnHide` then raises the event that carries icon, position and task to the main
 * view. The task's progress hangs on that event, so each way of closing has to come through
 * `OnHide`.
 */
#include "economy/reward/GivePowerWindow.h"

#include "config/TaskTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "core/ui/UIManager.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

constexpr int GiftText = 7010300;
constexpr int AcceptText = 7010301;
/// When the Yurbel of "UI_Power_yurbxing" bursts.
constexpr double IconDelay = 1.6;

// Goes from the task by its `rewardId` to the feedback row that holds the names. If either row is
// missing it logs an error and returns an empty name, and the window still opens.
std::string GiverOf(int taskId) {
    const auto task = TaskCfgManager::Instance().GetConfigByID(taskId);
    const auto feedback = task ? TaskFeedbackCfgManager::Instance().GetConfigByID(task->rewardId) : nullptr;
    if (!feedback) {
        Console::Error("The task {} names nobody who gives its power", taskId);
        return {};
    }
    return PlayerSettingInfo::CurrentLanguageType() == LanguageType::Chinese ? feedback->giver : feedback->giverNameEn;
}

}  // namespace

GivePowerWindow::GivePowerWindow(int taskId) : taskId_(taskId) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE));
}

void GivePowerWindow::OnInit() {
    powerIcon_ = RequireChild<UI::Image>(Content(), "powerIcon");
    powerIcon_->SetVisible(false);
    // Fires once. The id is kept because `OnHide` must cancel it when the window goes before the
    // burst.
    iconTimerId_ = TimeHelper::AddTimer(Bind(this, &GivePowerWindow::ShowIcon), IconDelay, TimeUnit::Second, 1);

    if (const auto effect = ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_Power_yurbxing"),
                                           RequireChild<UI::Graph>(Content(), "m_powerSite"))) {
        // It may be the one of an earlier gift, which has played to its end.
        const auto yurbel = effect->Content()->Descendant("Yurbel")->Find<SkeletonPlayer>();
        // Without this a skeleton from an earlier gift would start from its last pose.
        yurbel->Reset();
        yurbel->Play(0, "idle", false);
    }
    ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_Power_kuang"),
                   RequireChild<UI::Graph>(Content(), "m_kuangSite"));
    const auto hint = RequireChild<UI::Button>(Content(), "m_nextBtn");
    hint->SetTitle(CommonMethods::ClientString(AcceptText));
    // Stays hidden until `OnIconShown`, because a tap does nothing before then.
    hint->SetVisible(false);
    RequireChild<UI::Text>(Content(), "m_decsTxt")
        ->SetVariables({{"name", GiverOf(taskId_)}, {"decs", CommonMethods::ClientString(GiftText)}});
}

void GivePowerWindow::ShowIcon() {
    powerIcon_->SetVisible(true);
    UI::Play(Content()->GetTransition("appear"), Bind(this, &GivePowerWindow::OnIconShown));
}

// Not before: people who are still clicking on would never see what they have been given.
void GivePowerWindow::OnIconShown() {
    SetCloseButton(RequireChild(Content(), "mask"));
    RequireChild(Content(), "m_nextBtn")->SetVisible(true);
}

void GivePowerWindow::OnHide() {
    // Otherwise `ShowIcon` could still run on a window that has been hidden.
    TimeHelper::CancelTimer(iconTimerId_);
    // Without an icon `OnInit` has not run, and there is nothing to hand over.
    if (!powerIcon_) return;
    Content()->GetTransition("appear")->Stop();
    // When the window goes within the first 1.6 seconds the icon is still hidden, yet the main
    // view is to fly it.
    powerIcon_->SetVisible(true);
    // The position is read after "appear" has been stopped, so the transition no longer moves the
    // icon from the point sent along.
    Raise(GameEventType::MainView_OnGivePowerBack, Vec3{powerIcon_->X(), powerIcon_->Y(), 0}, powerIcon_, taskId_);
}

}  // namespace Game

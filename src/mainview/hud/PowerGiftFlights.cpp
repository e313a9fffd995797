/*
 * Moves gift icons to the goal, then ends their tasks and pays one power for each. flights_ is a
 * queue: flights last equally long, so the first to start is the first to land, and FinishOldest
 * need not be told which one arrived.
 */
#include "mainview/hud/PowerGiftFlights.h"

#include "core/events/EventCenter.h"
#include "engine/base/Guard.h"
#include "engine/ui/WidgetTweens.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

constexpr double FlightSeconds = 1;
constexpr float ScaleAtGoal = 0.4f;

}  // namespace

void PowerGiftFlights::Start(const Ref<UI::Widget>& icon, int taskId) {
    flights_.push_back({icon, taskId});
    // The gift is already listed, so one without an icon or a goal is still paid, along with those
    // under way.
    if (!icon || !goal_) return FinishAll();

    taskButton_->SetTouchable(false);
    PlayerTaskInfo::SetAllowOpenTaskWindow(false);  // the resource bar leads there too
    const Ref<UI::Component> panel = goal_->Parent();
    // Converted before AddChild, while the old parent still gives the position its meaning.
    const Vec2 start = icon->Parent() ? icon->Parent()->LocalTo(*panel, icon->Position()) : icon->Position();
    icon->GetRelations().Clear();
    icon->SetTouchable(false);
    panel->AddChild(icon);
    icon->SetPosition(start);
    UI::TweenScale(icon, {ScaleAtGoal, ScaleAtGoal}, FlightSeconds).WithEase(Ease::CubicIn);
    UI::TweenPosition(icon, goal_->Position(), FlightSeconds)
        .WithEase(Ease::CubicIn)
        .OnComplete(Bind(this, &PowerGiftFlights::FinishOldest));
}

void PowerGiftFlights::FinishAll() {
    while (!flights_.empty()) FinishOldest();
}

void PowerGiftFlights::FinishOldest() {
    // Off the list first: the end of the task may close the main view, which finishes the others.
    const Flight flight = flights_.front();
    // flight is a copy and outlives this.
    flights_.erase(flights_.begin());
    // With two under way, the first landing leaves one, so the button opens only after the second.
    if (taskButton_) taskButton_->SetTouchable(flights_.empty());
    if (flights_.empty()) PlayerTaskInfo::SetAllowOpenTaskWindow(true);
    if (flight.icon) flight.icon->Dispose();

    Guard([&] { Raise(GameEventType::Task_TaskFinished, TaskType::GivePower, flight.taskId); });
    Raise(GameEventType::MainView_AddUserResource, ResourceType::Power, 1);
}

}  // namespace Game

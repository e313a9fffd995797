#include "task/rows/RoomTaskItem.h"

#include "core/events/EventCenter.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int ProgressText = 7010091, ClaimText = 7010255, GoText = 7010064;

}  // namespace

void RoomTaskItem::SetData(const RoomTaskData& task) {
    task_ = task;
    SetDataComplete();
}

void RoomTaskItem::GetUIElement() {
    Child("btn_go")->OnClick().Set(Bind(this, &RoomTaskItem::OnClickGo));
    Child<UI::Text>("txt_Pg")->Format(CommonMethods::ClientString(ProgressText));
}

void RoomTaskItem::InitComplete() {
    const auto row = RoomtaskCfgManager::Instance().GetConfigByID(task_.Id);
    Child<UI::Text>("txt_taskTittle")->SetText(row->wordDes);
    Child<UI::Text>("txt_taskProgress")
        ->SetText(Format("[color=#EB7B7B]{0}[/color]/{1}", task_.Progress, row->needNum));
    const auto bar = Child<UI::ProgressBar>("bar");
    bar->SetMaximum(row->needNum);
    bar->SetValue(task_.Progress);
    Child<UI::Text>("txt_RewardNum")->SetText(std::to_string(row->rewardNum));
    Child<UI::Loader>("img_RewardIcon")->SetAddress(GetCommonResIcon(ResourceType::Diamond));
    ShowButton();
}

void RoomTaskItem::ShowButton() const {
    const auto button = Child<UI::Button>("btn_go");
    button->GetController("state")->SetPage(task_.Complete ? 1 : 0);
    button->GetController("ReceiveAble")->SetPage(task_.Receive ? 1 : 0);
    button->SetEnabled(!task_.Receive);
    for (const char* name : {"title_N", "title_G"}) {
        RequireChild<UI::Text>(button, name)->SetText(CommonMethods::ClientString(task_.Complete ? ClaimText : GoText));
    }
}

void RoomTaskItem::OnClickGo() {
    if (task_.ReceiveAble()) {
        const int id = task_.Id;  // the claim gives the rows other tasks
        FirebasePoint::FinishRoomTask(id, PlayerMatchInfo::CurrentLevelId());
        Raise(Event::Task_RoomTaskTakeReward, id);
    } else {
        Raise(Event::RoomTask_CloseRoomTaskView);
        Raise(Event::Furnish_CloseFurnishMediator);
    }
}

}  // namespace Game

#pragma once

#include <array>
#include <string>
#include <vector>

#include "config/WorldTables.h"
#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "task/choice/TaskChooseItem.h"

namespace Game {

/// The dialog in which a task asks the player to pick one of three options. It has the screen to itself, with the
/// resource bar. Closed without a pick, it leaves the task open and its price held.
class TaskChooseMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "TaskChooseMediator";
    static constexpr int ChooseItemNum = 3;

    TaskChooseMediator() : FairyBase(NAME) {}

    void SetData(const StoryChooseOptionConfig& choice, int taskId);

    std::string SetPackageName() const override { return "Panel_Task"; }
    std::string GetViewComponentName() const override { return NAME; }
    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void OnResourceChanged(ResourceType, int);

    int _taskId = 0;
    bool canClose_ = false;
    std::string heading_;
    std::array<ChooseOption, ChooseItemNum> options_;
    std::vector<Own<TaskChooseItem>> rows_;
    Ref<UI::Widget> mainView_;
    Subscriptions subscriptions_;
};

}  // namespace Game

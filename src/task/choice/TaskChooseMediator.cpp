#include "task/choice/TaskChooseMediator.h"

#include "core/ui/CommonMethods.h"
#include "economy/TopFixedItem.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"

namespace Game {

using Event = GameEventType;

void TaskChooseMediator::SetData(const StoryChooseOptionConfig& choice, int taskId) {
    _taskId = taskId;
    canClose_ = choice.canClose;
    heading_ = choice.desc;
    options_ = {{{choice.optionTitle0, choice.optionType0, choice.optionParam0, choice.optionResult0},
                 {choice.optionTitle1, choice.optionType1, choice.optionParam1, choice.optionResult1},
                 {choice.optionTitle2, choice.optionType2, choice.optionParam2, choice.optionResult2}}};
    SetDataComplete();
}

// The bar's windows can change a balance.
void TaskChooseMediator::AddEventListener() {
    subscriptions_.Add(Event::MainView_UpdateSingleResource, Bind(this, &TaskChooseMediator::OnResourceChanged));
}

void TaskChooseMediator::GetUIElement() {
    Child("m_closeBtn")->OnClick().Set(Bind(this, [] { Raise(Event::Task_CloseTaskChooseMediator); }));
    TopFixedItem::Instance().AttachToView({Child<UI::Graph>("m_topFixedItem"), this});
}

void TaskChooseMediator::InitComplete() {
    HideAllOtherPanels();
    // The bar leads to the shop and to a level's popup, which show all below them again when they close.
    mainView_ = UI::Root::Instance().Child("MainViewMediator");
    if (mainView_) mainView_->OrphanFlag = true;

    Child("m_closeBtn")->SetVisible(canClose_);
    Child<UI::Label>("plate")->SetTitle(heading_);

    const auto list = Child<UI::List>("m_chooseList");
    CommonMethods::ClearViewList(rows_);
    list->ReturnAllRows();
    for (const ChooseOption& option : options_) {
        const auto& row = rows_.emplace_back(MakeOwn<TaskChooseItem>());
        row->SetComponent(list->AddRow());
        row->SetData(option, _taskId);
    }
}

void TaskChooseMediator::OnDestoryView() {
    CommonMethods::ClearViewList(rows_);
    TopFixedItem::Instance().RemoveFormView(this);
    if (mainView_) mainView_->OrphanFlag = false;
    ShowBelowAllComponent();
}

void TaskChooseMediator::OnResourceChanged(ResourceType, int) {
    for (const auto& row : rows_) row->CheckCondition();
}

}  // namespace Game

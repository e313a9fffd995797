#include "wardrobe/NamedWindow.h"

#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/text/Characters.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {
namespace {

constexpr int TitleTexts[] = {7010009, 7010010, 7010011};  // by `NamedType`
constexpr int PromptText = 7010080;
constexpr int ChangeLaterText = 7010079;
constexpr int TryRandomText = 7010122;
constexpr int BlankNameText = 7010012;

constexpr int TaskPage = 0, ProfilePage = 1;
constexpr double HideSeconds = 0.15;

bool IsBlank(std::string_view text) {
    return Characters::Trimmed(text).empty();
}

std::string AnyOf(const std::vector<std::string>& names) {
    const std::string* name = Random::Rules().Pick(names);
    return name ? *name : std::string();
}

}  // namespace

NamedWindow::NamedWindow() {
    SetName(NAME);
    SetContent(UIManager::Instance().CreateUIPanel(NAME, "Item_Component"));
    if (!Content()) return;
    LoadNames();

    input_ = RequireChild<UI::TextInput>(Content(), "inputLabel");
    input_->SetPrompt(CommonMethods::ClientString(PromptText));
    input_->OnUsed().Set(Bind(this, &NamedWindow::ShowTip, std::string()));
    input_->OnSubmit().Set(Bind(this, &NamedWindow::OnConfirmClick));
    RequireChild(Content(), "m_tipsGroup")->SetVisible(false);
    RequireChild<UI::Text>(Content(), "m_tips")->SetText(CommonMethods::ClientString(ChangeLaterText));
    RequireChild<UI::Text>(Content(), "tipsLabel")->SetText(CommonMethods::ClientString(TryRandomText));
    RequireChild(Content(), "randomButton")->OnClick().Set(Bind(this, &NamedWindow::OnRandomClick));
    const auto confirm = RequireChild<UI::Button>(Content(), "confirmButton");
    confirm->SetTitle(CommonMethods::ClientString(ConfirmTextId));
    confirm->OnClick().Set(Bind(this, &NamedWindow::OnConfirmClick));
}

void NamedWindow::LoadNames() {
    const auto add = [](std::vector<std::string>& names, const std::string& name) {
        if (!IsBlank(name)) names.push_back(name);
    };
    for (const auto& [id, row] : NickNameCfgManager::Instance().TableDataDict()) {
        add(_firstNames, row->firstName);
        add(_secondNames, row->secondName);
        add(_thirdNames, row->thirdName);
        add(_petNames, row->petName);
    }
}

void NamedWindow::SetData(int taskId) {
    _taskId = taskId;
    const auto task = TaskCfgManager::Instance().GetConfigByID(taskId);
    const std::vector<int> param = task ? task->taskParam : std::vector<int>();
    const auto type = param.empty() ? NamedType::MainCharacter : NamedType(param[0]);
    const int usualRole = type == NamedType::MainCharacter ? RoldId : npcId;
    ShowForm(TaskPage, type, param.size() == 2 && param[1] != 0 ? param[1] : usualRole);
}

void NamedWindow::SetData(ResourceType, int) {
    _taskId = 0;
    ShowForm(ProfilePage, NamedType::MainCharacter, RoldId);
}

void NamedWindow::ShowForm(int page, NamedType type, int roleId) {
    _curNamedType = type;
    roleOrNpcId = roleId;
    if (!Content()) return;
    Content()->GetController("type")->SetPage(page);
    Content()->GetController("who")->SetPage(static_cast<int>(type));
    const int title = TitleTexts[Content()->GetController("who")->PageIndex()];
    RequireChild<UI::Text>(Content(), "title")->SetText(CommonMethods::ClientString(title));
    RequireChild(Content(), "m_tips")->SetVisible(type == NamedType::MainCharacter);
    UI::Play(Content()->GetTransition("m_open"));
}

void NamedWindow::OnRandomClick() {
    std::string name;
    if (_curNamedType == NamedType::MainCharacter) {
        for (const auto* parts : {&_firstNames, &_secondNames, &_thirdNames}) name += AnyOf(*parts);
    } else {
        name = AnyOf(_petNames);
    }
    input_->SetText(name);
    input_->Focus();
    ShowTip({});
}

void NamedWindow::OnConfirmClick() {
    const std::string name = input_->GetText();
    if (IsBlank(name)) {
        input_->Focus();
        return ShowTip(CommonMethods::ClientString(BlankNameText));
    }
    PlayerBaseInfo::SetRoleName(roleOrNpcId, name);
    _taskId != 0 ? Raise(GameEventType::Task_TaskNamedComplete, _taskId) : Hide();
}

void NamedWindow::ShowTip(const std::string& tip) {
    RequireChild<UI::Text>(Content(), "tipsLabel")->SetText(tip);
    RequireChild(Content(), "m_tipsGroup")->SetVisible(!tip.empty());
}

void NamedWindow::DoShowAnimation() {
    ZoomingWindow::DoShowAnimation();
    if (!input_) return;
    input_->Focus();
    UI::Root::Instance().OnTouchEnd().AddOnce(Bind(this, &NamedWindow::TakeKeyboardBack));
}

// A touch beside the field puts away a keyboard on the screen, but not a real one.
void NamedWindow::TakeKeyboardBack() {
    const bool isInFront = UI::Root::Instance().TopModalWindow() == this && !IsHiding();
    if (isInFront && !Input::HasScreenKeyboard()) input_->Focus();
}

void NamedWindow::DoHideAnimation() {
    SetDarkens(false);  // still modal: the profile is out of sight until this has gone
    KillTweens(this);
    UI::TweenScale(this, {0.7f, 0.7f}, HideSeconds);
    UI::TweenAlpha(this, 0.3f, HideSeconds).OnComplete(Bind(this, &NamedWindow::HideImmediately));
}

void NamedWindow::OnDestory() {
    // It takes no more names, and the keyboard goes.
    SetTouchable(false);
    if (input_) input_->DropFocus();
}

}  // namespace Game

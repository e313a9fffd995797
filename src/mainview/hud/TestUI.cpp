/*
 * Wires the buttons of a small panel to changes in the running game. Some add a fixed amount,
 * while Add and Sub read the type from the combo box and the count from the text field. Balances
 * change through events, level and speed through direct calls. GetUIElement must run before
 * InitComplete, which fills the combo box straight away.
 */
#include "mainview/hud/TestUI.h"

#include <algorithm>
#include <climits>

#include "engine/app/Frame.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/ComboBox.h"
#include "engine/ui/TextInput.h"
#include "services/ApplovinAds.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

using Event = GameEventType;
using enum ResourceType;

constexpr int FastTimeScale = 3;

struct Choice {
    ResourceType type;
    const char *chinese, *english;
};
constexpr Choice Choices[] = {
    {None, "无", "None"},    {Yurbel, "尤贝果", "Yurbels"},   {Power, "体力", "Energy"},
    {Gold, "金币", "Coins"}, {Diamond, "兑换卷", "Diamonds"},
};

void AddResource(ResourceType type, int amount) {
    Raise(Event::MainView_AddUserResource, type, amount);
}

void ChangeLevel(int by) {
    // Added in 64 bits, so a step up from INT_MAX is clamped instead of overflowing. A step down
    // from level 1 gives 0 and is clamped back to 1.
    const std::int64_t level = std::int64_t{PlayerMatchInfo::CurrentLevelId()} + by;
    PlayerMatchInfo::SetCurrentLevelIDByGM(static_cast<int>(std::clamp<std::int64_t>(level, 1, INT_MAX)));
}

// The speed outlasts the panel, which is made anew after every level.
void ToggleSpeed() {
    // From 1 a press leads to 3, and the next one back to 1. Another scale, such as 2, also goes
    // to 3 first.
    Frame::SetTimeScale(Frame::TimeScale() == FastTimeScale ? 1 : FastTimeScale);
}

}  // namespace

void TestUI::GetUIElement() {
    _resTypeCB = Child<UI::ComboBox>("drop");
    _setResNum = Child<UI::TextInput>("count");
}

void TestUI::InitComplete() {
    ShowResourceNames();
    subscriptions_.Add(Event::UICommon_SwitchingLanguage, Bind(this, [this](int) { ShowResourceNames(); }));
    Child("Add")->OnClick().Set(Bind(this, &TestUI::ChangeChosenResource, true));
    Child("Sub")->OnClick().Set(Bind(this, &TestUI::ChangeChosenResource, false));
    Child("yurbelAdd")->OnClick().Set(Bind(&AddResource, Yurbel, 1));
    Child("GoldAdd")->OnClick().Set(Bind(&AddResource, Gold, 10000));
    Child("exTicketAdd")->OnClick().Set(Bind(&AddResource, Diamond, 10000));
    Child("LevelAdd")->OnClick().Set(Bind(&ChangeLevel, 1));
    Child("LevelSub")->OnClick().Set(Bind(&ChangeLevel, -1));
    Child("SpeedUP")->OnClick().Set(Bind(&ToggleSpeed));
    Child("adDebugger")->OnClick().Set(Bind(&ApplovinAds::Instance(), &ApplovinAds::openAdDebugger));
}

void TestUI::ShowResourceNames() {
    const bool isEnglish = PlayerSettingInfo::CurrentLanguageType() == LanguageType::English;
    std::vector<std::string> names, values;
    for (const Choice& choice : Choices) {
        names.emplace_back(isEnglish ? choice.english : choice.chinese);
        // The value is the type's number as text, which ChangeChosenResource parses back, so the
        // choice does not depend on the language of the names.
        values.push_back(std::to_string(static_cast<int>(choice.type)));
    }
    // Read before the items are replaced, so the same row stays chosen in the new language. A
    // negative index, with nothing chosen yet, becomes 0, the first row.
    const int chosen = std::max(_resTypeCB->SelectedIndex(), 0);
    _resTypeCB->SetItems(std::move(names), std::move(values));
    _resTypeCB->SetSelectedIndex(chosen);
}

void TestUI::ChangeChosenResource(bool adds) {
    const auto count = ParseInteger(_setResNum->GetText());
    // Text that is no integer, such as an empty field, changes nothing.
    if (!count) return;
    const auto resType = static_cast<ResourceType>(ParseInteger(_resTypeCB->Value()).value_or(0));
    Raise(adds ? Event::MainView_AddUserResource : Event::MainView_ReduceUserResource, resType, *count);
}

}  // namespace Game

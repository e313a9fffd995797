/*
 * Covers the small helpers the user interface is built on: list rows, icons, texts by id, child
 * lookup and the measuring of a cut-out. Rows report to the fixture through delegates, and the
 * order of those reports is what gets compared. Language and screen size are global settings, so
 * they are set before the call that reads them.
 */
#include "core/ui/CommonMethods.h"

#include "config/LanguageSetting.h"
#include "config/SystemTables.h"
#include "config/WorldTables.h"
#include "core/ScreenAdapt.h"
#include "core/ui/Extension.h"
#include "core/ui/ResourceEffectManager.h"
#include "engine/app/Screen.h"
#include "unit/core/ui/UiFixture.h"

namespace Game {
namespace {

// A row that tells when it is filled and when its listeners are removed. SetDataComplete is made
// public so that a test can decide whether view or data arrives first.
class ProbeRow final : public FairyItemBase {
public:
    ProbeRow(Delegate<> onFill, Delegate<> onEnd) : onFill_(std::move(onFill)), onEnd_(std::move(onEnd)) {}
    using FairyItemBase::SetDataComplete;
    void InitComplete() override { onFill_(); }
    void RemoveEventListener() override { onEnd_(); }

private:
    Delegate<> onFill_, onEnd_;
};

using Rows = UiFixture;
using Common = UiFixture;

TEST_F(Rows, AreFilledOnceViewAndDataAreThereAndTornDownInOrder) {
    const auto view = UI::Make<UI::Component>();
    auto& targets = ResourceEffectManager::Instance();
    targets.SetObjToResourcesLocationDic(ResourcesLocationType::MainViewMediator, ResourceType::Gold, view);
    std::vector<Own<ProbeRow>> rows;
    for (const std::string name : {"a", "b", "c"})
        rows.push_back(MakeOwn<ProbeRow>(Telling(name), Telling("~" + name)));
    // An empty slot, which ClearViewList has to pass over.
    rows.emplace_back();

    // Row a gets its view before its data and b the other way round. Row c gets an empty view,
    // which is reported and leaves it unfilled.
    rows[0]->SetComponent(view);
    rows[1]->SetDataComplete();
    rows[2]->SetDataComplete();
    rows[2]->SetComponent({});
    EXPECT_EQ(TakeMessages("has no component"), 1);
    EXPECT_EQ(TakeTold(), Lines{});
    rows[0]->SetDataComplete();
    rows[1]->SetComponent(view, "MainViewMediator");
    rows[1]->SetDataComplete();
    // Row b is told twice: once when its view joins the waiting data, and again when its data is
    // set anew.
    EXPECT_EQ(TakeTold(), (Lines{"a", "b", "b"}));
    EXPECT_EQ(targets.GetObjFromResourcesLocationDic(ResourcesLocationType::MainViewMediator, ResourceType::Gold),
              view);

    CommonMethods::ClearViewList(rows);
    EXPECT_EQ(TakeTold(), (Lines{"~a", "~b", "~c"}));
    EXPECT_TRUE(rows.empty());
    // Row b was given the mediator's name, and the target registered for that mediator goes when
    // the rows are cleared, not earlier.
    EXPECT_FALSE(targets.GetObjFromResourcesLocationDic(ResourcesLocationType::MainViewMediator, ResourceType::Gold));
}

// None stands for no resource and gives an empty address instead of a picture.
TEST_F(Rows, EveryResourceHasBothIcons) {
    using enum ResourceType;
    for (const ResourceType type : {Diamond, Gold, Power, Yurbel}) {
        for (const bool big : {false, true}) {
            EXPECT_TRUE(UI::Packages::FindPicture(FairyItemBase::GetCommonResIcon(type, big)));
        }
    }
    EXPECT_EQ(FairyItemBase::GetCommonResIcon(None, true), "");
}

TEST_F(Common, TextsAndPanelsFollowTheLanguage) {
    LanguageSetting::Set(LanguageType::English);
    UIManager::Instance().CreateUIPanel("Frame", "Res_Game");
    EXPECT_EQ(UI::Packages::Branch(), "en");

    LanguageSetting::Set(LanguageType::Chinese);
    EXPECT_EQ(CommonMethods::ClientString(7010007), "取消");
    EXPECT_EQ(CommonMethods::ClientString(1), "");

    // The table is handed out as const, so the cast is needed to add a row. Id 1 is free, as the
    // empty text just above shows.
    auto& rows = const_cast<ClientStringCfgManager::RowMap&>(ClientStringCfgManager::Instance().TableDataDict());
    // In the raw string each \n is two characters, which ClientString turns into a line break. The
    // single backslash at the end starts no such pair and must stay.
    rows.insert_or_assign(1, std::make_shared<ClientStringConfig>(1, R"(\na\n\nb\)"));
    EXPECT_EQ(CommonMethods::ClientString(1), "\na\n\nb\\");
}

// A text is replaced only if the whole of it is the id of an existing line. An id followed by "
// days" would fool a parser that stops at the first non-digit, and 99999999999 does not fit into
// 32 bits; both come back unchanged.
TEST_F(Common, OnlyTheIdOfADialogueLineIsLookedUp) {
    const auto& [id, line] = *StoryDialogCfgManager::Instance().TableDataDict().begin();
    EXPECT_EQ(CommonMethods::GetStoryConfigDialogContent(std::to_string(id)), line->dialogText);
    for (const std::string& text : Lines{"", "0", "-5", "Hello", std::to_string(id) + " days", "99999999999"}) {
        EXPECT_EQ(CommonMethods::GetStoryConfigDialogContent(text), text);
    }
}

// Two lookups fail but only the one that passes true may leave a message.
TEST_F(Common, AMissingChildIsReportedOnlyWhenAsked) {
    const auto parent = SceneObject::Create("Lamp");
    EXPECT_FALSE(Extension::FindChildByName(parent, "Flame"));
    EXPECT_FALSE(Extension::FindChildByName(parent, "Flame", true));
    EXPECT_EQ(TakeMessages("Lamp Can't find: Flame"), 1);
}

TEST_F(Common, ACutOutIsMeasuredFromTheSafeArea) {
    ScreenAdapt& screen = ScreenAdapt::Instance();
    screen.Init();
    EXPECT_FALSE(screen.HasCutOut());
    // The safe area starts at 88 and is 2164 wide, which leaves 2340 - 88 - 2164 = 88 on the right
    // as well. Init must run again to take in the new size.
    Screen::SetSize({2340, 1080}, {88, 0, 2164, 1080});
    screen.Init();
    EXPECT_TRUE(screen.HasCutOut());
    EXPECT_EQ(screen.BangWidth(), 88);
}

}  // namespace
}  // namespace Game

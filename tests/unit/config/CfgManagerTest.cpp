/*
 * Checks how configuration tables are loaded on first use, merged when the language changes, and
 * reported when a file is broken or missing. A test ships hand-made table files in a bundle, then
 * reaches them through a manager's Instance. Switch sets the language and reloads the language
 * tables, so a test that wants to see a change has to load its tables first.
 */
#include "config/CfgManager.h"

#include <map>

#include "config/AllTables.h"
#include "config/LanguageSetting.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Guard.h"
#include "engine/io/Device.h"
#include "engine/ui/Packages.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"
#include "unit/config/TableBytes.h"

namespace Game {
namespace {

using namespace TableBytes;
using Texts = std::vector<std::pair<int, std::string>>;

std::string TextTable(const Texts& rows) {
    std::string cells;
    // Rows go out as given, repeated ids included, which the test of the file order needs.
    for (const auto& [id, text] : rows) cells += Int(id) + Text(text);
    return File(static_cast<int>(rows.size()), cells);
}

std::string DialogTable(const std::string& line) {
    return File(1, Int(1) + Text("") + Text(line));
}

Texts ClientStrings() {
    Texts texts;
    // The order is the table's own, so comparing the result checks order as well as texts.
    for (const auto& [id, row] : ClientStringCfgManager::Instance().TableDataDict()) {
        texts.emplace_back(id, row->clientText);
    }
    return texts;
}

class CfgManagerTest : public EngineTest {
protected:
    void Ship(const std::map<std::string, std::string>& files) {
        std::vector<BundleEntry> entries;
        for (auto& [name, bytes] : files) {
            entries.push_back(TestAssets::BytesEntry(SysPathDefine::TableConfigPath + name + ".bytes", bytes));
        }
        TestAssets::WriteContent(DataFolder() + "/content", std::move(entries));
        // The content has to be written before the bundle manager starts, and that happens once in
        // a run. A later Ship only replaces the content, so a test that calls NewRun must clear
        // indexed_ itself.
        if (!indexed_) AssetBundleManager::Instance().InitAssetBundleManager();
        indexed_ = true;
    }

    static void Switch(LanguageType language) {
        LanguageSetting::Set(language);
        ConfigManager::ReloadLanguageTables();
    }

    bool indexed_ = false;
};

TEST_F(CfgManagerTest, KeepsTheFileOrderAndTheLastRowOfAnId) {
    Ship({{"ClientString_En", TextTable({{9, "a"}, {5, "b"}, {7, "c"}, {5, "d"}})}});
    // Id 5 comes twice: it keeps its first place, behind 9, but has the text of its last row.
    EXPECT_EQ(ClientStrings(), (Texts{{9, "a"}, {5, "d"}, {7, "c"}}));
    EXPECT_EQ(ClientStringCfgManager::Instance().GetConfigByID(6), nullptr);
    EXPECT_EQ(ResourceManager::Instance().CachedCount(), 0) << "only the rows are kept";
}

TEST_F(CfgManagerTest, TheDeviceChoosesTheLanguageUnlessOneIsSet) {
    const struct {
        LanguageType set;
        SystemLanguage device;
        LanguageType expected;
        // Serves twice: as the text expected from the shipped row and as the name of the UI
        // branch.
        std::string branch;
    } cases[] = {
        {LanguageType::None, SystemLanguage::ChineseTraditional, LanguageType::Chinese, "tc"},
        {LanguageType::None, SystemLanguage::Other, LanguageType::English, "en"},
        {LanguageType::English, SystemLanguage::ChineseSimplified, LanguageType::English, "en"},
        {LanguageType::Chinese, SystemLanguage::English, LanguageType::Chinese, "tc"},
    };
    for (const auto& [set, device, expected, branch] : cases) {
        // Tables and language would carry over from the case before, so each case has a run of its
        // own.
        NewRun();
        indexed_ = false;
        Ship({{"ClientString", TextTable({{1, "tc"}})}, {"ClientString_En", TextTable({{1, "en"}})}});
        Device::Override().language = device;
        LanguageSetting::Set(set);

        EXPECT_EQ(ClientStrings(), (Texts{{1, branch}}));
        EXPECT_EQ(LanguageSetting::Current(), expected);
        EXPECT_EQ(UI::Packages::Branch(), branch);
        // The English table has a manager of its own, which reads the same text whatever the
        // language is.
        EXPECT_EQ(ClientString_EnCfgManager::Instance().GetConfigByID(1)->clientText, "en");
        EXPECT_EQ(LanguageStringCfg::SetLanguageString("TaskFeedback.bytes"), "TaskFeedback.bytes");
    }
}

TEST_F(CfgManagerTest, ASwitchMergesTheOtherLanguageAndLeavesHeldRowsAlone) {
    Ship({{"ClientString", TextTable({{1, "是"}, {2, "只有中文"}})},
          {"ClientString_En", TextTable({{3, "English only"}, {1, "Yes"}})}});
    LanguageSetting::Set(LanguageType::Chinese);
    // Held across both switches, to show that a reload puts new rows in place and does not write
    // into old ones.
    const auto held = ClientStringCfgManager::Instance().GetConfigByID(1);

    Switch(LanguageType::English);
    // Row 1 changes where it stands, row 2 stays for want of an English text, and row 3 goes to
    // the end although its file has it first.
    EXPECT_EQ(ClientStrings(), (Texts{{1, "Yes"}, {2, "只有中文"}, {3, "English only"}}));
    EXPECT_EQ(held->clientText, "是");

    Switch(LanguageType::Chinese);
    // Going back does not take row 3 away: a merge replaces and adds, but never removes.
    EXPECT_EQ(ClientStrings(), (Texts{{1, "是"}, {2, "只有中文"}, {3, "English only"}}));
}

TEST_F(CfgManagerTest, ABrokenTwinKeepsItsRowsWhileTheOthersSwitch) {
    Ship({{"ClientString", TextTable({{1, "是"}})},
          {"ClientString_En", File(2, Int(1) + Text("Yes"))},
          {"StoryDialog", DialogTable("你好")},
          {"StoryDialog_En", DialogTable("Hello")}});
    Switch(LanguageType::Chinese);
    // Both tables are loaded now, in Chinese, so that the switch has rows to replace.
    ClientStringCfgManager::Instance();
    StoryDialogCfgManager::Instance();

    Switch(LanguageType::English);
    // The reload reports the broken file once instead of throwing, and goes on to the next table.
    EXPECT_EQ(TakeMessages("ClientString_En.bytes"), 1);
    EXPECT_EQ(ClientStrings(), (Texts{{1, "是"}}));
    EXPECT_EQ(StoryDialogCfgManager::Instance().GetConfigByID(1)->dialogText, "Hello");
}

TEST_F(CfgManagerTest, AFailedLoadLeavesNothingAndIsTriedAgain) {
    Ship({{"ClientString_En", File(2, Int(1) + Text("half"))}});
    EXPECT_THROW(ClientStringCfgManager::Instance(), TableError);
    // A half-read table must not count as loaded, or the next access would not read the file
    // again.
    EXPECT_FALSE(ClientStringCfgManager::IsLoaded());

    Ship({{"ClientString_En", TextTable({{2, "whole"}})}});
    EXPECT_EQ(ClientStrings(), (Texts{{2, "whole"}}));
}

TEST_F(CfgManagerTest, AMissingFileFailsItsFirstUserAndNotTheStartUp) {
    Ship({});
    ConfigManager::LoadAllConfig(SysPathDefine::TableConfigPath);
    // The first use throws, and Guard turns that into the one message counted below.
    Guard([] { StuffCfgManager::Instance(); });
    EXPECT_EQ(TakeMessages("Stuff.bytes"), 1);
    EXPECT_FALSE(StuffCfgManager::IsLoaded());
}

}  // namespace
}  // namespace Game

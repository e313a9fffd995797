#include <deque>
#include <map>
#include <set>

#include "config/AllTables.h"
#include "config/LanguageSetting.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/resources/AssetBundleManager.h"
#include "core/types/TaskTypes.h"
#include "engine/io/Folders.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

/// The tables that ship, as the content build made them.
class DesignDataTest : public EngineTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(Folders::FindContent());
        AssetBundleManager::Instance().InitAssetBundleManager();
    }
};

TEST_F(DesignDataTest, EveryTableAndTwinCanBeRead) {
    LanguageSetting::Set(LanguageType::Chinese);
    int files = 0;
    AllTables::ForEach([&]<class Manager>(std::type_identity<Manager>) {
        const size_t rows = Manager::Instance().TableDataDict().size();
        EXPECT_GT(rows, 0u) << Manager::Name;
        ++files;
        if constexpr (Manager::IsTranslated) {
            const std::string twin = SysPathDefine::TableConfigPath + std::string(Manager::Name) + "_En.bytes";
            EXPECT_EQ(ReadTable<typename Manager::Row>(ConfigManager::LoadConfigData(twin)).size(), rows) << twin;
            ++files;
        }
    });
    EXPECT_EQ(files, 58);
    EXPECT_EQ(ClientStringCfgManager::Instance().GetConfigByID(7010006)->clientText, "确定");
    EXPECT_EQ(ClientString_EnCfgManager::Instance().GetConfigByID(7010006)->clientText, "OK");
}

// A task that nothing opens, or one point too many in a chapter, would stop every player at that place for good.
TEST_F(DesignDataTest, TheStoryCanBePlayedToItsEnd) {
    const auto& tasks = TaskCfgManager::Instance().TableDataDict();
    std::set<int> done;
    std::map<int, int> pointsOfChapter;
    int yurbelsSpent = 0;
    for (std::deque open{tasks.begin()->first}; !open.empty(); open.pop_front()) {
        const TaskConfig& task = *tasks.at(open.front());
        std::vector steps{task.id};
        for (int child : task.childTaskIds) {
            if (child != 0) steps.push_back(child);
        }

        int progress = 0;
        for (int id : steps) {
            ASSERT_TRUE(done.insert(id).second) << id << " is opened twice";
            progress += tasks.at(id)->chapterAddPoint;
            yurbelsSpent += tasks.at(id)->openItemNum;
        }
        const auto type = static_cast<TaskType>(task.taskType);
        const bool countsItself = type == TaskType::Furnish || type == TaskType::Clothes;
        EXPECT_EQ(progress, countsItself ? 0 : task.totalNum) << task.id;
        pointsOfChapter[task.chapterId] += progress;
        for (int next : tasks.at(steps.back())->triggerTaskLst) open.push_back(next);
    }

    EXPECT_EQ(done.size(), tasks.size());
    for (const auto& [id, chapter] : ChapterCfgManager::Instance().TableDataDict()) {
        EXPECT_EQ(pointsOfChapter[chapter->order], chapter->yurbelNum) << id;
    }
    const StuffCfgManager& stuff = StuffCfgManager::Instance();
    const int levels = stuff.GetConfigByID(SysStuffIdDefine::PLANT_UNLOCK_ID)->config4 - 100000;
    EXPECT_LE(yurbelsSpent, stuff.GetConfigByID(SysStuffIdDefine::USER_RESOURCE_ID)->config3 + levels);
}

}  // namespace
}  // namespace Game

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "config/AllTables.h"
#include "config/LanguageSetting.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/resources/AssetBundleManager.h"
#include "core/types/ShopTypes.h"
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
    EXPECT_EQ(files, 76);
    EXPECT_EQ(ClientStringCfgManager::Instance().GetConfigByID(7010006)->clientText, "确定");
    EXPECT_EQ(ClientString_EnCfgManager::Instance().GetConfigByID(7010006)->clientText, "OK");
}

// A task that nothing opens, or one point too few in a chapter, would stop every player at that place for good.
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

// docs/tables.md gives the reason for each of these.
TEST_F(DesignDataTest, NoTaskCanGetStuck) {
    const auto& tasks = TaskCfgManager::Instance().TableDataDict();
    const int limit = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::PLANT_UNLOCK_ID)->config5;
    EXPECT_TRUE(tasks.contains(limit) && tasks.at(limit)->triggerTaskLst.empty());
    for (const auto& [id, task] : tasks) {
        SCOPED_TRACE(id);
        const auto type = static_cast<TaskType>(task->taskType);
        const bool choosesStyle = type == TaskType::ChangeModel || type == TaskType::BuildModel;
        EXPECT_FALSE(choosesStyle && task->taskParam.at(0) == 0 && task->plotBeforeId == 0);

        for (size_t step = 0; step < task->childTaskIds.size(); ++step) {
            EXPECT_EQ(task->childTaskIds[step] == 0, step == 0);
            EXPECT_EQ((step == 0 ? task : tasks.at(task->childTaskIds[step]))->chapterAddPoint, 1);
        }

        if (type != TaskType::Clothes) continue;
        const auto suit = SuitCfgManager::Instance().GetConfigByID(task->taskParam.at(0));
        const auto onSale = std::ranges::count_if(
            RoomstoreCfgManager::Instance().TableDataDict(),
            [&](const auto& row) { return std::ranges::count(suit->clothesId, row.second->itemId) > 0; });
        EXPECT_GE(onSale, task->taskParam.at(1));
    }
}

// The quick-buy window divides the price of the last goods that hold the prop by its count there.
TEST_F(DesignDataTest, NoPropIsPricedByAPack) {
    std::map<int, size_t> kindsInLastGoods;
    for (const auto& [id, goods] : ShopCfgManager::Instance().TableDataDict()) {
        if (static_cast<GoodsType>(goods->type) != GoodsType::PropGoods) continue;
        for (int item : goods->itemId) kindsInLastGoods[item] = goods->itemId.size();
    }
    for (const auto& [item, kinds] : kindsInLastGoods) {
        const bool isProp = ItemsCfgManager::Instance().GetConfigByID(item)->type <= 2;
        EXPECT_TRUE(!isProp || kinds == 1) << item;
    }
}

}  // namespace
}  // namespace Game

/*
 * Loads every listed table from the built content in Chinese, reads the English twin of each
 * translated one, and compares their row counts.
 */
#include "config/AllTables.h"
#include "config/LanguageSetting.h"
#include "core/resources/AssetBundleManager.h"
#include "engine/io/Folders.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

/// The tables that ship, as the content build made them.
class DesignDataTest : public EngineTest {
protected:
    void SetUp() override {
        // When no content is found, this ends the set-up and the test body does not run.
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
            // The twin is read by itself, as a merge by a language switch would hide rows that it
            // lacks.
            EXPECT_EQ(ReadTable<typename Manager::Row>(ConfigManager::LoadConfigData(twin)).size(), rows) << twin;
            ++files;
        }
    });
    // Twins count as files too, so a new translated table raises this number by two.
    EXPECT_EQ(files, 76);
    EXPECT_EQ(ClientStringCfgManager::Instance().GetConfigByID(7010006)->clientText, "确定");
    EXPECT_EQ(ClientString_EnCfgManager::Instance().GetConfigByID(7010006)->clientText, "OK");
}

}  // namespace
}  // namespace Game

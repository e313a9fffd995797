#include "Figure.h"
#include "config/AllTables.h"
#include "config/LanguageSetting.h"
#include "core/resources/AssetBundleManager.h"
#include "support/driver/Sandbox.h"

namespace Game {
namespace {

/// The base tables in Chinese and then their English twins.
void ReadAllTables(benchmark::State& state) {
    Sandbox sandbox;
    for (auto _ : state) {
        state.PauseTiming();
        sandbox.NewRun();
        AssetBundleManager::Instance().InitAssetBundleManager();
        state.ResumeTiming();

        LanguageSetting::Set(LanguageType::Chinese);
        AllTables::ForEach([]<class Manager>(std::type_identity<Manager>) { Manager::Instance(); });
        LanguageSetting::Set(LanguageType::English);
        ConfigManager::ReloadLanguageTables();
    }
}
BENCHMARK(ReadAllTables)->Unit(benchmark::kMillisecond);
const Figure readAll("reading all tables", Milliseconds("ReadAllTables"), AtMost(30));

/// As callers do it, from `Instance()` to the shared row. About one id in three is absent.
void TableLookUp(benchmark::State& state) {
    const Sandbox sandbox;
    AssetBundleManager::Instance().InitAssetBundleManager();
    int index = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(ClientStringCfgManager::Instance().GetConfigByID(7010001 + index));
        index = (index + 37) % 350;
    }
}
BENCHMARK(TableLookUp);
const Figure lookUp("a table row by its id", {.benchmark = "TableLookUp", .factor = 1e9, .unit = "ns"}, AtMost(50));

}  // namespace
}  // namespace Game

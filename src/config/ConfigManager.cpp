/*
 * Fetches the raw bytes of table files through the asset bundles and, after a change of language,
 * has the loaded translated tables merge their files in again.
 */
#include "config/ConfigManager.h"

#include "config/AllTables.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/assets/Asset.h"
#include "engine/base/Guard.h"

namespace Game {

std::string ConfigManager::LoadConfigData(const std::string& path) {
    if (!AssetBundleManager::Instance().HasAsset(path)) throw TableError("there is no such file");

    ResourceManager& resources = ResourceManager::Instance();
    const auto asset = resources.LoadResource<BytesAsset>(path);
    if (!asset) throw TableError("its bundle cannot be read");
    // Copied out first, because the asset is given back before the caller parses the bytes.
    std::string bytes(asset->Bytes());
    resources.ReleaseResource(asset, true);
    return bytes;
}

void ConfigManager::ReloadLanguageTables() {
    LanguageStringCfg::SelectBranch();
    AllTables::ForEach([]<class Manager>(std::type_identity<Manager>) {
        // `Instance()` would load a table that nobody has used yet.
        if (!Manager::IsTranslated || !Manager::IsLoaded()) return;
        Guard([] { Manager::Instance().Deserialize(SysPathDefine::TableConfigPath); });
    });
}

}  // namespace Game

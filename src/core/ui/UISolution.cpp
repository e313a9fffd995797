/*
 * Starts and stops the UI toolkit and keeps a record for each package it loads, with its bundles
 * and the views made from it. A request for a view goes through `LoadUIPanel`, which loads the
 * package if need be, creates the component and notes it in the record. `PackagesWithoutViews`
 * reads these notes to tell which packages are no longer shown, and `RemoverPackageAssets` unloads
 * one. The base packages are loaded at start, before the popups are set up.
 */
#include "core/ui/UISolution.h"

#include <algorithm>

#include "config/LanguageStringCfg.h"
#include "core/resources/AssetBundleManager.h"
#include "core/ui/PopupManager.h"
#include "core/ui/UIManager.h"
#include "core/ui/UIPackageRes.h"
#include "engine/base/Console.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Packages.h"
#include "engine/ui/Root.h"

namespace Game {

void UISolution::InitUISolution() {
    SetUIConfig();
    AddUIFonts();
    AddBasePackages();
    PopupManager::Instance().Init();
}

// Each pass takes the first entry out of the map, so the loop ends once the map is empty.
// `RemoveAll` then clears whatever the toolkit still holds.
void UISolution::DestroyUISolution() {
    while (!_uiPackageDict.empty()) RemoverPackageAssets(_uiPackageDict.begin()->first);
    Fonts::Clear();
    UI::Packages::RemoveAll();
    PopupManager::Instance().Destory();
}

void UISolution::SetUIConfig() {
    UI::Root::Instance().SetModalColor({0, 0, 0, 0.7f});
}

void UISolution::AddUIFonts() {
    // The game has one face for each script, and the Latin one takes what it lacks from the Chinese one.
    for (const char* name : {"FZFENGYKSJ_ZHUN", "FZFENGYKSJ", "FZFENGYKSJ_CU", "FZFENGYKSJ_XI", "FZKTJW", "ARIAL",
                             "SIMHEI", "HUAKANGW7"}) {
        Fonts::RegisterAlias(name, Fonts::Latin);
    }
}

// Nothing in the map marks these as permanent. Until one has a view, `PackagesWithoutViews` names
// it as well, so the caller has to spare them.
void UISolution::AddBasePackages() {
    for (const char* name : UIManager::_permanentUIPackage) LoadUIPackage(name);
}

void UISolution::AddUIPackage(const std::string& packageName) {
    const auto& paths = UIPackageRes::UIPackagePathArray;
    const auto path = std::ranges::find(paths, packageName, &UIPackageRes::NameOf);
    if (path == paths.end()) return Console::Error("No UI package is listed under the name {}", packageName);
    const std::string stem = UIPackageRes::BundleStemOf(*path);

    AssetBundleManager& bundles = AssetBundleManager::Instance();
    LoadedPackage package{.AbName = stem + "_res", .descriptionAbName = stem + "_desc"};
    const auto resources = bundles.GetAssetBundle(package.AbName);
    if (!resources) return;
    const auto description = bundles.GetAssetBundle(package.descriptionAbName);
    if (const auto id = description ? UI::Packages::Add(description, resources) : std::nullopt) {
        package.id = *id;
        _uiPackageDict.emplace(packageName, std::move(package));
        return;
    }
    // A package needs both bundles. What was fetched goes back here, and as no entry was made, the
    // next request tries again.
    bundles.ReleaseAssetBunleByName(package.AbName);
    if (description) bundles.ReleaseAssetBunleByName(package.descriptionAbName);
}

std::optional<UISolution::LoadedPackage> UISolution::LoadUIPackage(const std::string& packageName) {
    if (!_uiPackageDict.contains(packageName)) AddUIPackage(packageName);
    const auto loaded = _uiPackageDict.find(packageName);
    return loaded == _uiPackageDict.end() ? std::nullopt : std::optional(loaded->second);
}

// The name comes by value because `DestroyUISolution` passes the key of the very entry that is
// taken out here. A name that is not loaded changes nothing.
void UISolution::RemoverPackageAssets(std::string packageName) {
    const auto loaded = _uiPackageDict.extract(packageName);
    if (!loaded) return;
    const LoadedPackage& package = loaded.mapped();
    AssetBundleManager::Instance().ReleaseAssetBunleByName(package.AbName);
    AssetBundleManager::Instance().ReleaseAssetBunleByName(package.descriptionAbName);
    UI::Packages::Remove(package.id);
}

std::vector<std::string> UISolution::PackagesWithoutViews() const {
    std::vector<std::string> names;
    for (const auto& [name, package] : _uiPackageDict) {
        // A view that is gone reads as null, and a package that never had one passes too.
        const bool haveGone = std::ranges::all_of(package.views, [](const auto& view) { return !view; });
        if (haveGone && !package.servesHUD) names.push_back(name);
    }
    // Packages with last views 3, 9 and 5 come out as 9, 5, 3, so dropping from the end keeps the
    // latest.
    std::ranges::sort(names, std::greater(), [this](const auto& name) { return _uiPackageDict.at(name).lastView; });
    return names;
}

Ref<UI::Widget> UISolution::LoadUIPanel(const std::string& panelName, const std::string& packageName, bool isHUD) {
    if (!UI::Packages::Has(packageName) && !LoadUIPackage(packageName)) return {};
    LanguageStringCfg::SelectBranch();  // no translated table need have been read since the language was set

    // A HUD request makes no view, so its empty result is no sign of failure. It marks the package
    // for good, which keeps it out of `PackagesWithoutViews`.
    const Ref<UI::Widget> view = isHUD ? nullptr : UI::Packages::Create(packageName, panelName);
    if (const auto loaded = _uiPackageDict.find(packageName); loaded != _uiPackageDict.end()) {
        LoadedPackage& package = loaded->second;
        std::erase(package.views, nullptr);
        package.views.push_back(view);
        package.lastView = ++viewsMade_;
        package.servesHUD |= isHUD;
    }
    if (!view) return {};
    view->SetSortingOrder(UIManager::Instance().GetUIPanelSortingOrder(panelName));
    view->SetName(panelName);
    UI::Root::Instance().AddChild(view);
    return view;
}

}  // namespace Game

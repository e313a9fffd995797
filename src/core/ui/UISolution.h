#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/ui/Component.h"

namespace Game {

/// What the UI manager needs of a toolkit.
class IUISolution {
public:
    virtual ~IUISolution() = default;
    virtual void InitUISolution() = 0;
    virtual void DestroyUISolution() = 0;
    /// Loads the package if need be. Unless `isHUD`, makes the component and puts it on the root under its own name.
    virtual Ref<UI::Widget> LoadUIPanel(const std::string& panelName, const std::string& packageName, bool isHUD) = 0;
};

/// Sets the toolkit up, loads UI packages from their two bundles and makes views from them. The `UIManager` owns it.
class UISolution final : public IUISolution {
public:
    struct LoadedPackage {
        int id = 0;  ///< the toolkit's
        std::string AbName;
        std::string descriptionAbName;
        std::vector<Ref<UI::Widget>> views;
        int lastView = 0;        ///< counted over all packages
        bool servesHUD = false;  ///< whose views are made elsewhere
    };

    void InitUISolution() override;
    void DestroyUISolution() override;
    Ref<UI::Widget> LoadUIPanel(const std::string& panelName, const std::string& packageName, bool isHUD) override;

    /// Loads it unless it is loaded. None for a package that does not exist; it is looked for again next time.
    std::optional<LoadedPackage> LoadUIPackage(const std::string& packageName);
    /// Unloads a loaded package and gives its bundles back.
    void RemoverPackageAssets(std::string packageName);
    /// The loaded packages whose views have all gone, the one that made its last view longest ago last.
    std::vector<std::string> PackagesWithoutViews() const;

private:
    static void SetUIConfig();
    static void AddUIFonts();
    void AddBasePackages();
    void AddUIPackage(const std::string& packageName);

    std::map<std::string, LoadedPackage> _uiPackageDict;
    int viewsMade_ = 0;
};

}  // namespace Game

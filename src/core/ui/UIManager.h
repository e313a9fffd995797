#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "core/ui/PanelTypes.h"
#include "core/ui/UISolution.h"
#include "engine/ui/Window.h"

namespace Game {

class FairyBase;
struct PanelConfig;

/// The registry behind all panels. It gives an opening panel its view, applies its show type to the other open ones,
/// parks the views of closed panels and counts the users of UI packages. One for the run, set up at start-up and torn
/// down at quit; panels can still be closed after that.
class UIManager : public Singleton<UIManager> {
public:
    /// Never counted and never unloaded.
    static constexpr std::array<const char*, 3> _permanentUIPackage = {"Res_Game", "Item_Component", "Panel_Reddot"};
    /// So many packages that nobody counts or shows outlast a scene change, to be at hand for the next level.
    static constexpr int MostIdlePackages = 8;

    /// Needs the tables and the bundle manager.
    void InitUIManager();
    void DestroyUIManager();

    /// A new view of a package's component, on the root; windows and rows take their content from here too. None, with
    /// a console line, when either is missing. With `isHUD` only the package is loaded.
    Ref<UI::Component> CreateUIPanel(const std::string& panelName, const std::string& panelPath, bool isHUD = false);

    // For `FairyBase`.

    /// Gives the panel the row of its `ConfigId` and a view, parked or new. False when there is no such row.
    bool SetFairyBase(FairyBase& panel);
    /// Joins the layer of the row with the mediator's name, if there is one, and applies the show type.
    void AddPanelToCache(const Ref<FairyBase>& panel);
    /// Parks or disposes the view and undoes the show type.
    void RemovePanelFromCache(const Ref<FairyBase>& panel);

    /// Counts one user of a package, and loads it.
    void LoadPackageAsset(const std::string& packageName);
    /// Gives one user back. A package without users goes at the next scene change, or now with `Immediately`; one that
    /// nobody has counted always goes now.
    void RemovePackageAssets(const std::string& packageName, bool Immediately = false);
    /// Unloads the packages that nobody counts and whose views have gone, but for so many that were used last.
    void DropIdlePackages(int left);

    // For the scene switch, in this order.
    void RemoverUnusedPackage();
    void RemoverAllPaneViewCache();

    /// The row's layer; 0 for a name without a row.
    int GetUIPanelSortingOrder(const std::string& panelName) const;
    Ref<FairyBase> GetUIPanelByName(const std::string& panelName) const;

    /// Replaces an earlier window of the name.
    void AddAWindow2Cache(const std::string& windowName, const Ref<UI::Window>& window);
    Ref<UI::Window> GetWindowByName(const std::string& windowName) const;

private:
    void ParsePanelConfig();
    Ref<UI::Component> TakeView(const PanelConfig& config);
    void ReleaseView(const FairyBase& panel);
    void RecyclePanelView(const std::string& panelName, const Ref<UI::Component>& view);
    /// The open panels that one of the three hiding show types reaches from a layer.
    std::vector<Ref<FairyBase>> PanelsHiddenBy(const FairyBase& panel, int layer) const;

    UISolution _UISolution;
    std::map<std::string, std::shared_ptr<const PanelConfig>> _panelConfigDict;
    std::map<int, std::vector<Ref<FairyBase>>> _panelsDict;
    std::vector<Ref<FairyBase>> _reverseViews;
    std::map<std::string, int> _packageUseCount;
    std::map<std::string, std::vector<Ref<UI::Component>>> _panelViewCaChe;
    Ref<SceneObject> _panelViewCacheHolder;
    std::map<std::string, Ref<UI::Window>> _windowDict;
};

}  // namespace Game

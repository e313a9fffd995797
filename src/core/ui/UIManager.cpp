/*
 * Opens and closes panels and keeps their views and UI packages for reuse. `SetFairyBase` counts
 * the package, takes a parked view or creates one, and enters the panel with `AddPanelToCache`,
 * which freezes or hides others according to its show type. `RemovePanelFromCache` is the
 * counterpart: it releases the view, takes the panel out and brings the others back. Giving a
 * package back just lowers its count; the assets go later, in `RemoverUnusedPackage`.
 * `InitUIManager` must come first, as layers are read from the table it fills.
 */
#include "core/ui/UIManager.h"

#include <algorithm>
#include <stdexcept>

#include "config/SystemTables.h"
#include "core/module/Facade.h"
#include "core/ui/FairyBase.h"
#include "engine/base/Console.h"
#include "engine/ui/Root.h"

namespace Game {
namespace {

bool IsPermanent(const std::string& packageName) {
    return std::ranges::count(UIManager::_permanentUIPackage, packageName) > 0;
}

// Asked both on opening and on release, so that a package's count goes up and down under the same
// condition.
bool CountsItsPackage(const PanelConfig& config) {
    const auto release = static_cast<ReleaseType>(config.ReleaseType);
    return release == ReleaseType::Immediately || release == ReleaseType::SceneChange;
}

}  // namespace

void UIManager::InitUIManager() {
    _UISolution.InitUISolution();
    ParsePanelConfig();
}

void UIManager::DestroyUIManager() {
    _UISolution.DestroyUISolution();
    _panelConfigDict.clear();
    _windowDict.clear();
}

// When two rows share a panel name, the first one met is kept.
void UIManager::ParsePanelConfig() {
    for (const auto& [id, config] : PanelCfgManager::Instance().TableDataDict()) {
        _panelConfigDict.try_emplace(config->panelName, config);
    }
}

// A widget of another class is disposed, since the caller gets none and could not do it.
Ref<UI::Component> UIManager::CreateUIPanel(const std::string& panelName, const std::string& panelPath, bool isHUD) {
    const Ref<UI::Widget> made = _UISolution.LoadUIPanel(panelName, panelPath, isHUD);
    if (made && !made.As<UI::Component>()) {
        Console::Error("{} of the UI package {} is no component", panelName, panelPath);
        made->Dispose();
    }
    return made.As<UI::Component>();
}

// Fails just for an unknown config id; true does not mean that there is a view. The package is
// loaded before `TakeView`, which may have to create the view from it.
bool UIManager::SetFairyBase(FairyBase& panel) {
    const auto config = PanelCfgManager::Instance().GetConfigByID(panel.ConfigId());
    if (!config) return false;
    if (CountsItsPackage(*config)) LoadPackageAsset(config->packageName);
    panel.PanelView = TakeView(*config);
    if (panel.PanelView) panel.PanelView->MakeFullSize();
    panel.SetUIBaseInfo(config);
    AddPanelToCache(&panel);
    return true;
}

Ref<UI::Component> UIManager::TakeView(const PanelConfig& config) {
    auto& parked = _panelViewCaChe[config.panelName];
    // Parked views may have been disposed in the meantime; their empty references go first, so
    // that `back()` yields a live one.
    std::erase(parked, nullptr);
    if (parked.empty()) return CreateUIPanel(config.panelName, config.packageName, false);

    const Ref<UI::Component> view = parked.back();
    parked.pop_back();
    // Undoes what `RecyclePanelView` did: the view was hidden and taken from its parent, and needs
    // its layer order again.
    view->SetSortingOrder(GetUIPanelSortingOrder(config.panelName));
    view->SetName(config.panelName);
    view->SetVisible(true);
    UI::Root::Instance().AddChild(view);
    return view;
}

void UIManager::AddPanelToCache(const Ref<FairyBase>& panel) {
    if (!panel) return;
    // A panel without a row in the table is not entered, and so neither hides others nor gets
    // hidden.
    const auto row = _panelConfigDict.find(panel->MediatorName());
    if (row == _panelConfigDict.end()) return;
    const int layer = row->second->panelLayer;
    _panelsDict[layer].push_back(panel);

    switch (panel->ShowType()) {
        case PanelShowType::Normal: return;
        case PanelShowType::Reverse:
            // Works as a stack: opening B over A freezes A, and closing B unfreezes it. Disposed
            // panels are dropped first, so the one frozen is the latest that still exists.
            std::erase(_reverseViews, nullptr);
            if (!_reverseViews.empty()) _reverseViews.back()->Freeze();
            _reverseViews.push_back(panel);
            return;
        case PanelShowType::HideOtherSameLayer:
        case PanelShowType::HideOtherBelowLayer:
        case PanelShowType::HideOtherAll:
            for (const auto& other : PanelsHiddenBy(*panel, layer)) other->Hide();
            return;
    }
    throw std::out_of_range("Unknown show type of the panel " + panel->MediatorName());
}

// The panel leaves `_panelsDict` and the stack before others are shown again, so it is not among
// them.
void UIManager::RemovePanelFromCache(const Ref<FairyBase>& panel) {
    if (!panel) return;
    ReleaseView(*panel);
    for (auto& [layer, panels] : _panelsDict) std::erase(panels, panel);

    std::erase(_reverseViews, nullptr);
    // Closing a panel from the middle of the stack must not wake the top one, which was never
    // frozen by it.
    const bool wasTop = !_reverseViews.empty() && _reverseViews.back() == panel;
    std::erase(_reverseViews, panel);
    if (wasTop && !_reverseViews.empty()) _reverseViews.back()->Unfreeze();

    // The hidden panels are not remembered but worked out anew from those open now, so this can
    // also reach a panel that was opened later.
    for (const auto& other : PanelsHiddenBy(*panel, panel->Layer())) other->ReShow();
}

std::vector<Ref<FairyBase>> UIManager::PanelsHiddenBy(const FairyBase& panel, int layer) const {
    const auto hides = [&](const FairyBase& other, int otherLayer) {
        const bool isOther = other.MediatorName() != panel.MediatorName();
        switch (panel.ShowType()) {
            case PanelShowType::HideOtherSameLayer: return isOther && otherLayer == layer;
            // A panel on layer 3 hides layers 0 to 2. Negative layers are exempt, and its own
            // layer is excluded by the strict comparison, so no test of the name is needed.
            case PanelShowType::HideOtherBelowLayer: return 0 <= otherLayer && otherLayer < layer;
            case PanelShowType::HideOtherAll: return isOther;
            default: return false;
        }
    };
    std::vector<Ref<FairyBase>> hidden;
    for (const auto& [otherLayer, panels] : _panelsDict) {
        for (const auto& other : panels) {
            if (other && hides(*other, otherLayer)) hidden.push_back(other);
        }
    }
    return hidden;
}

// The count goes down even when there is no view, because `SetFairyBase` raised it before trying
// to make one. Permanent packages have no entry and are passed over. A panel without config has
// its view disposed.
void UIManager::ReleaseView(const FairyBase& panel) {
    const auto& config = panel.Cfg;
    if (config && CountsItsPackage(*config) && _packageUseCount.contains(config->packageName)) {
        --_packageUseCount[config->packageName];
    }
    if (!panel.PanelView) return;
    switch (config ? static_cast<ReleaseType>(config->ReleaseType) : ReleaseType::Immediately) {
        case ReleaseType::None:
        case ReleaseType::SceneChange: return RecyclePanelView(config->panelName, panel.PanelView);
        case ReleaseType::Immediately: return panel.PanelView->Dispose();
    }
    throw std::out_of_range("Unknown release type of the panel " + panel.MediatorName());
}

// The view is hidden and detached, then its node is put under a holder that is created at first
// need.
void UIManager::RecyclePanelView(const std::string& panelName, const Ref<UI::Component>& view) {
    _panelViewCaChe[panelName].push_back(view);
    if (!_panelViewCacheHolder) {
        _panelViewCacheHolder = SceneObject::Create("PanelViewCaCheHolder");
        _panelViewCacheHolder->SetSurvives();
    }
    view->SetVisible(false);
    view->RemoveFromParent();
    view->Node()->SetParent(_panelViewCacheHolder, Keep::Local);
}

void UIManager::RemoverAllPaneViewCache() {
    // The cache is emptied before the first view is disposed, so the loop runs over a list that
    // nothing else can change.
    for (const auto& [panelName, views] : std::exchange(_panelViewCaChe, {})) {
        for (const auto& view : views) {
            if (view) view->Dispose();
        }
    }
    if (_panelViewCacheHolder && _panelViewCacheHolder->ChildCount() == 0) _panelViewCacheHolder->DestroyNow();
}

void UIManager::LoadPackageAsset(const std::string& packageName) {
    if (IsPermanent(packageName)) return;
    ++_packageUseCount[packageName];
    _UISolution.LoadUIPackage(packageName);
}

// With a count of 2 the call lowers it to 1 and keeps the assets. From 1 it reaches 0, and the
// assets go now with `Immediately`, or else wait for `RemoverUnusedPackage`. A package without a
// count is removed at once, whatever the flag.
void UIManager::RemovePackageAssets(const std::string& packageName, bool Immediately) {
    if (IsPermanent(packageName)) return;
    if (const auto count = _packageUseCount.find(packageName); count != _packageUseCount.end()) {
        if (--count->second > 0 || !Immediately) return;
    }
    _UISolution.RemoverPackageAssets(packageName);
}

// Entries without users lose both assets and count, then the idle packages that were never counted
// are trimmed.
void UIManager::RemoverUnusedPackage() {
    std::erase_if(_packageUseCount, [&](const auto& entry) {
        const auto& [packageName, users] = entry;
        if (users <= 0) _UISolution.RemoverPackageAssets(packageName);
        return users <= 0;
    });
    DropIdlePackages(MostIdlePackages);
}

// Keeps the first `left` idle packages in the order given. With `left` 2 and idle A, B and C, A
// and B use up the allowance and C is removed. Permanent and counted names are tested first and so
// do not use any of it.
void UIManager::DropIdlePackages(int left) {
    for (const std::string& name : _UISolution.PackagesWithoutViews()) {
        if (!IsPermanent(name) && !_packageUseCount.contains(name) && left-- <= 0)
            _UISolution.RemoverPackageAssets(name);
    }
}

// A panel's layer doubles as its sorting order; an empty or unknown name gets 0.
int UIManager::GetUIPanelSortingOrder(const std::string& panelName) const {
    const auto row = _panelConfigDict.find(panelName);
    return panelName.empty() || row == _panelConfigDict.end() ? 0 : row->second->panelLayer;
}

// Asks the `Facade`, not `_panelsDict`; a mediator that is no `FairyBase` gives none.
Ref<FairyBase> UIManager::GetUIPanelByName(const std::string& panelName) const {
    return Facade::Instance().RetrieveMediator(panelName).As<FairyBase>();
}

// A later window of the same name replaces the earlier entry; an empty name or window is ignored.
void UIManager::AddAWindow2Cache(const std::string& windowName, const Ref<UI::Window>& window) {
    if (!windowName.empty() && window) _windowDict[windowName] = window;
}

Ref<UI::Window> UIManager::GetWindowByName(const std::string& windowName) const {
    const auto found = _windowDict.find(windowName);
    return found == _windowDict.end() ? nullptr : found->second;
}

}  // namespace Game

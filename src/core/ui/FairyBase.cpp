/*
 * Runs a panel from registration to removal. Registering subscribes, asks for data, obtains a view
 * and binds its widgets; two flags, one for the view and one for the data, decide when
 * `InitComplete` may run. Removal clears the flags and undoes these steps. The visibility helpers
 * work on the root's children below this panel's own index.
 */
#include "core/ui/FairyBase.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/ui/UIManager.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/base/Guard.h"
#include "engine/ui/Root.h"

namespace Game {

FairyBase::FairyBase(std::string mediatorname, bool reverseChange)
    : Mediator(mediatorname), _viewName(std::move(mediatorname)) {
    SetReverseChange(reverseChange);
}

void FairyBase::OnRegister() {
    // Any hook may close the panel again.
    _activeState = true;
    AddEventListener();
    if (_activeState) GetMediatorData();
    if (_activeState) InitMediatorUI();
    // The idle hold lasts until `OnRemove` ends it; the main view takes none for itself.
    if (_activeState && MediatorName() != "MainViewMediator") MainViewIdle::SoloHold().Set(idleHold_, this, true);
}

void FairyBase::InitMediatorUI() {
    UIManager& manager = UIManager::Instance();
    joined_ = true;
    // On false there is no view to take over, so one is created here and the panel enters the
    // cache.
    if (!manager.SetFairyBase(*this)) {
        PanelView = manager.CreateUIPanel(GetViewComponentName(), SetPackageName(), false);
        if (PanelView) PanelView->MakeFullSize();
        manager.AddPanelToCache(this);
    }
    if (!PanelView) return Console::Error("The panel {} has no view", MediatorName());
    GetUIElement();
    // `GetUIElement` may have closed the panel. Setting true regardless would undo the reset in
    // `OnRemove` and could fill a view that is gone.
    _setUIComplete = _activeState;
    CheckInit();
}

void FairyBase::OnRemove() {
    // Clearing the flag first makes a second call, even one from a hook below, return at once.
    if (!std::exchange(_activeState, false)) return;
    _setUIComplete = _setDataComplete = false;

    // A step that fails must not leave a view on the screen that nobody can close any more.
    Guard([&] { RemoveEventListener(); });
    if (PanelView) {
        // Without a config row the view is disposed, not parked.
        const bool isDisposed = !Cfg || static_cast<ReleaseType>(Cfg->ReleaseType) == ReleaseType::Immediately;
        Guard([&] { isDisposed ? OnDestoryView() : OnRecycleView(); });
    }
    Guard([&] { RemoveFromResourcesLocationDic(); });
    idleHold_.End();
    // A panel closed by an early hook never reached `InitMediatorUI`, so it has nothing to take
    // out of the cache.
    if (std::exchange(joined_, false)) UIManager::Instance().RemovePanelFromCache(this);
    PanelView = nullptr;
}

void FairyBase::SetDataComplete() {
    // The flag stays set until removal. Data that arrives before the view therefore waits for the
    // check at the end of `InitMediatorUI`.
    _setDataComplete = true;
    CheckInit();
}

void FairyBase::CheckInit() {
    if (!_setUIComplete || !_setDataComplete) return;
    InitComplete();
}

void FairyBase::SetUIBaseInfo(std::shared_ptr<const PanelConfig> config) {
    showType_ = static_cast<PanelShowType>(config->showType);
    panelType_ = static_cast<Game::PanelType>(config->panelType);
    layer_ = config->panelLayer;
    // Moved last, because the lines above still read from it.
    Cfg = std::move(config);
}

Ref<UI::Widget> FairyBase::GetUIWidgetByName(std::string_view widgetName) const {
    return PanelView && !widgetName.empty() ? PanelView->Child(widgetName) : nullptr;
}

void FairyBase::ChangeVisible(bool isShow) {
    if (PanelView) PanelView->SetVisible(isShow);
}

int FairyBase::ViewIndex() const {
    const UI::Root& root = UI::Root::Instance();
    return root.ChildIndex(root.Child(_viewName));
}

std::vector<Ref<UI::Widget>> FairyBase::ViewsBelow() const {
    std::vector<Ref<UI::Widget>> views = UI::Root::Instance().Children();
    // With index 3 the children 0 to 2 remain; a missing view gives -1, which becomes an empty
    // list.
    views.resize(std::max(ViewIndex(), 0));
    return views;
}

void FairyBase::HideAllOtherPanels() const {
    for (const auto& view : ViewsBelow()) view->SetVisible(false);
}

void FairyBase::HideBelowAllComponetWithoutLogin() const {
    for (const auto& view : ViewsBelow()) {
        if (view->Name() != "LoginViewMediator") view->SetVisible(false);
    }
}

void FairyBase::HideBelowAllComponetWithout(std::string_view name) const {
    for (const auto& view : ViewsBelow()) view->SetVisible(view->Name() == name);
}

void FairyBase::ShowBelowAllComponent() const {
    for (const auto& view : ViewsBelow()) {
        if (!view->OrphanFlag) view->SetVisible(true);
    }
}

}  // namespace Game

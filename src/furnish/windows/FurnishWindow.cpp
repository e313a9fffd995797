/*
 * Creates a window's content from the furnish package and ties the package's assets to the
 * window's life: the constructor requests them, and `OnDestroy` gives them up before it announces
 * the closing.
 */
#include "furnish/windows/FurnishWindow.h"

#include "core/ui/UIManager.h"

namespace Game {

FurnishWindow::FurnishWindow(std::string component, Closing closing)
    : component_(std::move(component)), closing_(closing) {
    SetContent(UIManager::Instance().CreateUIPanel(component_, FurnishPackage));
    if (Content()) UIManager::Instance().LoadPackageAsset(FurnishPackage);
}

void FurnishWindow::OnDestroy() {
    UIManager::Instance().RemovePackageAssets(FurnishPackage);
    if (closing_ == Closing::Announced) Raise(GameEventType::UICommon_CloseWindowPanel, component_);
}

void FurnishWindow::WatchAd(ADType type, int argument) {
    Hide();
    Raise(GameEventType::Ad_StartToWatchADs, type, argument);
}

}  // namespace Game

/*
 * Shows one picture in a full-size window, with a single transition that runs forwards to show it
 * and reversed to hide it. SetData loads the picture, and the window holds it until OnDestory
 * gives it back.
 */
#include "world/picture/SceneSwitchLoadingWindow.h"

#include <algorithm>

#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/RequireChild.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"

namespace Game {

SceneSwitchLoadingWindow::SceneSwitchLoadingWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
    SetDarkens(false);
}

void SceneSwitchLoadingWindow::OnInit() {
    _fadeOutTrans = Content()->GetTransition("m_fadeout");
    MakeFullSize();
}

void SceneSwitchLoadingWindow::SetData(bool needClickClose, const std::string& icon) {
    if (needClickClose) SetCloseButton(Content());
    _texture2D = ResourceManager::Instance().LoadResource<Picture>(SysPathDefine::STORY_TEXTURE_PATH + icon + ".png");
    // Without the picture the window still opens, with its background left as it was.
    if (!_texture2D) return;
    const auto loader = RequireChild<UI::Loader>(Content(), "m_bg");
    const Vec2 size = _texture2D->Size();
    // The region is cut to the design width and the loader's height: with limits of 1000 and 2000,
    // a picture of 1200 by 1800 gives 1000 by 1800.
    loader->SetPicture(_texture2D,
                       {0, 0, std::min(size.x, UI::Root::DesignSize.x), std::min(size.y, loader->Height())});
}

void SceneSwitchLoadingWindow::DoShowAnimation() {
    UI::Play(_fadeOutTrans, Bind(this, &SceneSwitchLoadingWindow::OnShown));
}

void SceneSwitchLoadingWindow::DoHideAnimation() {
    UI::Play(_fadeOutTrans, Bind(this, &Window::HideImmediately), {.reversed = true});
}

// The pointer is emptied as the picture is handed back, so a second call releases nothing.
void SceneSwitchLoadingWindow::OnDestory() {
    // A picture of this size is not worth its room in the cache.
    if (_texture2D) ResourceManager::Instance().ReleaseResource(std::exchange(_texture2D, nullptr), /*bDestroy=*/true);
}

}  // namespace Game

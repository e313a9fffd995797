/*
 * Photographs the screen, shows the photo in a popup and writes it to a file on request. The photo
 * is taken once, during construction, and both the preview and the file use that same picture.
 * Saving leaves its result in `_isSave`, and hiding the window turns that into the tip.
 */
#include "services/ScreenShotWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/app/Snapshot.h"
#include "engine/base/Clock.h"
#include "engine/io/PictureFolder.h"
#include "engine/services/PlatformServices.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Root.h"
#include "engine/ui/Text.h"

namespace Game {
namespace {

constexpr int SavedTip = 7010264;
constexpr int NotSavedTip = 7010265;
constexpr int SaveText = 7010267;

std::string FileNameOfNow() {
    const CalendarTime now = Clock::LocalTime();
    // Each part is padded with zeros, so 07:08:09 ends the name in 070809 and names sort by time.
    return fmt::format("{:04}{:02}{:02}{:02}{:02}{:02}.png", now.year, now.month, now.day, now.hour, now.minute,
                       now.second);
}

/// The room is shown in a panel, which no camera sees. So this is the screen, less what lies above the panels.
std::shared_ptr<const Picture> TakePhoto() {
    std::vector<Ref<UI::Widget>> above = UI::Root::Instance().Children();
    // Views that are already invisible drop out of the list here. Otherwise the last loop would
    // show them after the photo.
    std::erase_if(above, [](const auto& view) { return view->SortingOrder() == 0 || !view->IsVisible(); });
    for (const auto& view : above) view->SetVisible(false);
    const auto photo = Snapshot::OfScreen();
    for (const auto& view : above) view->SetVisible(true);
    return photo;
}

}  // namespace

// The photo comes before `SetContent`, so the window's own panel is not in it.
ScreenShotWindow::ScreenShotWindow() : _screenShot(TakePhoto()) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
    // A phone's answer about the permission ends the window, and writes no file either way.
    subscriptions_.Add(GameEventType::ScreenShot_HaveAccesso, Bind(this, &ScreenShotWindow::Hide));
    subscriptions_.Add(GameEventType::ScreenShot_NoPermission, Bind(this, &ScreenShotWindow::Hide));
}

void ScreenShotWindow::OnInit() {
    RequireChild(Content(), "m_ScreenShotSave")->OnClick().Set(Bind(this, &ScreenShotWindow::SaveScreenShotClick));
    RequireChild<UI::Text>(Content(), "ScreenShotSaveText")->SetText(CommonMethods::ClientString(SaveText));
}

void ScreenShotWindow::SetData() {
    const auto image = RequireChild<UI::Loader>(Content(), "m_ScreenShotImage");
    if (!image || !_screenShot) return;
    image->SetPicture(_screenShot);
    const Vec2 size = image->ContentSize();
    // The height follows from the width and the picture's proportions: a picture of 1200 by 900 in
    // a loader 600 wide gets 900 * 600 / 1200 = 450.
    image->SetHeight(size.y * image->Width() / size.x);
}

void ScreenShotWindow::SaveScreenShotClick() {
    const std::string filename = FileNameOfNow();
    // The result must stand before `Hide`, since `OnHide` picks its tip by it. Only a file that
    // was written is announced to the picture library.
    _isSave = PictureFolder::Save(_screenShot.get(), filename);
    if (_isSave) Service<PictureLibrary>().Announce(PictureFolder::Path() + "/" + filename);
    Hide();
}

void ScreenShotWindow::OnHide() {
    // Closing without saving also ends here, with the tip that nothing was saved.
    CommonMethods::ShowMiddleTips(_isSave ? SavedTip : NotSavedTip);
    Raise(GameEventType::ScreenShot_ShowHiddenUI);
}

void ScreenShotWindow::OnDestroy() {
    subscriptions_.RemoveAll();
    _screenShot = nullptr;
}

}  // namespace Game

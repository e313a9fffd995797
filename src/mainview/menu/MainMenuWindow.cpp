/*
 * Fills the menu from one table of entries and slides it between the right edge of the screen and
 * a place just beyond it. isOpen_ tells which way it is bound, and slide_ holds the one tween that
 * takes it there. An entry closes it in one of two ways: PlayHide only slides it out and keeps it
 * for ReOpen, while Hide also ends the window. Both slides finish in OnSlidOut, which tells them
 * apart by IsHiding.
 */
#include "mainview/menu/MainMenuWindow.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "core/ui/idle/MainViewIdle.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/app/Screen.h"
#include "engine/ui/Ui.h"
#include "services/HelpShiftTools.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = MainMenuWindow;
using enum RedDotType;

constexpr int TitleText = 7010457;
constexpr double SlideInSeconds = 0.2, SlideOutSeconds = 0.1;

void ClearRedDot(RedDotType type) {
    RedDotManager::Instance().SetRedDotData(type, false);
}

}  // namespace

// The array is static because the buttons keep pointers to its entries. An entry may name several
// red dot types, which share the one dot on its button.
std::span<const MainMenuWindow::Entry> MainMenuWindow::Entries() {
    static const Entry All[] = {
        {"btn_personalInfo", 7010039, {User_PersonalInfo}, &Self::OnPersonalInfoBtnClick},
        {"btn_package", 7010044, {User_Package}, &Self::OnPackageBtnClick},
        {"btn_set", 7010072, {User_Set}, &Self::OnSetBtnClick},
        {"btn_mail", 7010073, {User_Mail}, &Self::OnMailBtnClick},
        {"btn_rwda", 7010285, {ClothesCollect}, &Self::OnCharacterFileBtnClick},
        {"btn_pdjy", 7010074, {User_Memories}, &Self::OnMemoriesBtnClick},
        {"btn_files", 7010038, {User_CharacterFile_Character, User_CharacterFile_Story}, &Self::OnFilesBtnClick},
        {"btn_shop", 7010071, {User_Shop}, &Self::OnShopBtnClick},
    };
    return All;
}

MainMenuWindow::MainMenuWindow(const std::string& packageName) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, packageName));
    if (!Content()) return;
    for (const Entry& entry : Entries()) {
        const auto button = RequireChild<UI::Button>(Content(), entry.button);
        button->OnClick().Set(Bind(this, &Self::OnEntryClick, &entry));
        const auto& dot = redDots_.emplace_back(MakeOwn<RedDotItem>());
        dot->SetComponent(RequireChild<UI::Component>(button, "m_reddot"));
        dot->SetData(entry.redDots);
    }
    _maskGraph = RequireChild(Content(), "mask_bg");
    _maskGraph->OnClick().Set(Bind(this, &Self::OnClickMaskClose));
    RefreshSettings();
    subscriptions_.Add(Event::UICommon_SwitchingLanguage, Bind(this, [this](int) { RefreshSettings(); }));

    // Taken before the first fit widens the window. Later fits start from this width again, so
    // repeated resizes do not add up.
    authoredWidth_ = Width();
    FitToScreen();
    Screen::OnResize().Add(Bind(this, &Self::FitToScreen));
    MainViewIdle::SoloHold().Take(this);
}

void MainMenuWindow::OnDestroying() {
    subscriptions_.RemoveAll();
    CommonMethods::ClearViewList(redDots_);
    Window::OnDestroying();
}

// Entries hold text ids instead of texts, so a change of language needs only a new look-up.
void MainMenuWindow::RefreshSettings() {
    RequireChild<UI::Text>(Content(), "title")->SetText(CommonMethods::ClientString(TitleText));
    for (const Entry& entry : Entries()) {
        RequireChild<UI::Button>(Content(), entry.button)->SetTitle(CommonMethods::ClientString(entry.title));
    }
}

void MainMenuWindow::FitToScreen() {
    // A hide under way waits for its slide to reach OnSlidOut. Killing that slide here would leave
    // the window half closed.
    if (IsHiding()) return;
    const UI::Root& root = UI::Root::Instance();
    const Rect safe = root.SafeArea();
    // Wider by what a notch covers, so that the buttons stay beside it.
    SetSize({authoredWidth_ + root.Width() - safe.x - safe.width, root.Height()});
    // A resize jumps to the end of the slide. Since the killed tween no longer reaches OnSlidOut,
    // the next line hides a menu that was on its way out.
    slide_.Kill();
    SetVisible(isOpen_);
    SetPosition({root.Width() - (isOpen_ ? Width() : 0), 0});
    // It slides with the menu, and covers the screen all the way.
    _maskGraph->SetPosition({-root.Width(), 0});
    // Positions count from the menu's own left edge. On a screen 1000 wide, a menu of 300 stands
    // at 700 when open, and the mask spans -300 to 1000; slid out to 1000, it spans 0 to 1300.
    _maskGraph->SetSize(root.Size() + Vec2{Width(), 0});
}

void MainMenuWindow::ReOpen() {
    // A hide under way has to be called back through Show; a menu that merely waits off the screen
    // never left the stage and needs only the slide.
    IsHiding() ? Show() : PlayShow();
}

void MainMenuWindow::PlayShow() {
    isOpen_ = true;
    SetVisible(true);
    _maskGraph->SetVisible(true);
    // Also drops the OnSlidOut of a slide outwards, which would otherwise hide the menu as it
    // comes in.
    slide_.Kill();
    slide_ = UI::TweenX(this, UI::Root::Instance().Width() - Width(), SlideInSeconds).WithEase(Ease::QuadIn);
}

void MainMenuWindow::PlayHide() {
    // Falls at the start of the slide, not at its end, so OnEntryClick refuses taps while the menu
    // is still visible.
    isOpen_ = false;
    _maskGraph->SetVisible(false);
    slide_.Kill();
    slide_ = UI::TweenX(this, UI::Root::Instance().Width(), SlideOutSeconds)
                 .WithEase(Ease::QuadOut)
                 .OnComplete(Bind(this, &Self::OnSlidOut));
}

void MainMenuWindow::OnSlidOut() {
    // Finishing a hide leads to OnHide, which disposes the window. After a bare PlayHide it only
    // turns invisible.
    IsHiding() ? HideImmediately() : SetVisible(false);
}

// On its way out it opens nothing more, so a double tap counts once.
void MainMenuWindow::OnEntryClick(const Entry* entry) {
    if (isOpen_) (this->*entry->handler)();
}

void MainMenuWindow::OnPersonalInfoBtnClick() {
    PlayHide();
    Raise(Event::User_BuildUserMediator);
    Raise(Event::User_ShowUserInfoWindow);
    ClearRedDot(User_PersonalInfo);
}

void MainMenuWindow::OnSetBtnClick() {
    PlayHide();
    Raise(Event::UICommon_ShowSettingsWindow);
    ClearRedDot(User_Set);
}

void MainMenuWindow::OnPackageBtnClick() {
    Hide();
    Raise(Event::Backpack_BuildBackpackMediator);
    ClearRedDot(User_Package);
}

// This handler and the next two leave their red dots as they are.
void MainMenuWindow::OnCharacterFileBtnClick() {
    Hide();
    Raise(Event::UI_ShowClothesCollectView);
}

void MainMenuWindow::OnMemoriesBtnClick() {
    Hide();
    Raise(Event::Memories_BuildMemoriesMediator);
}

void MainMenuWindow::OnFilesBtnClick() {
    Hide();
    Raise(Event::CharacterFile_BuildCharacterFileMediator);
}

void MainMenuWindow::OnShopBtnClick() {
    Hide();
    FirebasePoint::ShopGoShop("main");
    Raise(Event::Shop_BuildShopMediator, GoodsType::RechargeGoods);
    FirebasePoint::ShowShopGold("main");
    ClearRedDot(User_Shop);
}

// The one entry that does not close the menu: isOpen_ stays true, and the other entries can still
// be pressed.
void MainMenuWindow::OnMailBtnClick() {
    HelpShiftTools::Instance().ShowTalkAblout();
}

void MainMenuWindow::OnClickMaskClose() {
    if (slide_.IsRunning()) return;  // the second half of a double tap on its button
    Hide();
    // Raised only when the mask closes the menu, because then no panel follows and the main view
    // is on top again.
    Raise(Event::MainView_MainViewMediatorTheTop);
}

}  // namespace Game

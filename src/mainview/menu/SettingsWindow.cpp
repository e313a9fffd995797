/*
 * Fills the settings popup and turns its clicks into settings changes, events or another window.
 * OnInit wires the buttons and writes the captions, and ShowTexts runs again whenever the language
 * switches. A button that leads to another window does not open it directly: MakeWayFor notes the
 * event and hides this window, and OnGone raises it. Signing out goes through a question box
 * first.
 */
#include "mainview/menu/SettingsWindow.h"

#include "core/audio/AudioManager.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"
#include "mainview/menu/SetLanguageWindow.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int TitleText = 7010072;
constexpr int NoticeText = 7010015;
constexpr int SignOutQuestionText = 7010028;
// Each name must be a button in the panel, because ShowTexts looks every one up with RequireChild.
// The language button is absent, as its title depends on the current language.
constexpr std::pair<const char*, int> Titles[] = {
    {"btn_music", 7010112},     {"btn_sound", 7010113}, {"btn_ts", 7010114},
    {"btn_bindphone", 7010013}, {"btn_lxkf", 7010017},  {"btn_quit", 7010141},
};

void ToggleMusic() {
    AudioManager::Instance().SetMusicMute(!PlayerSettingInfo::MusicMute());
}

void ToggleSound() {
    AudioManager::Instance().SetSoundMute(!PlayerSettingInfo::SoundMute());
}

void ShowLanguages() {
    Raise(Event::UICommon_ShowSetLanguageWindow);
}

void SignOut() {
    Raise(Event::MainView_CloseMainViewMediator);
    Raise(Event::SwitchScene_SwitchToLoginScene);
    PlayerBaseInfo::BindPhone({});
    PlayerMatchInfo::SetInstanceLevelID(1);  // only ever raises the level
}

}  // namespace

SettingsWindow::SettingsWindow() {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
}

void SettingsWindow::OnInit() {
    const auto button = [&](std::string_view name) { return RequireChild<UI::Button>(Content(), name); };
    SetCloseButton(button("closeButton"));
    // Selected means audible, so the stored mute flag is inverted here.
    button("btn_music")->SetSelected(!PlayerSettingInfo::MusicMute());
    button("btn_sound")->SetSelected(!PlayerSettingInfo::SoundMute());
    button("btn_music")->OnClick().Set(Bind(&ToggleMusic));
    button("btn_sound")->OnClick().Set(Bind(&ToggleSound));
    button("btn_languageType")->OnClick().Set(Bind(&ShowLanguages));
    button("btn_bindphone")
        ->OnClick()
        .Set(Bind(this, &SettingsWindow::MakeWayFor, &Event::UICommon_ShowBindPhoneWindow));
    button("btn_lxkf")
        ->OnClick()
        .Set(Bind(this, &SettingsWindow::MakeWayFor, &Event::UICommon_ShowContactServicesWindow));
    button("btn_quit")->OnClick().Set(Bind(this, &SettingsWindow::OnQuitClick));

    // Only a server could answer the form; a number that is linked already is worth seeing all the same.
    const bool showsPhone = PlayerBaseInfo::HasAccount() || PlayerBaseInfo::HadBindPhone();
    Content()->GetController("phone")->SetPage(showsPhone ? "shown" : "hidden");

    ShowTexts();
    // The event's argument is ignored and ShowTexts asks for the current language itself, so the
    // setting has to change before the event is raised.
    subscriptions_.Add(Event::UICommon_SwitchingLanguage, Bind(this, [this](int) { ShowTexts(); }));
}

void SettingsWindow::ShowTexts() {
    RequireChild<UI::Text>(Content(), "title_txt")->SetText(CommonMethods::ClientString(TitleText));
    for (const auto& [name, text] : Titles) {
        RequireChild<UI::Button>(Content(), name)->SetTitle(CommonMethods::ClientString(text));
    }
    const auto language = RequireChild<UI::Button>(Content(), "btn_languageType");
    language->SetTitle(
        CommonMethods::ClientString(SetLanguageWindow::NameOf(PlayerSettingInfo::CurrentLanguageType())));
    RequireChild<UI::Text>(language, "caption")->SetText(CommonMethods::ClientString(SetLanguageWindow::TitleText));
}

// Only the pointer is kept until OnGone, so the event must outlive this window. It is stored
// before Hide so that OnGone finds it however soon that runs.
void SettingsWindow::MakeWayFor(const GameEvent<>* window) {
    nextWindow_ = window;
    Hide();
}

// The question opens before this window hides, so it is already requested when OnGone announces
// the close. nextWindow_ stays null on this path.
void SettingsWindow::OnQuitClick() {
    PopupManager::Instance().ShowCommonBoxWindow(NoticeText, CommonMethods::ClientString(SignOutQuestionText),
                                                 /*hasCancel=*/true, Bind(&SignOut));
    Hide();
}

// In this order: the menu stays away when it finds the next window open.
void SettingsWindow::OnGone() {
    // Null after the close button or the quit question; then only the close is announced.
    if (nextWindow_) Guard([&] { Raise(*nextWindow_); });
    Raise(Event::UICommon_CloseWindowPanel, NAME);
}

}  // namespace Game

/*
 * Shows one character file at a time and lets the player change the character in a drawer.
 * InitComplete fills the drawer and selects the first file. A chosen character goes through
 * SwitchCurCharacterInfoData, which refills the facts, rebuilds the page buttons and ends in
 * SwitchHistoryInfo; a click on a page goes straight to the latter. There the page is reported to
 * the proxy as seen and the red dots are drawn anew. Rows are matched to data by position alone:
 * characters_ runs parallel to the proxy's file list, pages_ to the file's storyUnlockId.
 */
#include "story/files/CharacterFileMediator.h"

#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/FirstOpening.h"
#include "engine/ui/Ui.h"
#include "story/files/CharacterFileProxy.h"
#include "world/RoleAndNPCUtils.h"

namespace Game {
namespace {

using Self = CharacterFileMediator;
using File = CharacterFileConfig;

constexpr int TitleText = 7010038, IdentityText = 7010167;
constexpr double PortraitSeconds = 0.15;

// Ties a caption and a value on the panel to one column of the file. The column is a pointer to
// member, so a single loop can fill the values whatever file is shown.
struct Fact {
    const char* caption;
    int captionText;
    const char* value;
    std::string File::* column;
};
constexpr Fact Facts[] = {{"age", 7010162, "m_ageCom", &File::age},
                          {"brith", 7010163, "m_brithCom", &File::birthday},
                          {"heigh", 7010164, "m_heighCom", &File::high},
                          {"likefood", 7010165, "m_likeFoodCom", &File::lovefood},
                          {"hitfood", 7010166, "m_hateFoodCom", &File::hatefood}};

// Indexed by the page number, which starts at 0: page 0 reads story1, page 7 reads story8.
constexpr std::string File::* Stories[] = {&File::story1, &File::story2, &File::story3, &File::story4,
                                           &File::story5, &File::story6, &File::story7, &File::story8};

}  // namespace

void CharacterFileMediator::GetMediatorData() {
    proxy_ = MediatorFacadeHelper::GetProxy<CharacterFileProxy>(CharacterFileProxy::NAME);
}

void CharacterFileMediator::GetUIElement() {
    frame_ = PanelCommonBase::On(Child<UI::Component>("frame"), TitleText,
                                 Bind(this, [] { Raise(GameEventType::CharacterFile_CloseCharacterFileMediator); }));

    const auto portrait = Child("m_character");
    // Parks the portrait one width to the left of its parent's origin; InitComplete slides it in
    // from there.
    portrait->SetX(-portrait->Width());
    for (const Fact& fact : Facts)
        Child<UI::Label>(fact.caption)->SetTitle(CommonMethods::ClientString(fact.captionText));
    Child<UI::Text>("m_identity")->SetText(CommonMethods::ClientString(IdentityText));
    pageList_ = Child<UI::List>("m_histoyList");
    pageList_->OnRowClick().Set(Bind(this, [this](const UI::List::Row&) { SwitchHistoryInfo(); }));

    drawer_ = Child<UI::Component>("characterCom");
    characterList_ = RequireChild<UI::List>(drawer_, "m_characterList");
    characterList_->OnRowClick().Set(Bind(this, [this](const UI::List::Row&) { OnCharacterClick(); }));
    const auto open = RequireChild<UI::Component>(drawer_, "m_openBtn");
    open->OnClick().Set(Bind(this, &Self::SetDrawerOpen, true));
    RequireChild(drawer_, "m_closeBtn")->OnClick().Set(Bind(this, &Self::SetDrawerOpen, false));
    Child("m_comMask")->OnClick().Set(Bind(this, &Self::SetDrawerOpen, false));
    Child("m_comMask")->SetVisible(false);
    drawerDot_ = MakeOwn<RedDotItem>();
    drawerDot_->SetComponent(RequireChild<UI::Component>(open, "m_reddot"));
    drawerDot_->SetData({RedDotType::User_CharacterFile_Character, RedDotType::User_CharacterFile_Story});
}

void CharacterFileMediator::InitComplete() {
    CheckOpenBeginnerTutorial(NAME);
    // The target is half of what the screen has beyond the design width: at 200 units more the
    // portrait stops at 100, at exactly the design width at 0.
    UI::TweenX(Child("m_character"), (UI::Root::Instance().Width() - UI::Root::DesignSize.x) / 2, PortraitSeconds);
    ShowCharacterList();
}

void CharacterFileMediator::OnDestoryView() {
    CommonMethods::ClearViewList(characters_);
    CommonMethods::ClearViewList(pages_);
    drawerDot_->OnDestoryComponent();
    frame_->OnDestoryComponent();
}

// The mask's visibility doubles as the drawer's state. A call that asks for the state already
// reached returns before it touches a transition, so closing a closed drawer plays nothing.
void CharacterFileMediator::SetDrawerOpen(bool open) {
    const auto mask = Child("m_comMask");
    if (mask->IsVisible() == open) return;
    mask->SetVisible(open);
    // The opposite movement may still be running when the player changes their mind; it is stopped
    // so that the two don't pull at the drawer together.
    if (const auto other = drawer_->GetTransition(open ? "close" : "open")) other->Stop();
    UI::Play(drawer_->GetTransition(open ? "open" : "close"));
}

void CharacterFileMediator::ShowCharacterList() {
    // With no files there is no row to select, and the at() in SwitchCurCharacterInfoData would
    // throw.
    if (proxy_->CharacterFileCfgs().empty()) return;
    CommonMethods::ClearViewList(characters_);
    characterList_->ReturnAllRows();
    for (const std::shared_ptr<const File> file : proxy_->CharacterFileCfgs()) {
        const auto& character = characters_.emplace_back(MakeOwn<CharactorItemView>());
        character->SetComponent(characterList_->AddRow());
        character->SetData(*file, CharacterFileProxy::GetUnlockState(file->fileUnlockId));
    }
    // The selection is set first because SwitchCurCharacterInfoData takes no argument and reads it
    // back from the list.
    characterList_->SetSelectedIndex(0);
    SwitchCurCharacterInfoData();
}

void CharacterFileMediator::OnCharacterClick() {
    SetDrawerOpen(false);
    SwitchCurCharacterInfoData();
}

void CharacterFileMediator::SwitchCurCharacterInfoData() {
    // The row's index serves as the file's index, which holds because ShowCharacterList adds one
    // row per file in the proxy's order. The file is kept in file_, so later clicks on pages need
    // not look it up again.
    file_ = proxy_->CharacterFileCfgs().at(characterList_->SelectedIndex());
    Child<UI::Text>("m_name")->SetVariables(RoleAndNPCUtils::GetTemplateVarsToText());
    Child<UI::Text>("m_name")->SetText(file_->characterName);
    Child<UI::Text>("m_sf")->SetText(file_->position);
    // The dereference binds tighter than the member access, so this reads the chosen column of the
    // file that file_ points to.
    for (const Fact& fact : Facts) Child<UI::Label>(fact.value)->SetTitle(*file_.*fact.column);
    Child<UI::Loader>("m_character")->SetAddress("ui://Panel_CharacterFile/" + file_->image);

    CommonMethods::ClearViewList(pages_);
    pageList_->ReturnAllRows();
    // The number of unlock tasks decides how many pages there are, not the number of story texts
    // that are filled in.
    for (int page = 0; page < std::ssize(file_->storyUnlockId); ++page) {
        const auto& button = pages_.emplace_back(MakeOwn<CharactorStoryItemView>());
        button->SetComponent(pageList_->AddRow());
        button->SetData(page);
    }
    // An index of -1 means that nothing is selected; SwitchHistoryInfo then leaves text and tip
    // empty and hides the lock.
    pageList_->SetSelectedIndex(pages_.empty() ? -1 : 0);
    // The new rows are laid out before the scroll position is reset, so that the reset applies to
    // them and not to the previous character's pages.
    pageList_->LayOutNow();
    pageList_->SetScrollPosition(0);
    SwitchHistoryInfo();
}

// Fills either the text or the tip, never both. With unlock tasks 0, 31 and 32, page 0 shows
// story1 at once, while page 2 shows the tip for task 32 until that is finished and story3
// afterwards.
void CharacterFileMediator::SwitchHistoryInfo() {
    const int page = pageList_->SelectedIndex();
    std::string text, tip;
    if (page >= 0) {
        if (const int task = file_->storyUnlockId.at(page); !CharacterFileProxy::GetUnlockState(task)) {
            tip = CommonMethods::UnlockTip(task);
        } else if (page < std::ssize(Stories)) {
            text = *file_.*Stories[page];
        }
    }
    RequireChild<UI::Text>(Child<UI::Component>("m_historyCom"), "title")->SetText(text);
    Child<UI::Text>("m_unlockTips")->SetText(tip);
    Child("lock")->SetVisible(!tip.empty());
    // The page is struck from the proxy's notes before the dots are refreshed, since
    // RefreshRedDots reads those same notes.
    proxy_->RefrenshUnlockDict(file_->id, page);
    RefreshRedDots();
}

void CharacterFileMediator::RefreshRedDots() {
    for (int i = 0; i < std::ssize(characters_); ++i) {
        characters_[i]->SetRedDotVisible(proxy_->HasUnseenPages(proxy_->CharacterFileCfgs().at(i)->id));
    }
    for (int page = 0; page < std::ssize(pages_); ++page) {
        pages_[page]->SetRedDotVisible(proxy_->IsUnseen(file_->id, page));
    }
}

}  // namespace Game

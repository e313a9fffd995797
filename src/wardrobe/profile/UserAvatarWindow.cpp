#include "wardrobe/profile/UserAvatarWindow.h"

#include "config/WardrobeTables.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/MakeWindow.h"
#include "core/ui/UIManager.h"
#include "economy/TopFixedItem.h"
#include "engine/io/Clipboard.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "wardrobe/NamedWindow.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = UserAvatarWindow;

constexpr int TitleText = 7010039;
constexpr int NicknameText = 7010076;
constexpr int CopiedText = 7010030;
constexpr std::pair<const char*, int> Titles[] = {
    {"btn_avatarswitch", 7010077}, {"btn_frameswitch", 7010078}, {"btn_copy", 7010075}};

constexpr double FadeSeconds = 0.15;
constexpr double ReturnSeconds = 0.25;

template <class Table>
std::string PictureIn(int id) {
    const auto row = Table::Instance().GetConfigByID(id);
    if (!row) Console::Error("The {} table has no row {}", Table::Name, id);
    return row ? "ui://Panel_UserView/" + row->resName : std::string();
}

void CopyUserId() {
    Clipboard::SetText(PlayerBaseInfo::UserID());
    CommonMethods::ShowMiddleTips(CopiedText);
}

void HideAddButtons() {
    TopFixedItem::Instance().ShowAddBtn(false, false, false);
}

}  // namespace

UserAvatarWindow::UserAvatarWindow(const std::string& packageName) {
    SetName(NAME);
    SetContent(UIManager::Instance().CreateUIPanel(NAME, packageName));
}

void UserAvatarWindow::OnInit() {
    const Ref<UI::Component> view = Content();
    MakeFullSize();
    SetPivot({0.5f, 0.5f});
    CloseButton().As<UI::Button>()->SetTitle(CommonMethods::ClientString(TitleText));
    RequireChild<UI::Text>(view, "m_nickTitle")->SetText(CommonMethods::ClientString(NicknameText));
    for (const auto& [button, text] : Titles) {
        RequireChild<UI::Button>(view, button)->SetTitle(CommonMethods::ClientString(text));
    }
    RequireChild(view, "btn_copy")->OnClick().Set(Bind(&CopyUserId));
    RequireChild(view, "btn_rename")->OnClick().Set(Bind(this, &Self::OnRenameClick));

    _avatars = MakeOwn<AvatarChoice>(RequireChild<UI::List>(view, "m_avatarList"),
                                     RequireChild<UI::Loader>(view, "m_avatarLoader"), &PictureIn<AvatarCfgManager>,
                                     Event::User_SetUserAvatar);
    _frames = MakeOwn<AvatarChoice>(RequireChild<UI::List>(view, "m_frameList"),
                                    RequireChild<UI::Loader>(view, "m_avatarframe"), &PictureIn<AvatarFrameCfgManager>,
                                    Event::User_SetUserAvatarFrame);
    _panelBase = MakeOwn<PanelCommonBase>();
    _panelBase->SetComponent(RequireChild<UI::Component>(view, "frame"));
    _tempFB = MakeOwn<FairyBase>(NAME);
    _tempFB->PanelView = view;
}

void UserAvatarWindow::InitComplete(bool setTopFixedCom) {
    if (setTopFixedCom) {
        TopFixedItem::Instance().AttachToView(
            {RequireChild<UI::Graph>(Content(), "m_fixedItemPos"), _tempFB, Bind(&HideAddButtons)});
        HideAddButtons();
    }
    Content()->GetController("account")->SetPage(PlayerBaseInfo::HasAccount() ? "known" : "none");
    RequireChild<UI::Label>(Content(), "m_idCom")->SetTitle(PlayerBaseInfo::UserID());
    RequireChild<UI::Label>(Content(), "m_nicknameCom")
        ->SetTitle(PlayerBaseInfo::GetRoleName(NamedWindow::RoldId).value_or(""));
    _avatars->Fill(PlayerAvatarInfo::UserAvatarDatas(), PlayerAvatarInfo::AvatarId());
    _frames->Fill(PlayerAvatarInfo::UserAvatarFrameDatas(), PlayerAvatarInfo::AvatarFrameId());
}

void UserAvatarWindow::OnRenameClick() {
    SetTouchable(false);
    KillTweens(this);
    UI::TweenScale(this, {0.8f, 0.8f}, FadeSeconds);
    UI::TweenAlpha(this, 0.3f, FadeSeconds).OnComplete(Bind(this, &Self::ShowNamedWindow));
}

void UserAvatarWindow::ShowNamedWindow() {
    SetVisible(false);
    if (_namedWindow) return;
    _namedWindow = MakeWindow<NamedWindow>();
    if (!_namedWindow) return OnNamedWindowClosed();
    _namedWindow->SetData(ResourceType::Diamond, 100);
    _namedWindow->RemovedFromStage().Add(Bind(this, &Self::OnNamedWindowClosed));
    PopupManager::AddPopUp(_namedWindow, /*modal=*/true, /*addClose=*/true, /*center=*/true);
}

void UserAvatarWindow::OnNamedWindowClosed() {
    DestroyNamedWindow();
    SetVisible(true);
    SetTouchable(true);
    SetAlpha(1);
    SetScale({0.9f, 0.9f});
    UI::TweenScale(this, {1, 1}, ReturnSeconds).WithEase(Ease::BackInOut);
    InitComplete(false);
}

void UserAvatarWindow::DestroyNamedWindow() {
    if (_namedWindow) _namedWindow->RemovedFromStage().Remove(Bind(this, &Self::OnNamedWindowClosed));
    TearDown(_namedWindow);
}

void UserAvatarWindow::DoHideAnimation() {
    HideImmediately();  // the mediator disposes it
    Raise(Event::User_CloseUserMediator);
    Raise(Event::UICommon_CloseWindowPanel, NAME);
}

void UserAvatarWindow::OnDestory() {
    DestroyNamedWindow();
    if (_panelBase) _panelBase->OnDestoryComponent();
    TopFixedItem::Instance().RemoveFormView(_tempFB);
}

}  // namespace Game

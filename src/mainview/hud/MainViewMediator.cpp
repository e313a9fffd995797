/*
 * Builds the display over the home world and keeps its buttons, glints, red dots and finger in
 * step with the player's data. GetMediatorData takes the level, GetUIElement finds the widgets and
 * makes the helpers, and InitComplete fills in what depends on them. OnDestoryView releases all
 * this, as a later build makes it anew. Entrances are first shown or hidden and then closed up in
 * their columns. The menu calls SetAway to clear the screen and bring the display back.
 */
#include "mainview/hud/MainViewMediator.h"

#include "config/SystemTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysPathDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/services/JumpAppstore.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "core/ui/UIManager.h"
#include "core/ui/reddot/RedDotItem.h"
#include "core/ui/reddot/RedDotManager.h"
#include "economy/TopFixedItem.h"
#include "engine/ui/Ui.h"
#include "mainview/FingerHint.h"
#include "mainview/hud/PowerGiftFlights.h"
#include "mainview/menu/WaitingMenu.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/RafflePeriod.h"
#include "userdata/StillToCome.h"

namespace Game {
namespace {

// LevelText is used while there are levels to come, NoMoreLevelsText after the last; both are
// formatted with the current level.
constexpr int LevelText = 7010451;
constexpr int NoMoreLevelsText = 7010460;
constexpr std::pair<const char*, int> Labels[] = {
    {"m_taskBtn", 7010452},     {"m_giftBtn", 7010453},     {"btn_ZBG", 7010259},     {"m_btnGoldRaffle", 7010455},
    {"m_evaluateBtn", 7010456}, {"m_btnRaffle", 7010345},   {"btn_furnish", 7010309}, {"btn_sp", 7010258},
    {"m_freeGold", 7010333},    {"m_yurbeladBtn", 7010234},
};

/// The buttons that come with the end of a story, and their rows in the icon table.
constexpr std::pair<const char*, int> StoryEntrances[] = {{"btn_furnish", 1001}, {"btn_sp", 1002}};

/// The entrances at either side, most of which go in time, and the pixels from one to the next.
constexpr const char* LeftColumn[] = {"m_yurbeladBtn", "m_giftBtn", "m_freeGold"};
constexpr float LeftColumnStep = 184;
constexpr const char* RightColumn[] = {"btn_ZBG", "m_btnRaffle", "m_btnGoldRaffle", "m_evaluateGroup"};
constexpr float RightColumnStep = 168;

/// Whether something new comes with this level.
bool IsAnnouncedLevel(int level) {
    const auto row = StuffCfgManager::Instance().GetConfigByID(SysStuffIdDefine::MATCH_BASE2);
    if (!row) return false;
    const int announced[] = {row->config1, row->config2, row->config3, row->config4};
    // The row holds instance ids, not plain levels: level 20 is looked for as 100020. The sum is
    // made in 64 bits so that a large level cannot overflow.
    return std::ranges::count(announced, std::int64_t{level} + SysConfigDefine::MATCH_INSTANCE_ID_BASE) > 0;
}

// The button must have the holder, but the effect itself may be missing. Users of the result
// therefore test it before they touch it.
Ref<UI::Wrapper> ShowGlint(const char* effect, const Ref<UI::Component>& button, const char* holder) {
    return ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, effect), RequireChild<UI::Graph>(button, holder),
                          /*destoryCache=*/true);
}

// A free function, so that the callback given to TopFixedItem holds nothing of this view.
void ShowPlusButtons() {
    TopFixedItem::Instance().ShowAddBtn(true, true, true);
}

}  // namespace

MainViewMediator::MainViewMediator() : FairyBase(NAME, /*reverseChange=*/true) {}

MainViewMediator::~MainViewMediator() = default;

void MainViewMediator::GetMediatorData() {
    // Read once for each build: the level button and the red dots use this copy, so both speak of
    // the same level.
    _currentLevel = PlayerMatchInfo::CurrentLevelId();
    _isShowTaskWindow = _bShowingDiamondEx = false;
    SetDataComplete();
}

void MainViewMediator::GetUIElement() {
    UIManager::Instance().LoadPackageAsset(HeadPackageName);
    PanelView->SetTouchable(true);
    // Noted before the steps below can move any child, so that it holds the order in which the
    // panel came.
    authoredOrder_ = PanelView->Children();
    buttons_ = HudSlide(PanelView->GetTransition("hidenAnim"));
    top_ = HudSlide(PanelView->GetTransition("topHidenAnima"));
    menuButton_ = HudSlide(PanelView->GetTransition("menuBtnAnima"));
    // SetAway moves the other three slides and leaves this one alone.
    head_ = HudSlide(PanelView->GetTransition("hideHead"));

    MainViewMediatorSwitchInterfaceUI();
    // The raffle buttons are only shown or hidden here. Their column is closed up in InitComplete,
    // once the evaluation group below them is settled too.
    ShowEntrance("m_btnRaffle", RafflePeriod::WithinPeriod());
    ShowEntrance("m_btnGoldRaffle", RafflePeriod::CanGoldRaffle());
    ShowLeftColumn();
    ShowStoryEntrances();
    Child("m_mask")->SetVisible(false);
    BindButtons(true);
    // Made before the finger, so SetAway has to bear a finger that does not exist yet.
    menu_ = MakeOwn<WaitingMenu>(PanelView, SetPackageName(), Bind(this, &MainViewMediator::SetAway));

    _taskBtnEffect = ShowGlint("icon_renwu_fx", Child<UI::Component>("m_taskBtn"), "m_taskBtnEffHolder");
    _levelBtnEffect = ShowGlint("btn_rukou_fx_new", Child<UI::Component>("m_levelBtn"), "m_levelBtnEffHolder");
    fingerHint_ = MakeOwn<FingerHint>(Child<UI::Graph>("m_gestrueHolder"));
    // Hidden before the tapping starts, so no tap is seen until something shows the finger.
    fingerHint_->SetShown(false);
    fingerHint_->StartTapping();
    powerGifts_ = MakeOwn<PowerGiftFlights>(Child("m_powerEndPos"), Child("m_taskBtn"));
}

void MainViewMediator::InitComplete() {
    SetReddotData();
    TopFixedItem::Instance().AttachToView({Child<UI::Graph>("m_fixedItemPos"), this, Bind(&ShowPlusButtons)});
    ShowPlusButtons();
    Raise(GameEventType::MainView_GetPlayerResourceInfo);
    Child("m_taskRedImg")->SetVisible(false);
    if (const auto login = UIManager::Instance().GetUIPanelByName("LoginViewMediator"); login && login->PanelView) {
        // Takes the login panel's place and so pushes it one up. With the login at 2 and this view
        // just opened at 3, they end as 3 and 2, and the login covers the view until it closes.
        UI::Root::Instance().SetChildIndex(PanelView, login->ViewIndex());
    }
    UpdateFrame();
    UpdateHead();
    Child("m_evaluateGroup")->SetVisible(JumpAppstore::IsPossible() && !PlayerBaseInfo::IsUserEvaluated());
    // Only at a build, so that no button moves under the finger that has just found an offer ended.
    CloseUp(RightColumn, RightColumnStep);

    // The panel that has covered it does not switch the idle watch on again.
    if (std::exchange(wasBuilt_, true)) {
        Raise(GameEventType::MainView_MainViewMediatorTheTop);
    }
}

void MainViewMediator::OnDestoryView() {
    BindButtons(false);
    // The menu goes before the slides are emptied, because it holds a callback to SetAway.
    menu_ = nullptr;
    TopFixedItem::Instance().RemoveFormView(this);
    CommonMethods::ClearViewList(redDots_);
    for (const auto& effect : {_taskBtnEffect, _levelBtnEffect}) {
        if (effect) effect->Dispose();
    }
    fingerHint_ = nullptr;
    RestoreUIWidgetIndex();
    buttons_ = top_ = menuButton_ = head_ = {};
    UIManager::Instance().RemovePackageAssets(HeadPackageName);
    // Last, since the end of a task may open anything.
    if (const auto gifts = std::exchange(powerGifts_, nullptr)) gifts->FinishAll();
}

void MainViewMediator::MainViewMediatorSwitchInterfaceUI() {
    for (const auto& [button, text] : Labels) Child<UI::Button>(button)->SetTitle(CommonMethods::ClientString(text));
    const int levelText = StillToCome::Levels() > 0 ? LevelText : NoMoreLevelsText;
    Child<UI::Button>("m_levelBtn")->SetTitle(Format(CommonMethods::ClientString(levelText), _currentLevel));
}

void MainViewMediator::SetReddotData() {
    using enum RedDotType;
    // One dot can stand for several types, as m_userReddot does for nine. The widgets are bound
    // before any type is switched on below.
    const auto bind = [&](std::string_view label, std::vector<RedDotType> types) {
        const auto& dot = redDots_.emplace_back(MakeOwn<RedDotItem>());
        dot->SetComponent(Child<UI::Component>(label));
        dot->SetData(std::move(types));
    };
    bind("m_taskReddot", {Task_MainTask});
    bind("m_userReddot", {User_PersonalInfo, User_Memories, User_Package, User_Set, User_Mail, User_Shop,
                          ClothesCollect, User_CharacterFile_Character, User_CharacterFile_Story});
    bind("m_matchReddot", {Main_Match});
    bind("rp_sp", {RedDotType::ScenePackage});

    RedDotManager& dots = RedDotManager::Instance();
    // These two tests only switch a dot on. A dot that is already lit stays lit when the test
    // fails.
    if (IsAnnouncedLevel(_currentLevel)) dots.SetRedDotData(Main_Match, true);
    const auto& clothes = PlayerClothesInfo::ClothesData();
    if (clothes && !clothes->SuitRedDotLt.empty()) dots.SetRedDotData(ClothesCollect, true);
}

void MainViewMediator::UpdateHead() {
    const auto row = AvatarCfgManager::Instance().GetConfigByID(PlayerAvatarInfo::AvatarId());
    // With an unknown avatar the picture stays as it is; the same holds for the frame.
    if (!row) return;
    RequireChild<UI::Loader>(Child<UI::Component>("m_head"), "m_head")->SetAddress(IconRootPath + row->resName);
}

void MainViewMediator::UpdateFrame() {
    const auto row = AvatarFrameCfgManager::Instance().GetConfigByID(PlayerAvatarInfo::AvatarFrameId());
    if (row) Child<UI::Loader>("m_frame")->SetAddress(IconRootPath + row->resName);
}

void MainViewMediator::ShowEntrance(std::string_view button, bool isOpen) {
    const Ref<UI::Widget> entrance = Child(button);
    entrance->SetVisible(isOpen);
    entrance->SetTouchable(isOpen);
    // This red dot lies beside its button in the panel, not inside it, so it has to be hidden
    // separately.
    if (button == "btn_sp") Child("rp_sp")->SetVisible(isOpen);
}

void MainViewMediator::ShowLeftColumn() {
    ShowEntrance("m_yurbeladBtn", StillToCome::Yurbels() > 0);
    ShowEntrance("m_giftBtn", GiftBagPeriod::GiftBagCanPurchase());
    // Both entrances must be settled first, since closing up goes by what is visible. The third,
    // m_freeGold, keeps the state it has.
    CloseUp(LeftColumn, LeftColumnStep);
}

void MainViewMediator::CloseUp(std::span<const char* const> column, float step) {
    // The column starts where its first entry stands, even if that is hidden, so it must not be
    // empty. With the first at 300 and hidden, the left column puts the next two at 300 and 484.
    // Running it again gives the same places, because the first entry never leaves its own.
    float y = Child(column.front())->Y();
    for (const char* name : column) {
        const Ref<UI::Widget> entrance = Child(name);
        if (!entrance->IsVisible()) continue;
        entrance->SetY(y);
        y += step;
    }
}

void MainViewMediator::ShowStoryEntrances() {
    // All are closed first, so that a panel used again does not keep an entrance from an earlier
    // build.
    for (const auto& [button, iconId] : StoryEntrances) ShowEntrance(button, false);
    for (const int storyId : PlayerTaskInfo::FinishedStoryIdList()) ActiveSpBtnAndFrunishBtn(storyId);
}

void MainViewMediator::ActiveSpBtnAndFrunishBtn(int storyId) {
    for (const auto& [button, iconId] : StoryEntrances) {
        const auto row = iconCfgManager::Instance().GetConfigByID(iconId);
        // This never closes an entrance, so it can be called for one story after another in any
        // order. A missing row leaves its button as it was.
        if (row && row->unlockNum == storyId) ShowEntrance(button, true);
    }
}

void MainViewMediator::SetAway(bool away) {
    // Repeated requests cost little: each slide ignores a state it already has.
    for (HudSlide* slide : {&top_, &buttons_, &menuButton_}) slide->SetAway(away);
    for (const auto& effect : {_taskBtnEffect, _levelBtnEffect}) {
        // The glints go on or off at once, while the slides take their time.
        if (effect) effect->Content()->SetActive(!away);
    }
    // Coming back does not bring the finger out again; that needs a call of its own.
    if (away && fingerHint_) fingerHint_->SetShown(false);
}

}  // namespace Game

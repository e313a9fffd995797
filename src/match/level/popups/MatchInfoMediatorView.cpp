
/*
 * Fills the level-info popup with content. GetUIElement sets what does not depend on the level,
 * InitComplete starts the entry animation and shows the level number and the ad, and FillLists
 * follows a moment later with targets, helper rows and the first-pass reward. The kind of reward,
 * clothing or diamonds, is handed on to the win-streak display, which words itself accordingly.
 * GetUIWidgetByName gives other code access to a helper row by its index.
 */
#include "config/EconomyTables.h"
#include "config/SystemTables.h"
#include "config/WardrobeTables.h"
#include "core/resources/ResourceManager.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/anim/Skeleton.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/List.h"
#include "engine/ui/SkeletonLoader.h"
#include "engine/ui/Ui.h"
#include "match/level/popups/MatchInfoMediator.h"
#include "match/level/screen/ScreenParts.h"
#include "userdata/PlayerMatchInfo.h"

// What the level-info popup shows.
namespace Game {
namespace {

constexpr int MAX_BOMB_PROP_NUM = 3;
constexpr std::string_view PROPITEM_PREFIX = "PropItem_";
constexpr const char* PROPITEM_BEGINNER_HOLDER = "m_beginnerTutorialHolder";
// Child and icon names are built from the stage number, so higher stages are shown as this one.
constexpr int StreakStages = 3;
constexpr double FillDelaySeconds = 0.07;

constexpr int LevelPrefixTextId = 7010052;
constexpr int LevelSuffixTextId = 7010053;
constexpr int StartTextId = 7010056;
constexpr int ChooseHelpersTextId = 7010093;
constexpr int FreeHelperTextId = 7010206;
constexpr int TryAgainTextId = 7010217;
constexpr int StreakTextId = 7010334;
constexpr int HardLevelTextId = 7010336;

}  // namespace

void MatchInfoMediator::GetUIElement() {
    _bgMask = Child("m_bgMask");
    // Kept in a member so that the popup holds its own reference to the skeleton that the loader
    // shows.
    prizeGlow_ = ResourceManager::Instance().LoadResource<Skeleton>("Assets/Res/Prefabs/UI/PrizeGlow.skel");
    const auto glow = Child<UI::SkeletonLoader>("m_clothRewardSkeletonLoader");
    glow->SetSkeleton(prizeGlow_);
    // Without a player the glow is skipped and the popup opens all the same.
    if (glow->Player()) glow->Player()->Play(0, "shengzhang", false);
    SetCaption("m_levelTitleDiTxt", LevelPrefixTextId);
    SetCaption("m_levelTitleGuanTxt", LevelSuffixTextId);
    SetCaption("useprops", ChooseHelpersTextId);
    RequireChild<UI::Text>(Child<UI::Button>("m_adBtn"), "m_btntext")
        ->SetText(CommonMethods::ClientString(FreeHelperTextId));
}

void MatchInfoMediator::InitComplete() {
    HideAllOtherPanels();
    // Set before the animation starts, so that the helper rows take no taps while the popup comes
    // in.
    Child("m_matchPropsList")->SetTouchable(false);
    UI::Play(PanelView->GetTransition("m_showAnim"), Bind(this, &MatchInfoMediator::OnShown));
    ShowStartTitle();
    Child<UI::Text>("m_levelTitleTxt")->SetText(std::to_string(_matchProxy->CurrentLevelId()));
    // By then the module has also ended the streak of a level that is replayed.
    UI::Timers::After(FillDelaySeconds, Bind(this, &MatchInfoMediator::FillLists));
    // Once a start, an ad or a close has been accepted, the streak window must not open over a
    // popup that is on its way out.
    Child("m_descBtn")->OnClick().Set(Bind(this, [this] {
        if (!isDecided_) PopupManager::Instance().ShowWinStreakWindow();
    }));
    ShowAdInfo();
}

void MatchInfoMediator::ShowStartTitle() const {
    SetCaption("m_startBtn", _curShowType == MatchInfoType::Restart ? TryAgainTextId : StartTextId);
}

void MatchInfoMediator::FillLists() {
    targets_.Show(Child<UI::List>("m_targetList"), _matchProxy->OriginalCollectionDict(), /*bShowTickImg=*/true);

    const auto helpers = Child<UI::List>("m_matchPropsList");
    // Runs from the rows the list already holds up to three: an empty list gets indexes 0 to 2, a
    // list with one row gets 1 and 2, and a full one gets none.
    for (int index = helpers->ItemCount(); index < MAX_BOMB_PROP_NUM; ++index) {
        MatchBombPropItem& row = *_matchBombPropItems.emplace_back(MakeOwn<MatchBombPropItem>());
        row.SetComponent(helpers->AddRow());
        row.SetData(_matchProxy->LevelFileNumber(), index);
    }
    helpers->LayOutNow();
    ShowFirstPassReward();
}

// An id of 0 or less leaves the reward and the streak as they are. An id found in the clothes
// table is shown as clothing; any other id is shown as diamonds, with the amount taken from its
// row in the stuff table.
void MatchInfoMediator::ShowFirstPassReward() {
    const int rewardId = _matchProxy->Rewards().GetShowClothRewardID();
    if (rewardId <= 0) return;
    const auto clothes = ClothesCfgManager::Instance().GetConfigByID(rewardId);
    const auto icon = Child<UI::Loader>("m_clothImgLoader");
    const auto name = Child<UI::Text>("m_clothNameTxt");
    if (clothes) {
        icon->SetAddress(clothes_.AddressOf(rewardId, ClothesPictures::Size::Large));
        name->SetText(clothes->name);
    } else {
        const auto diamonds = UserResourceCfgManager::Instance().GetConfigByID(static_cast<int>(ResourceType::Diamond));
        icon->SetAddress(FairyItemBase::GetCommonResIcon(ResourceType::Diamond, /*bigIcon=*/true));
        name->SetText(diamonds ? diamonds->name : "");
        const auto row = StuffCfgManager::Instance().GetConfigByID(rewardId);
        // A missing row shows an amount of 0 and does not stop the popup.
        Child<UI::Text>("m_rewardNm")->Format(row ? row->config1 : 0);
    }
    PanelView->GetController("RewardType")->SetPage(clothes ? 0 : 1);
    Child("m_clothRewardGroup")->SetVisible(true);
    // A clothing reward is what marks the level as hard here.
    ShowWinStreakInfo(/*hard=*/clothes != nullptr);
}

void MatchInfoMediator::ShowWinStreakInfo(bool hard) const {
    if (PlayerMatchInfo::CheckIfEnteredInstance(PlayerMatchInfo::CurrentLevelId())) return;
    // A stage of 5 becomes 3 and so uses "m_stage3" and "stage_3".
    const int stage = std::min(_matchProxy->Rewards().GetCurWinStage(), StreakStages);
    // A hard level passes even at stage 0, because its caption and icon do not use the stage
    // number.
    if (!hard && stage <= 0) return;

    const std::string caption = hard ? "m_stageHard" : Format("m_stage{0}", stage);
    SetCaption(caption, hard ? HardLevelTextId : StreakTextId);
    Child(caption)->SetVisible(true);
    Child<UI::Loader>("m_StageIcon")
        ->SetAddress(ScreenParts::IconRootPath + (hard ? "stage_hard" : Format("stage_{0}", stage)));
    Child("WinStreakGroup")->SetVisible(true);
}

// Shows nothing without an offer, or below the level the offer asks for: with a premise of 10,
// level 9 has no ad and level 10 has one.
void MatchInfoMediator::ShowAdInfo() const {
    if (!_adItem || PlayerMatchInfo::CurrentLevelId() < _adItem->AdPremise()) return;
    // Page 1 is for an offer with views left, page 0 for one that is used up; the view count is
    // put on the button in both cases.
    PanelView->GetController("m_type")->SetPage(_adItem->HasViewsLeft() ? 1 : 0);
    const auto button = Child<UI::Button>("m_adBtn");
    _adItem.ShowViewsOn(button);
    if (const auto item = ItemsCfgManager::Instance().GetConfigByID(_adItem->AdParamId())) {
        RequireChild<UI::Loader>(button, "m_adicon")->SetAddress(GamePicture(item->icon));
    }
}

// Names without the prefix, and all names while there is no panel, go to the base class. A suffix
// that is not a number gives an empty reference, and so does an index without a row. What comes
// back is the holder inside the row, not the row itself.
Ref<UI::Widget> MatchInfoMediator::GetUIWidgetByName(std::string_view widgetName) const {
    if (!PanelView || !widgetName.starts_with(PROPITEM_PREFIX)) return FairyBase::GetUIWidgetByName(widgetName);
    const auto index = ParseInteger(widgetName.substr(PROPITEM_PREFIX.size()));
    if (!index) return {};
    const UI::List::Row row = Child<UI::List>("m_matchPropsList")->RowOf(*index);
    return row ? row->Child(PROPITEM_BEGINNER_HOLDER) : nullptr;
}

}  // namespace Game

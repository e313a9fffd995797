/*
 * Builds the in-level screen from its view, fills it from MatchProxy and keeps it in step with the
 * events of play. GetUIElement makes the parts that need just the view, InitComplete those that
 * need the level's data, and OnDestoryView lets go of both. Play itself waits for the loading
 * doors, whose completion event leads to GameStart. Two flags, IsShowEndingCheck and
 * _isClickContinueBtn, decide what a click to continue means at the moment. The position getters
 * and GetUIWidgetByName tell callers where things are on the screen.
 */
#include "match/level/MatchMediator.h"

#include <algorithm>

#include "core/ScreenAdapt.h"
#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/level/screen/FunctionRow.h"
#include "match/level/screen/MagicMeter.h"
#include "match/level/screen/Mascot.h"
#include "match/level/screen/MatchHelpfulPropItem.h"
#include "match/level/screen/MatchTargetItem.h"
#include "match/level/screen/ScreenParts.h"
#include "match/level/screen/StepCounter.h"

namespace Game {
namespace {

constexpr int HELPFUL_PROP_ITEM_NUM = 4;
constexpr std::string_view HELPFUL_PROP_ITEM_PREFIX = "HelpfulPropItem";
/// From the screen's edge to the middle of each cluster, clear of any cut-out.
constexpr float ClusterMargin = 180;
constexpr int LevelPrefixTextId = 7010052;
constexpr int LevelSuffixTextId = 7010053;
constexpr int ContinueTextId = 7010117;
// How far into a banner's transition it plays before the banner is hidden.
constexpr double BannerSeconds = 1.5;

struct Banner {
    ComboType type;
    const char* page;
    const char* transition;
};
// A combo type that is not listed here shows no banner.
constexpr Banner Banners[] = {{ComboType::MiaoShou, "MiaoShou", "m_miaoshouTrans"},
                              {ComboType::MiaoBuKeYan, "MiaoBuKeYan", "m_miaobukeyanTrans"}};

}  // namespace

MatchMediator::MatchMediator() : FairyBase(NAME) {}

// Defined here, where the parts that the header only forward-declares are complete types.
MatchMediator::~MatchMediator() = default;

Ref<MatchMediator> MatchMediator::Find() {
    return Facade::Instance().RetrieveMediator(NAME).As<MatchMediator>();
}

std::string MatchMediator::SetPackageName() const {
    return ScreenParts::Package;
}

// The step counter, the mascot and the meter hear their events themselves.
void MatchMediator::AddEventListener() {
    // Every handler goes through this one helper into subscriptions_, so RemoveEventListener can
    // drop them all together.
    const auto hear = [this](auto event, auto handler) { subscriptions_.Add(event, Bind(this, handler)); };
    hear(GameEventType::Match_PlayPassMatchAnimFinish, &MatchMediator::ShowMatchResult);
    hear(GameEventType::Match_ShowMediatorLeftPin, &MatchMediator::OnShowMediatorLeftPin);
    hear(GameEventType::Match_ShowInstanceEndingCheck, &MatchMediator::OnShowInstanceEndingCheck);
    hear(GameEventType::Match_PlayComboAnimation, &MatchMediator::OnPlayComboAnimation);
    hear(GameEventType::Match_UpdateHelpfulPropAmount, &MatchMediator::OnUpdateHelpfulPropAmount);
    hear(GameEventType::Match_DoorAnimationOpenCompleted, &MatchMediator::OnDoorAnimationOpenCompleted);
}

void MatchMediator::GetMediatorData() {
    // There is nothing to fetch beforehand, as InitComplete reads the level from MatchProxy
    // itself.
    SetDataComplete();
}

void MatchMediator::GetUIElement() {
    if (ScreenAdapt::Instance().IsHaveBang) {
        const auto left = Child("m_matchMediatorLeftPin"), right = Child("m_matchMediatorRightPin");
        // The place is that of the cluster's left edge, hence the half width. A left cluster 200
        // wide goes to 80, with its middle at 180; on a view 2000 wide its right counterpart goes
        // to 1720, with its middle at 1820.
        left->SetX(ClusterMargin - left->Width() / 2);
        right->SetX(PanelView->Width() - ClusterMargin - right->Width() / 2);
    }
    // The leave button shares the back key's handler, so during the look at the board it too
    // continues instead of asking to leave.
    Child("leave")->OnClick().Set(Bind(this, &MatchMediator::OnBackKey));
    Child("continueMaskBg")->OnClick().Set(Bind(this, &MatchMediator::OnClickContinueButton));
    ShowContinueHint(false);
    functionRow_ = MakeOwn<FunctionRow>(PanelView);
    meter_ = MakeOwn<MagicMeter>(PanelView);
    mascot_ = MakeOwn<Mascot>(PanelView);
}

void MatchMediator::InitComplete() {
    const Ref<MatchProxy> level = MatchProxy::Find();
    Child<UI::Text>("m_levelInfoTxt")
        ->SetText(CommonMethods::ClientString(LevelPrefixTextId) + std::to_string(level->CurrentLevelId()) +
                  CommonMethods::ClientString(LevelSuffixTextId));
    Child<UI::Text>("m_anytext")->SetText(CommonMethods::ClientString(ContinueTextId));
    // A level whose maximum is 0 or less has no step limit, and its counter is given no number at
    // all.
    stepCounter_ = MakeOwn<StepCounter>(
        PanelView, level->MatchInstanceMaxSteps() > 0 ? std::optional(level->CurrentLeftSteps()) : std::nullopt);

    for (const auto& [id, count] : level->CurrentCollectionDict()) AddTargetItem()->SetData(id, count, false);
    Child<UI::List>("m_targetItemList")->LayOutNow();

    const auto bar = Child<UI::List>("m_helpfulPropItemList");
    for (int index = 0; index < HELPFUL_PROP_ITEM_NUM; ++index) {
        // Filled in the order of the bar, so the index in _helpfulPropItems is also the list row
        // and the number that GetUIWidgetByName expects.
        const auto& booster = _helpfulPropItems.emplace_back(MakeOwn<MatchHelpfulPropItem>());
        booster->SetComponent(bar->AddRow());
        booster->SetData(index, level->CurrentLevelId(), MatchBaseType::Main);
    }
    bar->LayOutNow();
}

// Adds the item and its list row together, which keeps the two in the same order. InitComplete
// calls it for each target, and TurnTargetsIntoGold when there is no row to reuse.
Ref<MatchTargetItem> MatchMediator::AddTargetItem() {
    const auto& target = _matchTargetItems.emplace_back(MakeOwn<MatchTargetItem>());
    target->SetComponent(Child<UI::List>("m_targetItemList")->AddRow());
    return target;
}

// The effects go back with the view's holders.
void MatchMediator::OnDestoryView() {
    // Done while the view's children can still be reached; the parts built on them are dropped
    // afterwards.
    ShowBelowAllComponent();
    CommonMethods::ClearViewList(_matchTargetItems);
    CommonMethods::ClearViewList(_helpfulPropItems);
    stepCounter_ = nullptr;
    functionRow_ = nullptr;
    mascot_ = nullptr;
    meter_ = nullptr;
}

Vec3 MatchMediator::GetCollectionWorldPosition(int collectionID) const {
    // The target list is short, so a plain search by id will do.
    const auto target =
        std::ranges::find(_matchTargetItems, collectionID, [](const auto& item) { return item->TargetID(); });
    return target == _matchTargetItems.end() ? Vec3() : (*target)->GetShowIconPosition();
}

Vec3 MatchMediator::GetCollectedCoinPosition() const {
    return ScreenParts::ScreenPosition(Child("m_collectionCoinHolder"));
}

Vec3 MatchMediator::GetLeftStepsPosition() const {
    return ScreenParts::ScreenPosition(Child("m_limitValue"));
}

Vec3 MatchMediator::GetImmortalMagicHolderPosition() const {
    return ScreenParts::ScreenPosition(Child("m_immortalMagicHolder"));
}

Ref<UI::Widget> MatchMediator::GetUIWidgetByName(std::string_view widgetName) const {
    if (widgetName.find(HELPFUL_PROP_ITEM_PREFIX) == std::string_view::npos) {
        return FairyBase::GetUIWidgetByName(widgetName);
    }
    // A booster's name needs exactly one underscore, and a missing view gives none. Of
    // "HelpfulPropItem_2" the text after the underscore gives index 2.
    if (!PanelView || std::ranges::count(widgetName, '_') != 1) return {};
    // Text that is not a number counts as 0 and so means the first booster, while an index past
    // the end, such as 4 with four boosters, gives none.
    const int index = ParseInteger(widgetName.substr(widgetName.find('_') + 1)).value_or(0);
    if (index < 0 || index >= std::ssize(_helpfulPropItems)) return {};
    return Child<UI::List>("m_helpfulPropItemList")->RowOf(index)->Child("m_beginnerHolder");
}

void MatchMediator::OnDoorAnimationOpenCompleted() {
    // A level that already begins with few steps gets its warning here, before play starts.
    if (MatchProxy::Find()->IsDownTo(MatchProxy::FewSteps)) {
        stepCounter_->OnShowStepLimitParticle(true);
        Raise(GameEventType::Match_PlayYurbelImmortalAnim, ImmortalAnimState::StepLimit);
    }
    MatchOperationController::Instance().GameStart();
}

void MatchMediator::OnShowMediatorLeftPin(bool bShow) {
    Child("m_matchMediatorLeftPin")->SetVisible(bShow);
}

void MatchMediator::OnUpdateHelpfulPropAmount(int helpfulPropID) {
    // The search does not stop at the first match, so every booster with this id is refreshed.
    for (const auto& booster : _helpfulPropItems) {
        if (booster->PropItemID() == helpfulPropID) booster->SetHelpfulPropState();
    }
}

void MatchMediator::OnPlayComboAnimation(ComboType comboType) {
    const Ref<UI::Controller> pages = PanelView->GetController("m_comboTypeCtrl");
    // Holds the controller itself and not the mediator, as the page is all that has to be put
    // back.
    const Delegate<> hide = Bind(pages, [pages] { pages->SetPage("None"); });
    // All banners are stopped before the new page is chosen, so the end of an earlier one can't
    // blank it.
    for (const Banner& banner : Banners) {
        if (const auto transition = PanelView->GetTransition(banner.transition)) transition->Stop();
    }
    const auto banner = std::ranges::find(Banners, comboType, &Banner::type);
    if (banner == std::end(Banners)) return;
    pages->SetPage(banner->page);
    UI::Play(PanelView->GetTransition(banner->transition), hide, {.to = BannerSeconds});
}

// Lets the player look at the board with the match camera locked. The flag makes the next click or
// back key return to the buy-steps popup.
void MatchMediator::OnShowInstanceEndingCheck() {
    IsShowEndingCheck = true;
    MatchInput::Instance()->IsLockMatchCamera = true;
    ShowContinueHint(true);
}

void MatchMediator::OnBackKey() {
    IsShowEndingCheck ? OnClickContinueButton() : functionRow_->AskToLeave();
}

void MatchMediator::OnClickContinueButton() {
    // The exchange clears the flag as it reads it, so one look at the board brings the popup back
    // once.
    if (std::exchange(IsShowEndingCheck, false)) {
        ShowContinueHint(false);
        Raise(GameEventType::Match_BuildMatchBuyStepsMediator);
    } else if (!std::exchange(_isClickContinueBtn, true)) {
        MatchOperationController::Instance().KillPassInstanceAnimation();
    }
}

void MatchMediator::ShowContinueHint(bool bShow) {
    Child("m_anytext")->SetVisible(bShow);
    Child("m_anyTxtClickArea")->SetVisible(bShow);
    // The controller's page follows the hint: 1 while it is shown, 0 otherwise.
    PanelView->GetController("m_state")->SetPage(bShow ? 1 : 0);
}

}  // namespace Game

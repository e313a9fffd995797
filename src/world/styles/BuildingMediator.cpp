/*
 * Runs the panel in which the player tries styles on a facility group and then keeps or drops
 * them. SetData starts the preview and InitComplete makes the cards; a tapped card raises an event
 * that sets the selected id, from which ShowOkBtn works out the state of the OK button. OK leads
 * to Start2SetFacility, at once or after an ad, and cancelling puts the old look back. Both ways
 * raise the closing event, and OnDestoryView cleans up when the view goes.
 */
#include "world/styles/BuildingMediator.h"

#include "core/services/FirebasePoint.h"
#include "core/types/StorySource.h"
#include "core/types/TaskStorySource.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/TopFixedItem.h"
#include "engine/ui/List.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/UserDataManager.h"
#include "world/CameraController.h"
#include "world/WorldFacilityController.h"
#include "world/styles/StyleTerms.h"

namespace Game {
namespace {

using Event = GameEventType;

void AllowLongPress(bool allow) {
    if (const Ref<CameraController> camera = CameraController::Instance()) camera->LongPressUsable = allow;
}

void HideAddButtons() {
    TopFixedItem::Instance().ShowAddBtn(false, false, false);
}

}  // namespace

void BuildingMediator::SetData(StyleOffer offer) {
    offer_ = std::move(offer);
    // 0 means that nothing is selected; a choice from an earlier offer must not carry over.
    _selectedOptionId = 0;
    WorldFacilityController::Instance().Preview().LoadFacilityGroupOption(offer_.groupId, offer_.taskId.has_value());
    // A long press opens an offer of its own, so it stays off until OnDestoryView allows it again.
    AllowLongPress(false);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    SetDataComplete();
}

void BuildingMediator::AddEventListener() {
    const auto select = Bind(this, &BuildingMediator::OnUpdateFacilityChange);
    subscriptions_.Add(Event::Facility_UpdateFacilityChange, select);
    subscriptions_.Add(Event::Facility_UpdateFacilityChangeWithAddOpt, select);
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &BuildingMediator::OnAdPlayComplete));

    // The bar's windows can change a balance, and lead to the shop or a level, whose panels lie below this one.
    subscriptions_.Add(Event::MainView_UpdateSingleResource, Bind(this, [this](ResourceType, int) { ShowOkBtn(); }));
    // Only hidden, not closed, so the selection is still there when OnShopClosed shows the panel
    // again.
    subscriptions_.Add(Event::Shop_BuildShopMediator, Bind(this, [this](GoodsType) { ChangeVisible(false); }));
    subscriptions_.Add(Event::Shop_CloseShopMediator, Bind(this, &BuildingMediator::OnShopClosed));
    subscriptions_.Add(Event::Match_BuildMatchInfoMediator, Bind(this, [this](MatchInfoType) { MakeWayForLevel(); }));
}

void BuildingMediator::GetUIElement() {
    _okBtn = Child("m_okBtn");
    _okBtn->OnClick().Set(Bind(this, &BuildingMediator::OnClickOkBtn));
    Child("m_cancelBtn")->OnClick().Set(Bind(this, &BuildingMediator::OnClickCancelBtn));
    _facilityListNode = Child<UI::List>("m_buildingLst");
    TopFixedItem::Instance().AttachToView({Child<UI::Graph>("m_fixedItemPos"), this, Bind(HideAddButtons)});
    HideAddButtons();
}

void BuildingMediator::InitComplete() {
    HideAllOtherPanels();
    // A new offer can come while the panel is open, and its cards must not join the old ones.
    ClearRows();
    for (const int option : offer_.options) {
        const auto& item = _buildViewItemList.emplace_back(MakeOwn<BuildingItem>());
        // The card needs its row first, because filling it looks up children there.
        item->SetComponent(_facilityListNode->AddRow());
        item->SetData(option);
    }
    // Where a task waits for a choice, the player makes it. Elsewhere a single style leaves nothing to choose.
    const bool isChosen = !offer_.taskId && offer_.options.size() == 1;
    _facilityListNode->SetSelectedIndex(isChosen ? 0 : -1);
    // Try reaches ShowOkBtn by way of the selection event, so the listeners have to be in place by
    // now. The other branch raises no event and calls it directly.
    isChosen ? _buildViewItemList.front()->Try() : ShowOkBtn();
}

// The doors of a level remove the panel without a word, so whatever it has started ends here.
void BuildingMediator::OnDestoryView() {
    WorldFacilityController::Instance().Preview().ResetOptionAllFacilityStyle();
    AllowLongPress(true);
    ClearRows();
    TopFixedItem::Instance().RemoveFormView(this);
}

void BuildingMediator::ClearRows() {
    // A card's OnDestory clears the click handler on its row, so the cards go before the rows are
    // returned for reuse.
    CommonMethods::ClearViewList(_buildViewItemList);
    _facilityListNode->ReturnAllRows();
}

void BuildingMediator::OnUpdateFacilityChange(int optionId) {
    _selectedOptionId = optionId;
    ShowOkBtn();
}

void BuildingMediator::ShowOkBtn() {
    if (!_okBtn) return;
    const StyleTerms terms = StyleTerms::Of(_selectedOptionId);
    // A waiting task needs a choice, unless the offer is empty: then OK stays usable and the task
    // can go on.
    const bool owesChoice = offer_.taskId && !offer_.options.empty() && _selectedOptionId == 0;
    const bool isLacking = terms.isSpecial && !PlayerBuildingInfo::HadSpBuilding(_selectedOptionId);
    Child("storeNote")->SetVisible(isLacking && !terms.isRoomReward);
    Child("roomNote")->SetVisible(isLacking && terms.isRoomReward);
    // A special style that the player lacks cannot be bought here, so a note on where to get it
    // takes the button's place.
    _okBtn->SetVisible(!isLacking);
    // An owned special style needs no money. For others the balance decides: with a price of 300
    // and a balance of 200 the button is disabled, and the next resource event that finds 300
    // enables it.
    _okBtn->SetEnabled(!owesChoice && (terms.isSpecial || terms.CanPay()));
}

void BuildingMediator::OnShopClosed() {
    ChangeVisible(true);
    HideAllOtherPanels();
    // The visit may have changed the balance or brought the special style.
    ShowOkBtn();
}

// The level's popup has opened by now, and has not hidden what the cancelling brings back.
void BuildingMediator::MakeWayForLevel() {
    // Leaving for a level counts as cancelling: the preview is dropped and a waiting task is
    // interrupted.
    OnClickCancelBtn();
    if (const auto popup = UIManager::Instance().GetUIPanelByName("MatchInfoMediator")) popup->HideAllOtherPanels();
}

void BuildingMediator::OnClickOkBtn() {
    // With an ad, nothing is bought yet; OnAdPlayComplete goes on from here.
    if (StyleTerms::Of(_selectedOptionId).NeedsAd()) {
        Raise(Event::Ad_StartToWatchADs, ADType::BuyFacility, _selectedOptionId);
    } else {
        Start2SetFacility();
    }
    Raise(Event::MainView_MainViewMediatorTheTop);
}

void BuildingMediator::OnAdPlayComplete(ADType adtype, int adParam) {
    // The id must match too: an ad watched for style 12 does not pay for style 15, selected
    // meanwhile.
    if (adtype == ADType::BuyFacility && adParam == _selectedOptionId) Start2SetFacility();
}

void BuildingMediator::Start2SetFacility() {
    // A task can wait without a running story. Only within a story do the panels below stay
    // hidden, apart from the story's own.
    const bool isInStory = offer_.taskId && !StorySource::StoryStoped();
    isInStory ? HideBelowAllComponetWithout("StoryMediator") : ShowBelowAllComponent();

    // Read before the purchase. Once BuySelected has recorded the style as bought, Due would be 0
    // and the story's record below would lose the price.
    const StyleTerms terms = StyleTerms::Of(_selectedOptionId);
    if (_selectedOptionId != 0) {
        BuySelected(terms);
    } else {
        // OK without a selection keeps the look from before the preview.
        WorldFacilityController::Instance().Preview().ResetOptionAllFacilityStyle();
    }
    // If the game ends before the story does, the next start gives this back.
    if (isInStory) {
        // A new style priced 500 is recorded with its currency and 500, an owned one with 0 and 0.
        const int resource = terms.Due() > 0 ? static_cast<int>(terms.moneyType) : 0;
        PlayerStoryInfo::AddAUnfinishedStoryOption({StorySource::StoryId(), offer_.groupId, resource, terms.Due()});
    }
    if (offer_.taskId) Raise(Event::Task_TaskFinished, TaskType::BuildModel, *offer_.taskId);
    Raise(Event::Facility_CloseBuildingMediator);
}

void BuildingMediator::BuySelected(const StyleTerms& terms) const {
    if (terms.moneyType == ResourceType::Diamond) {
        FirebasePoint::ShopSpendCash(std::to_string(PlayerMatchInfo::CurrentLevelId()),
                                     std::to_string(_selectedOptionId), "0", std::to_string(terms.moneyAmount), "map");
    }
    // The terms date from before this purchase, so an owned style is applied again without a
    // charge.
    if (!terms.isBought) Raise(Event::MainView_ReduceUserResource, terms.moneyType, terms.moneyAmount);
    WorldFacilityController::Instance().Preview().SetOptionAllFacilityStyle();
    PlayerBuildingInfo::AddAOptionId(_selectedOptionId);
    // With the price and the style, or a kill would make the player pay for it again.
    UserDataManager::Instance().SerializeBuildData();
}

void BuildingMediator::OnClickCancelBtn() {
    // Copied first, since the offer may be gone with the panel once the closing event has been
    // raised.
    const bool isAwaited = offer_.taskId.has_value();
    ShowBelowAllComponent();
    if (isAwaited) TaskStorySource::TaskInterrupt();
    WorldFacilityController::Instance().Preview().ResetOptionAllFacilityStyle();
    Raise(Event::Facility_CloseBuildingMediator);
    if (isAwaited) StorySource::Stop(/*interrupt=*/true);
    Raise(Event::MainView_MainViewMediatorTheTop);
    Raise(Event::MainView_BuildMainViewMediator);
}

}  // namespace Game

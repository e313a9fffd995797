/*
 * Offers further steps for a price once a level has run out of them. InitComplete picks the offers
 * by whether steps were bought before, and ties each to its button. A purchase adds the steps,
 * takes the price, resumes the match and closes the popup. Closing it instead has to pass
 * ConfirmGivingUp, and then costs a power and leads to the restart popup. Looking at the board
 * closes it without settling anything.
 */
#include "match/level/popups/MatchBuyStepsMediator.h"

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/level/LevelTuning.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

constexpr int TitleTextId = 7010005;
constexpr int StepsTextId = 7010130;
constexpr int LostPowerTextId = 7010223;

// Rows of the Stuff table.
constexpr int FirstOffer = SysStuffIdDefine::BUY_STEP_ID_RIGHT;
// Shown beside the first offer, and only as long as no steps have been bought.
constexpr int FirstSmallOffer = SysStuffIdDefine::BUY_STEP_ID_LEFT;
// Takes the main button once steps have been bought, and then stands alone.
constexpr int LaterOffer = SysStuffIdDefine::BUY_STEP_ID_MID;

}  // namespace

void MatchBuyStepsMediator::GetUIElement() {
    const auto onClick = [this](const char* child, auto handler) { Child(child)->OnClick().Set(Bind(this, handler)); };
    onClick("m_closeBtn", &MatchBuyStepsMediator::OnClickCloseBtn);
    // The warning's own exit button shares the handler, so the second press may come from either
    // button.
    onClick("m_clothRewardExitBtn", &MatchBuyStepsMediator::OnClickCloseBtn);
    onClick("m_clothRewardcancelBtn", &MatchBuyStepsMediator::OnClickClothRewardCancelBtn);
    onClick("m_endingCheckBtn", &MatchBuyStepsMediator::OnClickEndingCheckBtn);
}

void MatchBuyStepsMediator::InitComplete() {
    AudioManager::Instance().PlayAboveMusic(AudioRes::Match_Fail);
    SetCaption("m_titleTxt", TitleTextId);
    SetCaption("m_tipsTxt", StartOverTextId);
    ShowStakes(LostPowerTextId, {"n37", "n38"});

    // Counts purchases, not openings: a player who only looked at the board finds both offers
    // again.
    const bool isFirst = _matchProxy->BuyStepTimes() == 0;
    PanelView->GetController("m_type")->SetPage(isFirst ? 1 : 0);
    SetBuyStepItem("m_buyStepsBtn", isFirst ? FirstOffer : LaterOffer);
    if (isFirst) SetBuyStepItem("m_buyStepBtn_Left", FirstSmallOffer);
}

// Reads the steps, the price and the currency from config1 to config3 of the row. Five steps are
// captioned with the text and "+5".
void MatchBuyStepsMediator::SetBuyStepItem(std::string_view child, int stuffId) {
    const auto row = LevelTuning::Row(stuffId);
    const Offer offer{.steps = row->config1, .price = row->config2, .currency = ResourceType{row->config3}};
    const auto view = Child<UI::Component>(child);
    RequireChild<UI::Loader>(view, "m_buyStepsCostIcon")->SetAddress(FairyItemBase::GetCommonResIcon(offer.currency));
    RequireChild<UI::Text>(view, "m_buyStepsCostAmountTxt")->Format(offer.price);
    const auto button = RequireChild<UI::Button>(view, "m_buyStepsBtn");
    button->Format(CommonMethods::ClientString(StepsTextId) + "+" + std::to_string(offer.steps));
    // The offer travels with the handler, so the click charges what the button showed without
    // reading the row again.
    button->OnClick().Set(Bind(this, &MatchBuyStepsMediator::OnClickBuyStepsBtn, offer));
}

void MatchBuyStepsMediator::OnClickBuyStepsBtn(Offer offer) {
    FirebasePoint::StartPurchaseMove("move", offer.steps, offer.price);
    // Checked before anything is given or taken. Having exactly the price is enough; with less,
    // the popup stays open behind the alert.
    if (PlayerResourceInfo::GetResource(offer.currency) < offer.price) {
        Raise(Event::UICommon_ShowDiamondsLackAlertWinodw, OpenAlertWindowType::MatchBuyStep);
        return FirebasePoint::ShowPurchaseGold("match");
    }
    Raise(Event::Match_AddInstanceStepAmount, offer.steps, /*bADBought=*/false);
    Raise(Event::MainView_ReduceUserResource, offer.currency, offer.price);
    // Comes after the steps and the payment, so that play goes on with both settled.
    MatchOperationController::Instance().GameResume();
    FirebasePoint::ShopSpendCash(std::to_string(_matchProxy->CurrentLevelId()), "0", "步数",
                                 std::to_string(offer.steps), "match");
    FirebasePoint::PurchaseMoveSuccess("move", offer.steps, offer.price);
    Raise(Event::Match_CloseMatchBuyStepsMediator);
}

void MatchBuyStepsMediator::OnClickCloseBtn() {
    if (!ConfirmGivingUp(ClothesPictures::Size::Large)) return;
    Raise(Event::Match_CloseMatchBuyStepsMediator);
    Raise(Event::MainView_ReduceUserResource, ResourceType::Power, 1);
    // With Restart, the level-info popup clears the old match away when the player starts again.
    Raise(Event::Match_BuildMatchInfoMediator, MatchInfoType::Restart);
    Raise(Event::Match_FailedToPassTheInstance);
}

// Needs no confirmation and costs nothing, as the level is not given up by it.
void MatchBuyStepsMediator::OnClickEndingCheckBtn() {
    Raise(Event::Match_ShowInstanceEndingCheck);
    Raise(Event::Match_CloseMatchBuyStepsMediator);
}

}  // namespace Game

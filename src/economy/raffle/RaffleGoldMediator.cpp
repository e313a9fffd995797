/*
 * Runs the panel that sells one turn of the wheel for gold. `InitComplete` fills in price, balance
 * and clothes, and the buttons get their handlers once the panel has been shown. A press pays,
 * raises the event that draws, and then spins the wheel to the prize the proxy holds. `wheel_`
 * doubles as the mark that a draw has been made.
 */
#include "economy/raffle/RaffleGoldMediator.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "economy/RaffleProxy.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int TimeLeftText = 7010321, FreeGoldText = 7010333;
constexpr int PiecesShown = 5;

void OfferFreeGold() {
    Raise(Event::Furnish_ShowFreeVoucherWindow, false, ResourceType::Gold);
}

}  // namespace

void RaffleGoldMediator::AddEventListener() {
    OfferPanel::AddEventListener();
    subscriptions_.Add(Event::MainView_UpdateSingleResource, Bind(this, [this](ResourceType type, int) {
                           // The wheel shall tell of gold that has been won.
                           if (type == ResourceType::Gold && PanelView && !wheel_) ShowGold();
                       }));
}

void RaffleGoldMediator::InitComplete() {
    const auto proxy = RaffleProxy::Find();
    // Kept so that the price on the button and the one `Pay2Raffle` takes are the same.
    _costNum = proxy->GoldRaffleNum;
    ShowGold();
    Child("m_resLabel")->SetVisible(false);  // "m_show" brings it in
    Part<UI::Button>("m_btn_raffle")->SetTitle(Format("x{0}", _costNum));
    Part<UI::Button>("m_freeGold")->SetTitle(CommonMethods::ClientString(FreeGoldText));
    Part<UI::Text>("m_timeTitle")->SetText(CommonMethods::ClientString(TimeLeftText));

    ShowPieces("piece", PiecesShown, proxy->JackpotOf(RaffleType::Gold).Clothes());
    RefrenshSpecialCD("m_time", proxy->GoldRaffleTime);
}

void RaffleGoldMediator::ShowGold() const {
    Child<UI::Label>("m_resLabel")->SetTitle(std::to_string(PlayerResourceInfo::GetResource(ResourceType::Gold)));
}

void RaffleGoldMediator::OnShowComplete() {
    AllowClosing("m_mask");
    Part("m_btn_raffle")->OnClick().Set(Bind(this, &RaffleGoldMediator::OnRaffleGoldBtnClick));
    Part("m_freeGold")->OnClick().Set(Bind(OfferFreeGold));
}

void RaffleGoldMediator::OnRaffleGoldBtnClick() {
    // `wheel_` is not reset after a draw, so a second press in the same opening ends here.
    if (IsClosing() || wheel_ || !RaffleProxy::CanGoldRaffle()) return;
    // The check comes before the payment, so no gold is taken when there is nothing to draw.
    if (!RaffleProxy::Find()->CheckCanDraw(RaffleType::Gold) || !Pay2Raffle()) return;
    BeginPlay();
    // Set after the payment and before the draw. A gold update from paying still reaches the
    // label, while one from the prize is held back by the test in `AddEventListener`. `CutShort`
    // needs it as well.
    wheel_ = MakeOwn<LuckyWheel>(Child<UI::Component>("m_contetnt"));
    FirebasePoint::GoldRaffleClick();
    Raise(Event::Raffle_StartGoldRaffle);
    // The prize may be read just now, since the event above has made the draw in this same frame.
    wheel_->Spin(RaffleProxy::Find()->LastPrize(), Bind(this, &RaffleGoldMediator::EndPlay));
}

bool RaffleGoldMediator::Pay2Raffle() const {
    // Gold that exactly matches the price is enough. With less, nothing is taken, the free gold is
    // offered and the press ends without a draw.
    const bool canPay = PlayerResourceInfo::GetResource(ResourceType::Gold) >= _costNum;
    canPay ? Raise(Event::MainView_ReduceUserResource, ResourceType::Gold, _costNum) : OfferFreeGold();
    return canPay;
}

void RaffleGoldMediator::OnHideComplete() {
    Raise(Event::Raffle_CloseRaffleGoldMediator);
}

}  // namespace Game

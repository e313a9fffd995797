/*
 * Drives the show after a passed level, apart from the flights. InitComplete sets the texts and
 * starts the mascot; the flight code then calls ShowGold and, half a second later, OfferAd. When
 * the ad button has faded in, AwaitTap opens the tap area. A finished ad raises the multiplying
 * event, and a tap starts the coins, whose last one calls Exit. The flags hasMultiplied_ and
 * _isPlayedCoinFlyingAnim let each of these two happen once.
 */
#include "match/level/popups/MatchResultMediator.h"

#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "economy/TopFixedItem.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/level/popups/FactorReel.h"
#include "match/level/screen/ScreenParts.h"

namespace Game {
namespace {

constexpr int GoldUsageTextId = 7010294;
constexpr int GetTextId = 7010295;
constexpr int RewardTextId = 7010296;
// Sent along when the ad starts and compared when one finishes, so that another ResultDouble ad is
// not taken for this one.
constexpr int AdParam = static_cast<int>(ResourceType::Gold);
constexpr double FadeSeconds = 1;

}  // namespace

MatchResultMediator::MatchResultMediator() : LevelPopup(NAME) {}

// Defined here because the header only declares FactorReel, while destroying reel_ needs the
// complete type.
MatchResultMediator::~MatchResultMediator() = default;

bool MatchResultMediator::IsItsAd(ADType type, int param) {
    return type == ADType::ResultDouble && param == AdParam;
}

void MatchResultMediator::AddEventListener() {
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &MatchResultMediator::OnADPlayComplete));
}

void MatchResultMediator::GetUIElement() {
    Child("m_advertisementBtn")->OnClick().Set(Bind(this, &MatchResultMediator::OnClickAdvertisementBtn));
    // Paired with RemoveFormView in OnDestoryView.
    TopFixedItem::Instance().AttachToView({.PosCom = Child<UI::Graph>("m_fixedItemPos"), .View = this});
}

void MatchResultMediator::InitComplete() {
    HideAllOtherPanels();
    AudioManager::Instance().Play(AudioRes::Match_Reward);
    ShowEffect("UI_MatchRewardParticle", "m_titleParticleHolder");

    // A factor of 0.5 becomes 1, so the caption, the reel and the multiplying event get no factor
    // that would shrink the gold.
    _coinRewardDoubleTimes = std::max(_matchProxy->Rewards().ResultCoinDoubleTimes(), 1.0f);
    const auto adButton = Child<UI::Component>("m_advertisementBtn");
    RequireChild<UI::Text>(adButton, "m_getDescGetTxt")->SetText(CommonMethods::ClientString(GetTextId));
    RequireChild<UI::Text>(adButton, "m_getDescMultipleTxt")->SetText(FactorReel::Caption(_coinRewardDoubleTimes));
    RequireChild<UI::Text>(adButton, "m_getDescRewardTxt")->SetText(CommonMethods::ClientString(RewardTextId));
    SetCaption("m_coinUsageDescTxt", GoldUsageTextId);
    PlayYurbelImmortalFlyAnimation();
}

void MatchResultMediator::ShowGold() {
    Child<UI::Text>("m_coinAmountTxt")->Format(_matchProxy->Rewards().GoldOfLastPass());
    for (const char* part : {"m_coinRewardIconGroup", "m_coinIconLoader", "m_coinRewardContentGroup"}) FadeIn(part);
    UI::Play(PanelView->GetTransition("showGold"));
    ShowEffect("MatchResultCoinBGParticle", "m_coinBGParticleHolder");
    ShowEffect("MatchResultCoinFrontParticle", "m_coinFrontParticleHolder");
}

void MatchResultMediator::OfferAd() {
    // The tap area is wired only after this fade, so a hasty tap cannot skip the offer before it
    // is fully visible.
    FadeIn("m_advertisementBtn").OnComplete(Bind(this, &MatchResultMediator::AwaitTap));
    FadeIn("reel");
    FadeIn("m_coinUsageDescTxt");
    reel_ = MakeOwn<FactorReel>(Child<UI::List>("m_multipleList"), _matchProxy->Rewards().ResultCoinDoubleArry(),
                                _coinRewardDoubleTimes);
}

void MatchResultMediator::AwaitTap() {
    FadeIn("tapHint");
    Child("m_clickAreaGraph")->OnClick().Set(Bind(this, &MatchResultMediator::OnClickMaskGraph));
}

// Expects reel_ to exist: OfferAd creates it in the same call that shows the button. After the tap
// the button does nothing, even while it is still fading out.
void MatchResultMediator::OnClickAdvertisementBtn() {
    if (_isPlayedCoinFlyingAnim) return;
    reel_->Stop();
    Raise(Event::Ad_StartToWatchADs, ADType::ResultDouble, AdParam);
}

void MatchResultMediator::OnADPlayComplete(ADType type, int param) {
    // The order matters: the flag is set only when the ad matches, so a foreign ad does not use up
    // the one multiplication.
    if (!IsItsAd(type, param) || std::exchange(hasMultiplied_, true)) return;
    // Raised before the view is checked, so the reward counts even if the panel is gone or the
    // coins are already flying; only the display is skipped then.
    Raise(Event::Match_MultipleCoinAfterAD, _coinRewardDoubleTimes);
    if (!PanelView || _isPlayedCoinFlyingAnim) return;

    Child("adOffer")->SetVisible(false);
    // Read anew after the event and not worked out from the factor here.
    Child<UI::Text>("m_coinAmountTxt")->Format(_matchProxy->Rewards().GoldOfLastPass());
    UI::Play(PanelView->GetTransition("multiplied"));
    const auto show = [this](const char* name, const char* holder) {
        ShowLentEffect(Format(SysPathDefine::UI_TEMPLATE_PATH, name), Child<UI::Graph>(holder), /*destoryCache=*/true);
    };
    show("Tx_jinbifanbei_new", "m_goldCoinGatheringHolder");
    show("Tx_jinbifanbei_screen", "coinRainHolder");
}

void MatchResultMediator::OnClickMaskGraph() {
    // A second tap ends here, so the coins are started once.
    if (std::exchange(_isPlayedCoinFlyingAnim, true)) return;
    for (const char* part : {"m_coinRewardIconGroup", "m_coinRewardContentGroup", "adOffer", "tapHint"}) {
        // The hint begins its one-second fade-in just as taps are enabled. A quick tap would
        // otherwise leave two tweens pulling its alpha in opposite directions.
        KillTweens(Child(part));
        UI::TweenAlpha(Child(part), 0, 0.2);
    }
    PlayCoinRewardAnimation();
}

void MatchResultMediator::Exit() {
    UI::TweenAlpha(Child("m_resultRewardTitleGroup"), 0, FadeSeconds);
    MatchOperationController::Instance().GameExit(/*bMidway=*/false);
}

// The effects go back with their holders.
void MatchResultMediator::OnDestoryView() {
    // Logged when the view goes, so the amount is read after any multiplication raised during the
    // show.
    FirebasePoint::ReceiveRewardGold("match3", _matchProxy->Rewards().GoldOfLastPass());
    reel_.Reset();
    TopFixedItem::Instance().RemoveFormView(this);
}

// Alpha goes to 0 before the widget becomes visible, which avoids a flash at full strength. The
// tween is returned so that a caller can chain the next step to its end.
Tween MatchResultMediator::FadeIn(std::string_view child) const {
    const Ref<UI::Widget> widget = Child(child);
    widget->SetAlpha(0);
    widget->SetVisible(true);
    return UI::TweenAlpha(widget, 1, FadeSeconds);
}

Ref<SceneObject> MatchResultMediator::ShowEffect(std::string_view name, std::string_view holder) const {
    return ScreenParts::ShowEffect(name, Child<UI::Graph>(holder));
}

}  // namespace Game

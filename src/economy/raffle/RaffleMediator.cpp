/*
 * Runs the wishing panel, whose single button stands for a free wish or one for an ad.
 * `ShowButton` settles which it is, and the press acts on that stored answer. A free wish plays
 * the bucket's way down and then shows the prize through `EndPlay`; otherwise the panel closes at
 * once. Both ways raise the same event, with a flag that tells them apart.
 */
#include "economy/raffle/RaffleMediator.h"

#include "core/services/FirebasePoint.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PanelListener.h"
#include "economy/RaffleProxy.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

constexpr int TitleText = 7010345, TimeLeftText = 7010346, FreeText = 7010325, AdText = 7010332;
constexpr int PiecesShown = 4;

}  // namespace

void RaffleMediator::AddEventListener() {
    OfferPanel::AddEventListener();
    // The free wishes return at midnight. The proxy has heard of it before the panel.
    subscriptions_.Add(GameEventType::GameraControl_SynServerTimeComplete,
                       PanelListener(this, &RaffleMediator::ShowButton));
}

void RaffleMediator::InitComplete() {
    const auto proxy = RaffleProxy::Find();
    const bool isEnglish = PlayerSettingInfo::CurrentLanguageType() == LanguageType::English;
    // The controller's page 1 holds the English artwork, page 0 serves the other languages.
    Child<UI::Component>("m_content")->GetController("m_language")->SetPage(isEnglish ? 1 : 0);
    Part<UI::Text>("m_title")->SetText(CommonMethods::ClientString(TitleText));
    ShowButton();

    ShowPieces("piece", PiecesShown, proxy->JackpotOf(RaffleType::AD).Clothes());
    // The caption's colon follows the language: a narrow one with a space for English, the
    // full-width one, which brings its own space, for the rest.
    RefrenshSpecialCD("m_cdtime", proxy->RaffLeftTime,
                      CommonMethods::ClientString(TimeLeftText) + (isEnglish ? ": " : "："));
    FirebasePoint::ShowWishPanel();
}

void RaffleMediator::ShowButton() {
    // A time sync may arrive while the bucket is on its way. The button and `_beFree` then stay as
    // they were when it was pressed.
    if (isWishing_) return;
    _beFree = PlayerFurnishInfo::FreeRaffleCount() > 0;
    const auto button = Part<UI::Button>("m_btnraffle");
    button->GetController("m_state")->SetPage(_beFree ? 1 : 0);
    button->SetTitle(CommonMethods::ClientString(_beFree ? FreeText : AdText));
}

void RaffleMediator::OnShowComplete() {
    AllowClosing("m_modellayer");
    Part("m_btnraffle")->OnClick().Set(Bind(this, &RaffleMediator::OnRaffleBtnClick));
}

void RaffleMediator::OnRaffleBtnClick() {
    // `isWishing_` stays set once the bucket goes down, so a free wish can be made once in an
    // opening.
    if (IsClosing() || isWishing_) return;
    // The free count may say yes while the proxy cannot draw; the panel then closes without
    // raising the event.
    if (_beFree && !RaffleProxy::Find()->CheckCanDraw(RaffleType::AD)) return HideMediator();
    // An ad that is broken off reports nothing, so the panel makes way for it at once.
    const bool beFree = _beFree;
    // For a free wish the play is started before the draw is asked for, and the prize's window
    // waits until `EndPlay`.
    beFree ? LowerBucket() : HideMediator();
    Raise(GameEventType::Raffle_StartRaffle, beFree);
}

void RaffleMediator::LowerBucket() {
    isWishing_ = true;
    BeginPlay();
    const auto content = Child<UI::Component>("m_content");
    const auto bucket = RequireChild(RequireChild<UI::Component>(content, "shaft"), "bucket");
    // Read while "sway" still moves the bucket. It is written back after both transition calls, so
    // whatever angle they leave is replaced and the bucket swings out from where it was seen.
    const float swing = bucket->Rotation();
    content->GetTransition("sway")->Stop();
    UI::Play(content->GetTransition("wish"), Bind(this, &RaffleMediator::EndPlay));
    bucket->SetRotation(swing);  // where it hangs just now
    UI::TweenRotation(bucket, 0, 0.2);
}

void RaffleMediator::CutShort() {
    // Ending "wish" brings on the `EndPlay` bound to it, so the panel must not be closed here as
    // well.
    Child<UI::Component>("m_content")->GetTransition("wish")->Stop();
}

void RaffleMediator::OnHideComplete() {
    Raise(GameEventType::Raffle_CloseRaffleMediator);
}

}  // namespace Game

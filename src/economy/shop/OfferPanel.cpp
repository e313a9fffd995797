/*
 * Carries what the offers with a time limit share: their place over the main view, the labels for
 * clothes and the countdown. The main view is told when the panel comes and when it goes, and the
 * clothes package loaded in `GetUIElement` is given back in `OnDestoryView`. The countdown stores
 * an end on the device clock, and a timer works out the seconds left from it until none remain.
 */
#include "economy/shop/OfferPanel.h"

#include "config/WardrobeTables.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/TimeText.h"
#include "economy/shop/Goods.h"
#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int DaysText = 7010087, HoursText = 7010088, MinutesText = 7010089;

}  // namespace

void OfferPanel::AddEventListener() {
    Raise(GameEventType::MainView_MainViewMediatorNoTheTop);
}

void OfferPanel::RemoveEventListener() {
    subscriptions_.RemoveAll();
    Raise(GameEventType::MainView_MainViewMediatorTheTop);
}

void OfferPanel::GetUIElement() {
    UIManager::Instance().LoadPackageAsset(ClothesPackage);
    PanelView->SetSortingOrder(UI::Window::DefaultSortingOrder);
}

void OfferPanel::OnDestoryView() {
    StopCountdown();
    UIManager::Instance().RemovePackageAssets(ClothesPackage);
}

void OfferPanel::AllowClosing(std::string_view mask) {
    for (const auto& way : {Child(mask), Part("closeButton")})
        way->OnClick().Set(Bind(this, &OfferPanel::HideMediator));
}

void OfferPanel::ShowPieces(std::string_view labelPrefix, int labels, const std::vector<int>& clothesIds) const {
    for (int index = 0; index < labels; ++index) {
        const auto view = Part<UI::Label>(std::string(labelPrefix) + std::to_string(index));
        // With fewer pieces than labels, `At` yields 0 for the rest, and a label is hidden when
        // the table has no row for its id.
        const auto piece = ClothesCfgManager::Instance().GetConfigByID(Goods::At(clothesIds, index));
        view->SetVisible(piece != nullptr);
        if (!piece) continue;
        view->SetTitle(piece->name);
        view->SetIcon(ClothesPicture(piece->iconRes));
    }
}

void OfferPanel::RefrenshSpecialCD(std::string_view text, int seconds, std::string lead) {
    _cdLabel = Part<UI::Text>(text);
    _leftSeconds = seconds;
    // The end is fixed once, so late ticks do not add up. With 60 seconds at device time 1000 it
    // is 1060, and a tick at 1003.2 rounds 56.8 to 57.
    endsAt_ = Clock::DeviceTime() + seconds;
    lead_ = std::move(lead);
    LeftTimeFormat();
    // The old timer must go before `_cdTimer` is overwritten, or its id would be lost and two
    // timers would tick.
    StopCountdown();
    _cdTimer = TimeHelper::AddRealTimer(Bind(this, &OfferPanel::OnCDTimeUpdate), 1, TimeUnit::Second, -1);
}

void OfferPanel::LeftTimeFormat() const {
    const auto word = CommonMethods::ClientString;
    const TimeLeft left(_leftSeconds);
    _cdLabel->SetText(lead_ + Format("{0}{1}{2:D2}{3}{4:D2}{5}", left.days, word(DaysText), left.hours, word(HoursText),
                                     left.minutes, word(MinutesText)));
}

void OfferPanel::OnCDTimeUpdate() {
    // A tick after the end would give a negative number, so it stops at 0, which also ends the
    // timer below.
    _leftSeconds = std::max(static_cast<int>(std::lround(endsAt_ - Clock::DeviceTime())), 0);
    LeftTimeFormat();
    if (_leftSeconds == 0) StopCountdown();
}

void OfferPanel::StopCountdown() {
    // The id is cleared as it is handed over, so a later call does not cancel the same timer
    // again.
    TimeHelper::CancelTimer(std::exchange(_cdTimer, 0));
}

}  // namespace Game

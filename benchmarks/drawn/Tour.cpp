#include "drawn/Tour.h"

#include "config/WardrobeTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/PopupManager.h"
#include "engine/io/Settings.h"
#include "engine/services/Purchases.h"
#include "match/level/MatchMediator.h"
#include "services/AdYurbelWindow.h"
#include "support/driver/Play.h"
#include "support/driver/Rooms.h"
#include "support/journey/Sight.h"
#include "support/robot/Robot.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr double Glance = 1.5;
constexpr int SecondSofa = 10100042, Dress = 10020, WaitingText = 7010213;

/// The buttons that lead from the garden to a screen.
const std::vector<std::vector<std::string_view>> Roads = {
    {"m_characterBtn", "btn_set", "btn_languageType"},
    {"m_characterBtn", "btn_set", "btn_lxkf"},
    {"m_characterBtn", "btn_set", "btn_quit"},
    {"m_characterBtn", "btn_package", "m_resPowerLabel"},
    {"m_characterBtn", "btn_shop", "btn_props"},
    {"m_characterBtn", "btn_mail"},
    {"m_head"},
    {"m_giftBtn"},
    {"m_btnGoldRaffle"},
    {"btn_sp"},
    {"btn_furnish", "m_btnphoto"},
    {"btn_furnish", "m_freeDiamond"},
    {"btn_furnish", "m_btndressroom", "btn_Collection"},
};

template <class... Args>
std::function<void()> Raising(GameEvent<Args...> event, std::type_identity_t<Args>... args) {
    return [=] { Raise(event, args...); };
}

void OfferYurbel() {
    const auto window = UI::Make<AdYurbelWindow>();
    PopupManager::AddPopUp(window, true, false, true);
    window->SetData();
}

void BuyInTestStore() {
    Settings::Set("purchases.standin", "test");
    Service<Purchases>().Initialise({"garden.gold.small"});
    Service<Purchases>().Buy("garden.gold.small");
}

void AskForRating() {
    Settings::Set("store.address", "https://example.org");
    Raise(Event::MainView_BuildEvaluateWindow);
}

void AlertAboutPurchase() {
    PopupManager::Instance().ShowIAPAlterWindow(WaitingText, WaitingText, WaitingText, {});
}

/// What no button leads to at the journey's end.
std::vector<std::function<void()>> Openings() {
    return {
        Raising(Event::UICommon_ShowPowerAlertWindow, ResourceType::Yurbel),
        Raising(Event::UICommon_ShowQuickBuyWindow, 1020003, 1),
        Raising(Event::UICommon_ShowAssetsExchangeWindow, ResourceType::Gold),
        Raising(Event::Furnish_NextRoomUnlock, Rooms::Bedroom),
        Raising(Event::Furnish_ShowBuyFurnishWindow, SecondSofa, FurnitureGetType::Voucher),
        Raising(Event::Furnish_ShowPlantIntro, true),
        Raising(Event::Plant_ShowFrenzyIntroWindow),
        Raising(Event::Plant_ShowFieldLvIntroWindow, PlantTipsType::LevelInfoIntro),
        Raising(Event::UI_ShowClothesGetWayWinodw, Dress),
        Raising(Event::UICommon_ShowClothesCollectRewardWindow,
                BrandCfgManager::Instance().TableDataDict().begin()->second),
        [] { PopupManager::Instance().ShowWinStreakWindow(); },
        [] { PopupManager::Instance().ShowSceneSwitchWindow(/*needClickClose=*/true, "memory_arrival"); },
        Raising(Event::UICommon_ShowBindPhoneWindow),
        AskForRating,
        AlertAboutPurchase,
        OfferYurbel,
        BuyInTestStore,
    };
}

}  // namespace

void PlayWithTour(Journey& journey) {
    constexpr int LateLevel = 39;
    journey.PlayUntil([] {
        return PlayerMatchInfo::CurrentLevelId() >= LateLevel && Sight::FrontScreen() == "MatchMediator" &&
               Robot::IsBoardAtRest() && Robot::TakesTouches();
    });
    const Ref<UI::Widget> trowel = MatchMediator::Find()->GetUIWidgetByName("HelpfulPropItem_0");
    Play::Tap(trowel->LocalToGlobal(trowel->Size() / 2));
    Play::Wait(Glance);
    Raise(Event::Match_CloseMatchPropMediator);
    Raise(Event::Match_BuildMatchExitMediator);
    Play::Wait(Glance);
    journey.PlayToEnd();

    Player& player = journey.GetPlayer();
    for (const auto& buttons : Roads) {
        for (const std::string_view button : buttons) {
            Sight::Tap(button);
            Play::Wait(Glance);
        }
        player.ReturnToGarden();
    }
    for (const auto& open : Openings()) {
        open();
        Play::Wait(Glance);
        player.ReturnToGarden();
    }
    // No way leads back from these two: one waits for the store, and the other ends the game.
    Raise(Event::Shop_ShowRequestTipsWindow, WaitingText);
    Play::Wait(Glance);
    Raise(Event::UICommon_CloseRequestTipsWindow);
    Raise(Event::LoginView_ShowNewVersionTips, "2.0.0");
    Play::Wait(Glance);
}

}  // namespace Game

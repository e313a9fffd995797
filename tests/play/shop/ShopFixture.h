/*
 * Gives shop tests a game that sells through a test store, with short ways to tap, buy and check.
 * Begin writes the store setting before it starts the game, then logs in and waits in the garden,
 * so it comes before any helper that touches the screen. A restarted game needs only EnterGarden
 * to get back there.
 */
#pragma once

#include "core/ui/CommonMethods.h"
#include "economy/ShopProxy.h"
#include "engine/io/Settings.h"
#include "engine/ui/Ui.h"
#include "play/economy/EconomyFixture.h"
#include "support/driver/Shopping.h"
#include "support/driver/StandIns.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game {

inline bool OwnsClothes(int id) {
    return std::ranges::count(PlayerClothesInfo::Wardrobe().ClothesList, id) > 0;
}

/// A new player with the stand-in store.
class ShopFixture : public EconomyFixture {
protected:
    static constexpr int Bag = 10010001, Jar = 10010002, GiftBag = 10010005, Starter = 10010007, Daily = 10010008;
    static constexpr int ThreeTrowels = 1050001;

    static void UseStore() { Settings::Set("purchases.standin", "test"); }
    static void Begin() {
        UseStore();
        Play::StartGame();
        EnterGarden();
    }
    static void EnterGarden() {
        Travel::ThroughLogin();
        Play::Wait(2);
    }

    static void Press(std::string_view path) {
        Play::Press(path);
        Play::Wait(0.8);
    }
    /// For money, up to the reward window.
    static void Buy(int id) {
        // The tap only opens the purchase. It stays pending until the next line answers for the
        // store, and tests that need time to pass in between make the two calls themselves.
        Shopping::TapOnline(id);
        Play::AnswerPurchase("buy");
        Play::Wait(1.5);
    }

    static int Items(int id) { return PlayerPackageInfo::GetItemCount(id); }
    static bool IsWaiting() { return Play::Find("m_animaLoader") != nullptr; }
    static bool Shows(int textId) { return std::ranges::count(Play::Texts(), CommonMethods::ClientString(textId)) > 0; }

    /// Closes the alert, which has to have this title.
    void ExpectAlert(int title) {
        EXPECT_EQ(Play::Texts("m_title"), Lines{CommonMethods::ClientString(title)});
        EXPECT_EQ(TakeMessages("The purchase alert"), 1);
        Press("m_okBtn");
        EXPECT_FALSE(Play::Find("m_okBtn") || IsWaiting());
    }
};

}  // namespace Game

#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/base/Clock.h"
#include "engine/io/Settings.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {

/// A new player in the garden, in a game that has a page in a store.
class MainViewFixture : public EngineTest, protected EventNotes {
protected:
    using Event = GameEventType;

    MainViewFixture() {
        Settings::Set("store.address", "https://store.example.org");
        Play::StartGame();
        EnterGarden();
    }

    static void EnterGarden() {
        Travel::ThroughLogin();
        Play::WaitUntil("the tips to go", [] { return !Play::Find("MiddleWarnTips"); });
        Play::Wait(0.5);
    }

    static void PressInTurn(const Lines& buttons) {
        for (const std::string& button : buttons) {
            if (button == Outside) {
                Play::Tap({300, 1070});
            } else {
                Play::Press(button);
            }
            Play::Wait(0.8);
        }
    }
    /// In place of a button's name: a touch beside every window.
    static constexpr const char* Outside = "outside";

    static void RebuildHud() {
        Raise(Event::MainView_CloseMainViewMediator);
        Raise(Event::MainView_BuildMainViewMediator);
    }

    static bool CanTouch(std::string_view name) {
        const Ref<UI::Widget> widget = Play::Find(name);
        const auto hit = widget ? UI::Root::Instance().ObjectAt(widget->LocalToGlobal(widget->Size() / 2)) : nullptr;
        return hit && hit->IsWithin(*widget);
    }
    /// One part of each group that slides, and whether the garden between them is free.
    static testing::AssertionResult IsHudWhole() {
        for (const char* name :
             {"m_head", "m_resGoldLabel", "m_characterBtn", "m_freeGold", "btn_ZBG", "m_taskBtn", "m_levelBtn"}) {
            if (!CanTouch(name)) return testing::AssertionFailure() << name << " cannot be touched";
        }
        const UI::Root& root = UI::Root::Instance();
        if (UI::Root::Instance().ObjectAt(root.LocalToGlobal(root.Size() * Vec2{0.5f, 0.7f}))) {
            return testing::AssertionFailure() << "the garden is covered";
        }
        return testing::AssertionSuccess();
    }

    /// Waits for the idle watch; -1 when it has not fired in 100 seconds.
    static double SecondsUntilWatchFires() {
        Scope listening;
        bool fired = false;
        EventCenter::Instance().AddEventListener(Event::Task_BuildTaskMediator, Bind(listening, [&] { fired = true; }));
        const double start = Clock::GameTime();
        while (!fired && Clock::GameTime() - start < 100) Play::Frames();
        return fired ? Clock::GameTime() - start : -1;
    }
};

}  // namespace Game

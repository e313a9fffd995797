#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/FullDisk.h"
#include "support/driver/Play.h"
#include "support/driver/StandIns.h"
#include "support/driver/Travel.h"
#include "userdata/UserDataManager.h"

namespace Game {

/// A game that a test starts when it has set its settings and services.
class ServicesFixture : public EngineTest, protected EventNotes {
protected:
    using Event = GameEventType;

    static void Start() {
        Play::StartGame();
        EnterGarden();
    }
    static void EnterGarden() {
        Travel::ToMain();
        Raise(Event::Ad_InitAdData);
    }

    template <class... Args>
    Delegate<Args...> Telling(const std::string& word) {
        return Bind(scope_, [this, word](const Args&...) { heard_.push_back(word); });
    }

    /// Opens a window as the main view and the rooms do.
    template <class Window>
    static Ref<Window> Open() {
        const auto window = UI::Make<Window>();
        window->RemovedFromStage().Add(Bind(window, &Window::OnDestroy));
        window->RemovedFromStage().Add(Bind(window, &Window::Dispose));
        PopupManager::AddPopUp(window, true, false, true);
        if constexpr (requires { window->SetData(); }) window->SetData();
        Play::Wait(0.3);
        return window;
    }

    /// After the game's own saves, which would fail too.
    [[nodiscard]] static FullDisk FillDisk(rlim_t bytes) {
        UserDataManager::Instance().Flush();
        return FullDisk(bytes);
    }

    static std::string Tip() { return Play::Find("MiddleWarnTips") ? Play::Texts("MiddleWarnTips").at(0) : ""; }
    static std::string Text(int id) { return CommonMethods::ClientString(id); }
};

}  // namespace Game

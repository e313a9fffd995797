/*
 * Brings up bundles, timers and the UI manager for the UI tests, and gathers what they observe in
 * told_. The constructor does the first two, so they are ready when SetUp starts the manager; a
 * derived class may override SetUp to prepare something before that step.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "core/resources/AssetBundleManager.h"
#include "core/time/TimeHelper.h"
#include "core/ui/UIManager.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"

namespace Game {

/// The UI as start-up leaves it, with the shipped packages and running timers, but without modules.
class UiFixture : public EngineTest {
protected:
    using Lines = std::vector<std::string>;

    UiFixture() {
        AssetBundleManager::Instance().InitAssetBundleManager();
        TimeHelper::TimerInit();
        UI::Timers::Every(0, Bind(&TimeHelper::TimerUpdate));
        // Close events land in the same list as the lines from a test, so their order can be
        // compared.
        EventCenter::Instance().AddEventListener(
            GameEventType::UICommon_CloseWindowPanel,
            Bind(scope_, [this](const std::string& name) { told_.push_back("closed " + name); }));
    }
    void SetUp() override { UIManager::Instance().InitUIManager(); }

    Delegate<> Telling(std::string line) {
        return Bind(scope_, [this, line] { told_.push_back(line); });
    }
    Lines TakeTold() { return std::exchange(told_, {}); }

    Lines told_;
};

}  // namespace Game

/*
 * Tests what the game's common windows share: the click of their buttons and the language of their
 * texts. Both tests open the same message box through Ask in a started game and read the result
 * from the mixer or from the texts on screen.
 */
#include <algorithm>

#include "config/ConfigManager.h"
#include "config/LanguageSetting.h"
#include "core/audio/AudioManager.h"
#include "core/ui/PopupManager.h"
#include "core/ui/UIManager.h"
#include "engine/audio/Mixer.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

using Lines = std::vector<std::string>;

/// The started game, in the home world.
class CommonUi : public EngineTest {
protected:
    void SetUp() override {
        Play::StartGame();
        Travel::ToMain();
    }

    // The wait lets the box finish opening before a test presses one of its buttons.
    static void Ask() {
        PopupManager::Instance().ShowCommonBoxWindow(7010015, "?", true);
        Play::Wait(0.5);
    }
    static bool IsClickHeard() {
        const auto sources = AudioManager::Instance().soundPlayerObject()->FindAllBelow<SoundSource>();
        // A source counts only if the mixer has a voice for it and it is not muted, as a muted
        // source may still have one. The clip's name keeps other sounds out.
        return std::ranges::any_of(sources, [](const Ref<SoundSource>& source) {
            return Mixer::Instance().HasVoice(source) && !source->IsMuted() && source->Clip()->Name() == "ui_click";
        });
    }
};

TEST_F(CommonUi, ButtonsClickUnlessSoundIsSwitchedOff) {
    // The muted case stands between two audible ones, so the last also shows that the sound comes
    // back.
    const std::pair<const char*, bool> cases[] = {
        {"btn_confirm", false}, {"btn_confirm", true}, {"closeButton", false}};
    for (const auto& [button, muted] : cases) {
        AudioManager::Instance().SetSoundMute(muted);
        Ask();
        // Silence before the press shows that a click heard afterwards comes from this button, not
        // from the opening or the round before.
        ASSERT_FALSE(IsClickHeard());
        Play::Press(button);
        EXPECT_EQ(IsClickHeard(), !muted) << button;
        Play::Wait(0.5);
    }
}

TEST_F(CommonUi, WhatOpensAfterAChangeOfLanguageIsInTheNewOne) {
    // The second member is text written in the package itself, the third comes from the language
    // tables. The two take different ways to the screen, so each is checked.
    const std::tuple<LanguageType, std::string, Lines> cases[] = {
        {LanguageType::Chinese, "返回", {"提示", "?", "取消", "确定"}},
        {LanguageType::English, "Back", {"Notice", "?", "Cancel", "OK"}},
    };
    for (const auto& [language, authored, fromTables] : cases) {
        LanguageSetting::Set(language);
        // Setting the language is followed by a reload of the tables, from which the box takes its
        // texts.
        ConfigManager::ReloadLanguageTables();

        const auto frame = UIManager::Instance().CreateUIPanel("CommonFrame", "Item_Component");
        EXPECT_EQ(Play::Texts("CommonFrame"), Lines{authored});
        frame->Dispose();

        Ask();
        EXPECT_EQ(Play::Texts("MessageTipsPanel"), fromTables);
        Play::Press("closeButton");
        Play::Wait(0.5);
    }
}

}  // namespace
}  // namespace Game

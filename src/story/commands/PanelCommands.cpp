#include <algorithm>

#include "formats/StoryPanelConfigs.h"
#include "story/commands/StoryFactory.h"

// The commands that others carry out: each raises an event, and most wait for the answer.

namespace Game {
namespace {

using Event = GameEventType;

class StoryCommandSceneTransition final : public StoryCommandOf<StoryConfigSceneTransition> {
    void ExcuteAction() override {
        const StoryConfigSceneTransition& fade = Script();
        FinishOn(Event::Story_SceneTransitionFinished);
        Raise(Event::Story_SceneTransitionBegin, fade.positon3D, fade.fadeType, fade.transCentent, fade.holdSceneMask);
    }
};

class StoryCommandConversation final : public StoryCommandOf<StoryConfigConversation> {
    bool HoldsClock() const override { return true; }
    bool CanForceExecute() const override {
        return std::ranges::none_of(Script().conversations, &Conversation::HasAnimatedItem);
    }
    void ExcuteAction() override {
        FinishOn(Event::Story_CurrentConversationFinished);
        Raise(Event::Story_GetStoryConversationData, SharedScript(), 0);
    }
    void OnComandFinsh() override {
        StoryCommand::OnComandFinsh();
        Raise(Event::Story_HideConversationWindow);
    }
};

class StoryCommandPlayVideo final : public StoryCommandOf<StoryConfigPlayVideo> {
    bool HoldsClock() const override { return true; }
    void ExcuteAction() override {
        FinishOn(Event::Story_PlayVideoFinished);
        Raise(Event::Story_UpdatePlayVideoView, SharedScript());
    }
};

/// The night runs by itself, beside the commands that follow.
class StoryCommandDayNightSwitch final : public StoryCommandOf<StoryConfigNightModel> {
    void ExcuteAction() override {
        Raise(Event::Story_Switch2NightModel, Script().duration, Script().dawnContent);
        OnComandFinsh();
    }
};

/// `StorySounds` plays the clip, and a skip stops it there.
class StoryCommandPlayAudio final : public StoryCommandOf<StoryConfigPlayAudio> {
    void ExcuteAction() override {
        Raise(Event::Story_GetPlayAudioData, SharedScript());
        OnComandFinsh();
    }
};

}  // namespace

Own<StoryCommand> StoryFactory::CreateForPanel(StoryCommandType kind) {
    switch (kind) {
        case StoryCommandType::StoryCommandSceneTransition: return MakeOwn<StoryCommandSceneTransition>();
        case StoryCommandType::StoryCommandConversation: return MakeOwn<StoryCommandConversation>();
        case StoryCommandType::StoryCommandPlayVideo: return MakeOwn<StoryCommandPlayVideo>();
        case StoryCommandType::StoryCommandDayNightSwitch: return MakeOwn<StoryCommandDayNightSwitch>();
        case StoryCommandType::StoryCommandPlayAudio: return MakeOwn<StoryCommandPlayAudio>();
        default: return nullptr;
    }
}

}  // namespace Game

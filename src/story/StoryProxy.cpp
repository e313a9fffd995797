#include "story/StoryProxy.h"

#include "formats/StoryPanelConfigs.h"
#include "story/StoryManager.h"
#include "story/films/StoryNightManager.h"
#include "story/panel/StoryMediator.h"

namespace Game {

void StoryProxy::OnRegister() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Story_StartStoryProcess, Bind(this, &StoryProxy::OnStartStoryProcess));
    subscriptions_.Add(Event::Story_GetStoryConversationData, Bind(this, &StoryProxy::OnGetStoryConversationData));
    subscriptions_.Add(Event::Story_StoryResetData, Bind(this, &StoryProxy::OnStoryResetData));
    subscriptions_.Add(Event::Story_Switch2NightModel,
                       Delegate<float, std::string>::Ignoring(Bind(this, &StoryProxy::OnSwitchNight)));
}

int StoryProxy::CurrentStoryId() const {
    return StoryManager::Instance().StoryId();
}

bool StoryProxy::CanSkip() const {
    const auto& story = StoryManager::Instance().CurrentStoryModel();
    return story && story->canSkip;
}

bool StoryProxy::CanAutoPlay() const {
    const auto& story = StoryManager::Instance().CurrentStoryModel();
    return story && story->canAutoPlay;
}

bool StoryProxy::PreSceneMask() const {
    return conversations_ && conversations_->preSceneMask;
}

bool StoryProxy::HoldSceneMask() const {
    return conversations_ && conversations_->holdSceneMask;
}

const Conversation* StoryProxy::LineAt(int index) const {
    const bool exists = conversations_ && index >= 0 && index < std::ssize(conversations_->conversations);
    return exists ? &conversations_->conversations[index] : nullptr;
}

bool StoryProxy::IsStopped() const {
    return StoryManager::Instance().StoryStoped();
}

void StoryProxy::StopStory(bool interrupt) {
    StoryManager::Instance().Stop(interrupt);
}

void StoryProxy::ShowTip(bool visible) {
    if (const auto panel = Facade::Instance().RetrieveMediator(StoryMediator::NAME).As<StoryMediator>())
        panel->SetTipVisbile(visible);
}

void StoryProxy::OnStartStoryProcess(int storyId) {
    StoryManager::Instance().Request(storyId);
}

void StoryProxy::OnGetStoryConversationData(std::shared_ptr<const StoryConfigConversation> config, int index) {
    conversations_ = std::move(config);
    current_ = previous_ = NoLine;
    ShowConversation(index);
}

void StoryProxy::ShowConversation(int index) {
    if (!LineAt(index)) return Console::Error("The conversation of story {} has no line {}", CurrentStoryId(), index);
    previous_ = std::exchange(current_, index);
    Raise(GameEventType::Story_UpdateConversationInfo, index);
}

void StoryProxy::OnStoryResetData() {
    conversations_ = nullptr;
    current_ = previous_ = NoLine;
}

void StoryProxy::OnSwitchNight() {
    StoryNightManager::Instance().EnterNight();
}

}  // namespace Game

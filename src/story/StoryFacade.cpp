/*
 * Links the build and close events of the story to its panel, and registers the proxy for the
 * module's lifetime.
 */
#include "story/StoryFacade.h"

#include "story/StoryProxy.h"
#include "story/panel/StoryMediator.h"

namespace Game {

void StoryFacade::OnRegister() {
    subscriptions_.Add(GameEventType::Story_BuildStoryMediator, Bind(this, &StoryFacade::OnBuildStoryMediator));
    subscriptions_.Add(GameEventType::Story_CloseStoryMediator, Bind(this, &StoryFacade::OnCloseStoryMediator));
    RegisterProxy(MakeOwn<StoryProxy>());
}

void StoryFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(StoryProxy::NAME);
}

void StoryFacade::OnBuildStoryMediator() {
    // If no panel could be opened, the event ends here without setting any data.
    if (const auto panel = Open<StoryMediator>()) panel->SetDataComplete();
}

void StoryFacade::OnCloseStoryMediator() {
    Close<StoryMediator>();
}

}  // namespace Game

/*
 * Ties the tutorial's events to its overlay: one event opens it for a step, one for a prompt at a
 * position, and one closes it. Both ways of opening go through OpenOverlay. OnRemove undoes what
 * OnRegister set up, the subscriptions and the proxy.
 */
#include "tutorial/BeginnerTutorialFacade.h"

#include "config/SystemTables.h"
#include "engine/base/Console.h"
#include "tutorial/BeginnerTutorialProxy.h"
#include "tutorial/overlay/BeginnerTutorialMediator.h"

namespace Game {

void BeginnerTutorialFacade::OnRegister() {
    using Event = GameEventType;
    using Self = BeginnerTutorialFacade;
    subscriptions_.Add(Event::BeginnerTutorial_BuildBeginnerTutorialMediator,
                       Bind(this, &Self::OnBuildBeginnerTutorialMediator));
    subscriptions_.Add(Event::BeginnerTutorial_CloseBeginnerTutorialMediator,
                       Bind(this, &Self::OnCloseBeginnerTutorialMediator));
    subscriptions_.Add(Event::BeginnerTutroial_BuildOperationPrompt, Bind(this, &Self::OnBuildOperateionPrompt));
    // The handlers are in place first, so an event raised while the proxy registers would already
    // be heard.
    RegisterProxy(MakeOwn<BeginnerTutorialProxy>());
}

void BeginnerTutorialFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(BeginnerTutorialProxy::NAME);
}

// An overlay without a step would only keep the board from taking moves.
void BeginnerTutorialFacade::OnBuildBeginnerTutorialMediator(int beginnerTutorialID) {
    const auto step = GuideCfgManager::Instance().GetConfigByID(beginnerTutorialID);
    if (!step) return Console::Error("The tutorial has no step {}", beginnerTutorialID);
    // Unlike a prompt, a step is set without asking whether an overlay is already showing.
    OpenOverlay()->SetMediatorData(*step);
}

// Nor may a prompt take the place of a step, whose chain would never end.
void BeginnerTutorialFacade::OnBuildOperateionPrompt(Vec3 postion) {
    // A prompt that comes while an overlay is showing is dropped, not kept for later.
    if (!TutorialOverlay::IsShowing()) OpenOverlay()->SetMediatorData(postion);
}

void BeginnerTutorialFacade::OnCloseBeginnerTutorialMediator() {
    Close<BeginnerTutorialMediator>();
}

Ref<BeginnerTutorialMediator> BeginnerTutorialFacade::OpenOverlay() {
    const auto overlay = Open<BeginnerTutorialMediator>();
    overlay->ChangeVisible(true);
    return overlay;
}

}  // namespace Game

/*
 * Turns four events into the opening and closing of two panels, the area celebration and the
 * reward. Opening goes through `Show`, which makes the panel visible before its data is set;
 * closing removes the mediator by its name. Registration also adds the proxy in which areas are
 * looked up, and gives `PopupManager` a maker for the scene switch window.
 */
#include "world/AreaUnlockFacade.h"

#include "core/ui/MakeWindow.h"
#include "economy/RewardMediator.h"
#include "world/picture/SceneSwitchLoadingWindow.h"
#include "world/unlock/AreaUnlockMediator.h"
#include "world/unlock/AreaUnlockProxy.h"

namespace Game {

using Event = GameEventType;

void AreaUnlockFacade::OnRegister() {
    subscriptions_.Add(Event::AreaUnlock_BuildAreaUnlockMediator,
                       Bind(this, &AreaUnlockFacade::BuildAreaUnlockMediator));
    subscriptions_.Add(Event::AreaUnlock_CloseAreaUnlockMediator,
                       Bind(this, &AreaUnlockFacade::CloseAreaUnlockMediator));
    subscriptions_.Add(Event::TaskFeedBack_BuildRewardMediator, Bind(this, &AreaUnlockFacade::BuildRewardMediator));
    subscriptions_.Add(Event::TaskFeedBack_CloseRewardMediator, Bind(this, &AreaUnlockFacade::CloseRewardMediaotr));
    RegisterProxy(MakeOwn<AreaUnlockProxy>());

    // The maker captures nothing of this facade, and `OnRemove` leaves it in place.
    PopupManager::Instance().SetMaker(Popups::SceneSwitch, [](bool needClickClose, const std::string& icon) {
        const auto window = MakeWindow<SceneSwitchLoadingWindow>();
        // Both delegates are bound to the window made in this very call, so each popup fills and
        // tears down its own.
        return Popup{.window = window,
                     .setData = Bind(window, &SceneSwitchLoadingWindow::SetData, needClickClose, icon),
                     .teardown = Bind(window, &SceneSwitchLoadingWindow::OnDestory)};
    });
}

void AreaUnlockFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(AreaUnlockProxy::NAME);
}

// The body is seen only in this source file, so a panel type must be shown from here.
template <class Panel>
Ref<Panel> AreaUnlockFacade::Show() {
    const Ref<Panel> panel = Open<Panel>();
    panel->ChangeVisible(true);
    return panel;
}

void AreaUnlockFacade::BuildAreaUnlockMediator(int feedBackId) {
    // The lookup comes before the opening, so an unknown id is logged and leaves no empty panel on
    // the screen.
    const AreaUnlockData* area = RetrieveProxy(AreaUnlockProxy::NAME).As<AreaUnlockProxy>()->FindArea(feedBackId);
    if (!area) return Console::Error("There is no area to celebrate with the task feedback id {}", feedBackId);
    Show<AreaUnlockMediator>()->SetData(*area);
}

void AreaUnlockFacade::CloseAreaUnlockMediator() {
    RemoveMediator(AreaUnlockMediator::NAME);
}

void AreaUnlockFacade::BuildRewardMediator(int rewardId, int taskId) {
    Show<RewardMediator>()->SetData(rewardId, taskId);
}

void AreaUnlockFacade::CloseRewardMediaotr() {
    RemoveMediator(RewardMediator::NAME);
}

}  // namespace Game

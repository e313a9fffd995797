#include "world/AreaUnlockFacade.h"

#include "economy/RewardMediator.h"

namespace Game {

using Event = GameEventType;

void AreaUnlockFacade::OnRegister() {
    HearWithoutAnswer(Event::AreaUnlock_BuildAreaUnlockMediator, Event::AreaUnlock_CloseAreaUnlockMediator);
    rewardEvents_.Add(Event::TaskFeedBack_BuildRewardMediator, Bind(this, &AreaUnlockFacade::BuildRewardMediator));
    rewardEvents_.Add(Event::TaskFeedBack_CloseRewardMediator, Bind(this, &AreaUnlockFacade::CloseRewardMediaotr));
}

void AreaUnlockFacade::OnRemove() {
    PlaceholderFacade::OnRemove();
    rewardEvents_.RemoveAll();
}

void AreaUnlockFacade::BuildRewardMediator(int rewardId, int taskId) {
    if (!HasMediator(RewardMediator::NAME)) RegisterMediator(MakeOwn<RewardMediator>());
    const auto panel = RetrieveMediator(RewardMediator::NAME).As<RewardMediator>();
    panel->ChangeVisible(true);
    panel->SetData(rewardId, taskId);
}

void AreaUnlockFacade::CloseRewardMediaotr() {
    RemoveMediator(RewardMediator::NAME);
}

}  // namespace Game

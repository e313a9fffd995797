#include "support/driver/SampleLevel.h"

#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"

namespace Game {

void CollectAllTargets() {
    const Ref<MatchProxy> level = MatchProxy::Find();
    for (const auto& [id, left] : MatchProxy::Targets(level->CurrentCollectionDict())) {
        level->OnAddCollectionItem(id, left);
    }
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

}  // namespace Game

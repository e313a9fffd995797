#include "tutorial/BeginnerTutorialProxy.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/services/FirebasePoint.h"
#include "engine/base/Console.h"

namespace Game {

void BeginnerTutorialProxy::OnRegister() {
    using Event = GameEventType;
    using Self = BeginnerTutorialProxy;
    subscriptions_.Add(Event::BeginnerTutorial_PlayNextBeginnerTutorial, Bind(this, &Self::OnPlayNextBeginnerTutorial));
    subscriptions_.Add(Event::BeginnerTutorial_GetBeginnerTutorialGroupIDs,
                       Bind(this, &Self::OnGetBeginnerTutorialGroups));
    // Whoever closes the overlay ends the chain: boosters are free while one runs.
    subscriptions_.Add(Event::BeginnerTutorial_CloseBeginnerTutorialMediator, Bind(this, &Self::OnOverlayClosed));
}

void BeginnerTutorialProxy::OnGetBeginnerTutorialGroups(int currentGuideID) {
    _currentTutorialID = _currentTutorialStartID = currentGuideID;
    _currentTutorialIDs.clear();
    for (int id = currentGuideID; id != 0 && std::ranges::count(_currentTutorialIDs, id) == 0;) {
        const auto step = GuideCfgManager::Instance().GetConfigByID(id);
        if (!step) {
            Console::Error("The tutorial {} leads to a step {} that is missing", currentGuideID, id);
            break;
        }
        _currentTutorialIDs.push_back(id);
        id = step->nextId;
    }
    FirebasePoint::BeignnerTutorialTrigger(currentGuideID);
}

void BeginnerTutorialProxy::OnPlayNextBeginnerTutorial() {
    auto next = std::ranges::find(_currentTutorialIDs, _currentTutorialID);
    if (next == _currentTutorialIDs.end() || ++next == _currentTutorialIDs.end()) {
        ReportIfComplete();
        return EndChain();
    }
    _currentTutorialID = *next;
    Raise(GameEventType::BeginnerTutorial_BuildBeginnerTutorialMediator, _currentTutorialID);
}

void BeginnerTutorialProxy::ReportIfComplete() const {
    if (_currentTutorialIDs.empty() || _currentTutorialID != _currentTutorialIDs.back()) return;
    FirebasePoint::BeginnerTutorialComplete(_currentTutorialStartID);
}

void BeginnerTutorialProxy::EndChain() {
    _currentTutorialID = 0;
    Raise(GameEventType::BeginnerTutorial_CloseBeginnerTutorialMediator);
    Raise(GameEventType::BeginnerTutorial_AllTutorialHaveFinished);
}

}  // namespace Game

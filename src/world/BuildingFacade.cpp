#include "world/BuildingFacade.h"

#include "core/types/StorySource.h"
#include "world/styles/BuildingMediator.h"

namespace Game {
namespace {

/// It only holds the module's name among the proxies: what the panel shows is in the tables and the stores.
class BuildingProxy final : public Proxy {
public:
    static constexpr const char* NAME = "FacilityProxy";
    BuildingProxy() : Proxy(NAME) {}
};

}  // namespace

void BuildingFacade::OnRegister() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Facility_BuildBuildingMediator, Bind(this, &BuildingFacade::OnBuildFacilityMediator));
    subscriptions_.Add(Event::Facility_CloseBuildingMediator, Bind(this, &BuildingFacade::OnCloseFacilityMediator));
    RegisterProxy(MakeOwn<BuildingProxy>());
}

void BuildingFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(BuildingProxy::NAME);
}

void BuildingFacade::OnBuildFacilityMediator(int id, int taskId, bool bStoryOpened, bool scencePackage) {
    Raise(GameEventType::MainView_ChangeBaseUIComponentState, false);
    if (!HasMediator(BuildingMediator::NAME)) RegisterMediator(MakeOwn<BuildingMediator>());
    const auto panel = RetrieveMediator(BuildingMediator::NAME).As<BuildingMediator>();

    _isStoryOpend = bStoryOpened;
    if (bStoryOpened) {
        panel->SetData(StyleOffer::ForTask(id, taskId));
        StorySource::SetTipVisbile(false);
    } else {
        panel->SetData(scencePackage ? StyleOffer::ForScenePackage(id) : StyleOffer::ForRestyling(id));
    }
}

void BuildingFacade::OnCloseFacilityMediator() {
    Raise(GameEventType::MainView_ChangeBaseUIComponentState, true);
    RemoveMediator(BuildingMediator::NAME);
    if (std::exchange(_isStoryOpend, false)) StorySource::SetTipVisbile(true);
}

}  // namespace Game

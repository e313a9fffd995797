/*
 * Opens and closes the style panel, and keeps the rest of the screen in step with it. Opening
 * switches the main view's base components off, silences the roles and picks the offer that the
 * panel shows; closing reverses the first and removes the panel. `_isStoryOpend` carries from one
 * to the other whether the story's tip was hidden. Registration also hands two camera functions to
 * `FacilitySource`.
 */
#include "world/BuildingFacade.h"

#include "core/types/FacilitySource.h"
#include "core/types/StorySource.h"
#include "userdata/PlayerBuildingInfo.h"
#include "world/CameraController.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"
#include "world/WorldFacilityController.h"
#include "world/styles/BuildingMediator.h"

namespace Game {
namespace {

/// It only holds the module's name among the proxies: what the panel shows is in the tables and the stores.
class BuildingProxy final : public Proxy {
public:
    // The proxy is registered and removed under this string, which differs from the class name.
    static constexpr const char* NAME = "FacilityProxy";
    BuildingProxy() : Proxy(NAME) {}
};

// Does nothing without a camera or when the group's place is not found; `place` is read only after
// a successful lookup.
void FlyToGroup(int groupId, double seconds) {
    const Ref<CameraController> camera = CameraController::Instance();
    Vec3 place;
    if (camera && WorldFacilityController::Instance().GetModelWorldPos(groupId, place)) {
        camera->OnMoveToPositionInTime(place, seconds);
    }
}

}  // namespace

void BuildingFacade::OnRegister() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Facility_BuildBuildingMediator, Bind(this, &BuildingFacade::OnBuildFacilityMediator));
    subscriptions_.Add(Event::Facility_CloseBuildingMediator, Bind(this, &BuildingFacade::OnCloseFacilityMediator));
    subscriptions_.Add(Event::Ad_OnADPlayComplete, Bind(this, &BuildingFacade::OnADPlayComplete));
    RegisterProxy(MakeOwn<BuildingProxy>());
    // Neither function is bound to this facade, so they need no undoing when it is removed.
    FacilitySource::Instance() = {CameraController::CheckOpenFacilityChangeView, FlyToGroup};
}

void BuildingFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(BuildingProxy::NAME);
}

void BuildingFacade::OnBuildFacilityMediator(int id, int taskId, bool bStoryOpened, bool scencePackage) {
    Raise(GameEventType::MainView_ChangeBaseUIComponentState, false);
    for (const Ref<RoleComponent>& role : RoleAndNPCController::Instance().Everybody()) role->FallSilent();
    const auto panel = Open<BuildingMediator>();

    // Remembered for the close event, which carries no arguments of its own.
    _isStoryOpend = bStoryOpened;
    if (bStoryOpened) {
        panel->SetData(StyleOffer::ForTask(id, taskId));
        StorySource::SetTipVisbile(false);
    } else {
        // Here `id` is an option; `taskId` is not used on this path.
        panel->SetData(scencePackage ? StyleOffer::ForScenePackage(id) : StyleOffer::ForRestyling(id));
    }
}

void BuildingFacade::OnCloseFacilityMediator() {
    Raise(GameEventType::MainView_ChangeBaseUIComponentState, true);
    RemoveMediator(BuildingMediator::NAME);
    // The exchange clears the flag as it reads it, so the tip comes back only after an opening
    // that hid it, and a second close event leaves it alone.
    if (std::exchange(_isStoryOpend, false)) StorySource::SetTipVisbile(true);
}

// It may come when the panel has closed. The ad's own save, which is asked for in this frame, writes the list too.
void BuildingFacade::OnADPlayComplete(ADType type, int optionId) {
    if (type == ADType::BuyFacility) PlayerBuildingInfo::AddAOptionId(optionId);
}

}  // namespace Game

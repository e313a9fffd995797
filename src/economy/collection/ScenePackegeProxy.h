#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "userdata/PlayerBuildingInfo.h"

namespace Game::inline Module::inline ScenePackage {

/// Lists the special buildings and unlocks them. `ScenePackageFacade` registers it for the whole run.
class ScenePackegeProxy final : public Proxy {
public:
    static constexpr const char* NAME = "ScenePackegeProxy";

    ScenePackegeProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// Ids of the FacilityChange table, in its order.
    const std::vector<int>& AllSpBuilding();
    static const std::vector<int>& HadSpBuilding() { return PlayerBuildingInfo::HadSpBuildingList(); }

private:
    void UnlockSceneItem(int buildingId);

    std::vector<int> allSpBuilding_;
    Subscriptions subscriptions_;
};

}  // namespace Game::inline Module::inline ScenePackage

#pragma once

#include <memory>
#include <utility>

#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

/// The facilities placed in the home world and the style chosen for each group of them, for the run. The world's
/// controller holds the same records, so a change of `IsHide` shows on both sides.
class PlayerFacilityInfo {
public:
    using FacilityMap = Engine::OrderedMap<int, std::shared_ptr<MapFacilityData>>;

    static const FacilityMap& FacilityModelDict() { return Data()._facilityModelDict; }
    static std::shared_ptr<MapFacilityData> GetFacilityModel(int guid);
    /// A record that is already there under this GUID stays.
    static void AddWorldFacilityItem(int guid, std::shared_ptr<MapFacilityData> mapFacilityData);
    static void ChangeFacilityActive(int guid, bool isHide);

    /// The chosen option by group id.
    static const Engine::OrderedMap<int, int>& FacilityGroupOptionDict() { return Data()._facilityGroupOptionDict; }
    /// 0 for a group without a choice.
    static int GetFacilityCurrentOptionID(int groupID);
    /// Ids up to 4020000 mean "no group" and are ignored.
    static void AddCurrentOptionForGroup(int optionID, int groupID);

private:
    struct State {
        Engine::OrderedMap<int, int> _facilityGroupOptionDict;
        FacilityMap _facilityModelDict;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

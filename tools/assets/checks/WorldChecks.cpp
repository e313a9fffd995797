#include <fmt/core.h>

#include <algorithm>

#include "assets/checks/Checks.h"
#include "config/WorldTables.h"
#include "engine/json/Json.h"

namespace ContentBuild {
namespace {

using Game::FacilityChangeCfgManager;

constexpr std::string_view FacilityTemplate = "Assets/Res/Data/World/worldFacilityData.json";

struct Facility {
    int GUID = 0;
    int FacilityOption = 0;
    bool IsHide = false;
    FIELDS(Facility, GUID, FacilityOption, IsHide)
};

struct World {
    std::vector<Facility> MapFacilityDataList;
    FIELDS(World, MapFacilityDataList)
};

}  // namespace

// An option and its facilities name each other; the world shows nothing for an option where they disagree. A hidden
// facility is gone after the first restart, and the player would pay for a style that is not there.
void CheckWorld(const Inspection& inspection) {
    const Output* file = inspection.Find(FacilityTemplate);
    if (!file) return;
    const auto world = Engine::Json::Read<World>(file->data.View(), Engine::Json::Dialect::Server);
    if (!world) return inspection.Problem(*file, world.line, world.error);
    const std::vector<Facility>& facilities = world->MapFacilityDataList;

    for (const auto& [id, option] : inspection.Rows<FacilityChangeCfgManager>()) {
        const auto refuse = [&](const std::string& why) {
            inspection.Problem<FacilityChangeCfgManager>(id, "facilityList", why);
        };
        for (const int guid : option.facilityList) {
            const auto found = std::ranges::find(facilities, guid, &Facility::GUID);
            if (found == facilities.end()) {
                refuse(fmt::format("there is no facility {} in {}", guid, FacilityTemplate));
            } else if (found->FacilityOption != id) {
                refuse(fmt::format("the facility {} belongs to the option {}", guid, found->FacilityOption));
            } else if (found->IsHide) {
                refuse(fmt::format("the facility {} is hidden, so no save keeps it", guid));
            }
        }
    }
}

}  // namespace ContentBuild

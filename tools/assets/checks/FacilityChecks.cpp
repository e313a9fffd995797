/*
 * Checks the facilities placed in the world and the options that exchange them. The records are
 * mapped one by one, tested alone and kept by GUID; the finished map then serves to compare the
 * option table with them. A file that can't be parsed, has no list or holds a record that can't be
 * mapped ends the check, since options compared with half a map would bring false faults.
 */
#include <fmt/core.h>

#include <map>

#include "assets/checks/Checks.h"
#include "config/WorldTables.h"
#include "engine/json/Json.h"
#include "userdata/records/WorldRecords.h"

namespace ContentBuild {
namespace {

namespace Json = Engine::Json;
using Game::FacilityChangeCfgManager;
using Game::MapFacilityData;
using Game::SysPathDefine;

constexpr int LandFacility = 2;

/// The garden is built area by area, and finds an area's facilities by this mark.
bool NamesAnArea(const std::string& name) {
    // The mark may stand anywhere in the name: "Tree_CJ_3_a" belongs to area 3.
    for (int area = 0; area <= 7; ++area) {
        if (name.find(fmt::format("CJ_{}", area)) != std::string::npos) return true;
    }
    return false;
}

std::vector<std::string> FaultsOf(const MapFacilityData& record, const Json::Value& text,
                                  const Inspection& inspection) {
    std::vector<std::string> faults;
    const std::string path = fmt::format(SysPathDefine::WORLD_FACILITY_TEMPLATE_PATH, record.PrefabName);
    // The template is looked for once the name has passed, so a bad name gives one fault and not
    // two.
    if (!NamesAnArea(record.PrefabName)) {
        faults.push_back(fmt::format("the name \"{}\" holds none of CJ_0 to CJ_7", record.PrefabName));
    } else if (!inspection.Find(path)) {
        faults.push_back("there is no template " + path);
    }
    // The lists are measured in the text and not in the mapped record, because there a missing
    // list can be told from a short one.
    for (const std::string_view name : {"FacilitySize", "FacilityScale", "FacilityPosition", "FacilityRotation"}) {
        const Json::Value::Array* list = text[name].AsArray();
        const bool isNeeded = name == "FacilitySize" && record.FacilityType != LandFacility;
        // A list that is there needs three numbers, whichever it is. A missing one matters for
        // FacilitySize alone, and not for land: a FacilityScale of two numbers is refused, while
        // none at all passes.
        if (list ? list->size() < 3 : isNeeded) faults.push_back(fmt::format("{} needs three numbers", name));
    }
    return faults;
}

// An option and its facilities name each other; the world shows nothing for an option where they disagree. A hidden
// facility is gone after the first restart, and the player would pay for a style that is not there.
void CheckOptions(const std::map<int, MapFacilityData>& facilities, const Inspection& inspection) {
    for (const auto& [id, option] : inspection.Rows<FacilityChangeCfgManager>()) {
        const auto refuse = [&](const std::string& why) {
            inspection.Problem<FacilityChangeCfgManager>(id, "facilityList", why);
        };
        for (const int guid : option.facilityList) {
            // The order of these tests counts: the record can be read only after it was found.
            // Each facility gives at most one fault. As a record names a single option, two
            // options can't share a facility.
            const auto found = facilities.find(guid);
            if (found == facilities.end()) {
                refuse(fmt::format("there is no facility {} in {}", guid, SysPathDefine::LOAD_WORLD_FACILITY_PATH));
            } else if (found->second.FacilityOption != id) {
                refuse(fmt::format("the facility {} belongs to the option {}", guid, found->second.FacilityOption));
            } else if (found->second.IsHide) {
                refuse(fmt::format("the facility {} is hidden, so no save keeps it", guid));
            }
        }
    }
}

}  // namespace

void CheckFacilities(const Inspection& inspection) {
    const Output* file = inspection.Need(SysPathDefine::LOAD_WORLD_FACILITY_PATH);
    if (!file) return;
    const auto world = Json::Parse(file->data.View());
    const Json::Value::Array* texts = world ? (*world)["MapFacilityDataList"].AsArray() : nullptr;
    if (!texts) return inspection.Problem(*file, world.line, "there is no list MapFacilityDataList");

    std::map<int, MapFacilityData> facilities;
    for (const Json::Value& text : *texts) {
        const auto record = Json::Map<MapFacilityData>(text, Json::Dialect::Server);
        if (!record) return inspection.Problem(*file, record.line, record.error);
        std::vector<std::string> faults = FaultsOf(*record, text, inspection);
        // The first record of a GUID stays in the map, and the options are compared with that one.
        // The repeat is reported at its own line.
        if (!facilities.emplace(record->GUID, *record).second) faults.emplace_back("an earlier record has this GUID");
        for (const std::string& fault : faults) inspection.Problem(*file, text.Line(), fault);
    }
    CheckOptions(facilities, inspection);
}

}  // namespace ContentBuild

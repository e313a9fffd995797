/*
 * Loads the authored facility template, parses its bytes and hands the facility list to the
 * caller. The failures it tests for end in `Refuse`, which throws with the path and the reason, so
 * a returned list has at least one record.
 */
#include "userdata/WorldFacilityTemplate.h"

#include <fmt/core.h>

#include <stdexcept>

#include "core/Prelude.h"
#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"
#include "engine/json/Json.h"

namespace Game {
namespace {

/// The template has the shape of the facility save file, but only this list of it counts.
struct FacilityTemplate {
    RecordList<MapFacilityData> MapFacilityDataList;
    FIELDS(FacilityTemplate, MapFacilityDataList)
};

[[noreturn]] void Refuse(std::string_view reason) {
    throw std::runtime_error(fmt::format("Cannot use {}: {}", SysPathDefine::LOAD_WORLD_FACILITY_PATH, reason));
}

}  // namespace

RecordList<MapFacilityData> LoadWorldFacilityTemplate() {
    auto& resources = ResourceManager::Instance();
    const auto asset = resources.LoadResource<BytesAsset>(SysPathDefine::LOAD_WORLD_FACILITY_PATH);
    if (!asset) Refuse("it cannot be loaded");
    auto world = Json::Read<FacilityTemplate>(asset->Bytes(), Json::Dialect::Server);
    // Released before the result is checked, because `Refuse` throws and would skip a later
    // release.
    resources.ReleaseResource(asset);

    if (!world) Refuse(world.error);
    if (world->MapFacilityDataList.empty()) Refuse("it has no facility");
    // A member of a local is not moved by itself on return; without this the list would be copied.
    return std::move(world->MapFacilityDataList);
}

}  // namespace Game

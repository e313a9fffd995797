#pragma once

#include "userdata/records/WorldRecords.h"

namespace Game {

/// Fresh records of every facility of the home world, as authored. Throws when the template is missing, broken or
/// empty: without it a save could not be told from one in which everything has been torn down.
RecordList<MapFacilityData> LoadWorldFacilityTemplate();

}  // namespace Game

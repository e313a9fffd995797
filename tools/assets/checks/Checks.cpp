/*
 * Hands one inspection to the checks of each feature in turn. They return nothing, and what they
 * find goes out through the inspection's Problem calls.
 */
#include "assets/checks/Checks.h"

namespace ContentBuild {

void RunChecks(const Inspection& inspection) {
    CheckCore(inspection);
    CheckTasks(inspection);
    CheckTaskChain(inspection);
    CheckClouds(inspection);
    CheckAds(inspection);
    CheckEconomy(inspection);
    CheckShop(inspection);
    CheckRafflesAndRoomStore(inspection);
    CheckFacilities(inspection);
    CheckCharacters(inspection);
    CheckWardrobe(inspection);
    CheckRooms(inspection);
    CheckLevels(inspection);
    CheckGuides(inspection);
    CheckStories(inspection);
    CheckPlants(inspection);
}

}  // namespace ContentBuild

#pragma once

#include "assets/checks/Inspection.h"

namespace ContentBuild {

/// Runs the checks below: what each feature needs of the content, beyond what a file shows by itself.
void RunChecks(const Inspection& inspection);

// Each stands in a file of its own, named after it.

void CheckCore(const Inspection& inspection);
void CheckTasks(const Inspection& inspection);
void CheckTaskChain(const Inspection& inspection);
void CheckClouds(const Inspection& inspection);
void CheckAds(const Inspection& inspection);
void CheckEconomy(const Inspection& inspection);
void CheckShop(const Inspection& inspection);
void CheckRafflesAndRoomStore(const Inspection& inspection);
void CheckFacilities(const Inspection& inspection);
void CheckCharacters(const Inspection& inspection);
void CheckWardrobe(const Inspection& inspection);
void CheckRooms(const Inspection& inspection);
void CheckLevels(const Inspection& inspection);
void CheckGuides(const Inspection& inspection);
void CheckStories(const Inspection& inspection);
void CheckPlants(const Inspection& inspection);

}  // namespace ContentBuild

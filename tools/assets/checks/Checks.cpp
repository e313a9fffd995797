#include "assets/checks/Checks.h"

namespace ContentBuild {

void RunChecks(const Inspection& inspection) {
    CheckWorld(inspection);
}

}  // namespace ContentBuild

#pragma once

namespace Game {

/// Gives a desktop a stand-in for each outside service that neither the platform nor a test has installed. They need no
/// keys and contact nobody: see docs/settings.md. Before start-up; a phone gets none.
void InstallStandIns();

}  // namespace Game

#pragma once

#include <string>

/// The two places of a run: the data folder, which takes everything that the game writes, and the read-only content.
/// The program or the test chooses both before anything uses them. Paths have no "/" at the end.
namespace Engine::Folders {

/// Throws when none was chosen: nothing may ever be written to a guessed place.
const std::string& Data();
/// Creates the folder if need be. False, with a console line, when that fails; it is the data folder all the same.
bool SetData(const std::string& path);
/// Takes the data folder for this process until the run ends: two games on one folder would mix their saves. False,
/// with a console line, when another one has it or nothing can be written there.
bool ClaimData();
/// Makes the folder that the system keeps for this user and product. Empty, with a console line, when that fails.
std::string DefaultData(const std::string& productName);

/// Empty when none was chosen or found.
const std::string& Content();
void SetContent(const std::string& path);
/// Takes the first that exists of `preferred` (may be empty), "content" beside the program and "content" in the build
/// folder above it. False, with a console line, when there is none.
bool FindContent(const std::string& preferred = {});

}  // namespace Engine::Folders

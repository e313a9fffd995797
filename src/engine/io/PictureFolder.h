#pragma once

#include <string>

namespace Engine {

class Picture;

/// Where the player finds the pictures that the game saves: "Pictures" in the data folder, unless the program has
/// chosen the user's own folder.
namespace PictureFolder {

std::string Path();
void SetPath(std::string path);
/// The folder that the desktop keeps for this user's pictures; empty when there is none.
std::string OfUser();

/// Writes a picture that `Snapshot::OfScreen` took as a PNG file of that name, such as "20260321100000.png", making the
/// folder if need be. Never throws: false, with a console line, when the file does not stand.
bool Save(const Picture* picture, const std::string& fileName);

}  // namespace PictureFolder
}  // namespace Engine

#include "engine/io/PictureFolder.h"

#include <cstdlib>

#include "engine/assets/Sprite.h"
#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "engine/base/PerRun.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/render/Texture.h"

namespace Engine::PictureFolder {
namespace {

struct Chosen {
    std::string path;
};

std::string Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

}  // namespace

std::string Path() {
    const std::string& chosen = PerRun<Chosen>().path;
    return chosen.empty() ? Folders::Data() + "/Pictures" : chosen;
}

void SetPath(std::string path) {
    PerRun<Chosen>().path = std::move(path);
}

std::string OfUser() {
    const std::string home = Variable("HOME"), settings = Variable("XDG_CONFIG_HOME");
    if (home.empty()) return {};

    // The folder is named in the user's language, by a line such as XDG_PICTURES_DIR="$HOME/图片".
    constexpr std::string_view Key = "\nXDG_PICTURES_DIR=\"", Home = "$HOME";
    const std::string file = (settings.empty() ? home + "/.config" : settings) + "/user-dirs.dirs";
    const std::string lines = "\n" + Files::Read(file).value_or("");
    if (const auto line = lines.find(Key); line != lines.npos) {
        const auto start = line + Key.size();
        const std::string named = lines.substr(start, lines.find_first_of("\"\n", start) - start);
        if (named.starts_with(Home)) return home + named.substr(Home.size());
        if (named.starts_with('/')) return named;
    }
    return home + "/Pictures";
}

bool Save(const Picture* picture, const std::string& fileName) {
    bool stands = false;
    Guard([&] {
        if (fileName.empty() || fileName.starts_with('.') || fileName.find_first_of("/\\") != fileName.npos) {
            return Console::Error("\"{}\" is no name for a picture", fileName);
        }
        const Pixels* pixels = picture && picture->Region().texture ? picture->Region().texture->Read() : nullptr;
        const std::string file = pixels ? pixels->EncodePng() : "";
        if (file.empty()) return Console::Error("There is no picture to save as {}", fileName);
        stands = Files::CreateFolder(Path()) && Files::Write(Path() + "/" + fileName, file);
    });
    return stands;
}

}  // namespace Engine::PictureFolder

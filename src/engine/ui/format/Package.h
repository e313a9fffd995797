#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/assets/NodeReader.h"
#include "engine/ui/SlicedPicture.h"

namespace Engine::UI {

/// What one package folder holds: the components, pictures and styles by name. The library owns it while it is loaded.
struct Package {
    static constexpr std::string_view ManifestEnding = ".package";
    static constexpr std::string_view ComponentEnding = ".panel";

    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;

    struct File {
        std::string path;
        DataNode root;
    };

    /// Takes the manifest, whose file name is the package's name, or a component. `report.file` is its path.
    void AddFile(DataNode root, DataReport& report);
    /// A name that two pictures share names neither.
    void AddPicture(const std::string& path);

    /// The key in `styles` of what every element with that tag starts from.
    static std::string DefaultsKey(std::string_view tag);

    std::string name;
    /// Other packages may use its items by their bare names, so the game keeps it loaded.
    bool shared = false;
    ByName<File> components;
    ByName<std::string> picturePaths;
    ByName<DataNode> styles;
    std::function<std::optional<SlicedPicture>(const std::string& path)> loadPicture;
};

}  // namespace Engine::UI

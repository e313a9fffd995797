/*
 * Builds the content from an excerpt of the resources with some edits made, and returns the
 * problems the builders find. Tables are read in full and many prefabs replaced by stubs; the
 * edits are then applied in order.
 */
#include "support/EditedContent.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "assets/Builders.h"
#include "engine/io/Files.h"

namespace ContentBuild {

std::vector<std::string> ProblemsAfter(const std::vector<Edit>& edits, const std::vector<std::string>& alsoBuilt) {
    std::vector<Source> sources;
    for (const auto& file : std::filesystem::recursive_directory_iterator("Assets/Res")) {
        const std::string path = file.path();
        const auto holds = [&](const std::string& folder) { return path.starts_with("Assets/Res/" + folder); };
        const bool isAsked = file.is_regular_file() && std::ranges::any_of(alsoBuilt, holds);
        // Stories are left out unless their folder is asked for. An asked folder also keeps its
        // real prefabs, as this test comes before the stubs.
        if (isAsked || path.ends_with(".csv") || (path.ends_with(".json") && !holds("Story/"))) {
            sources.push_back({path, file.path().filename(), Blob(Engine::Files::Read(path).value())});
        } else if (file.path().parent_path() == "Assets/Res/Prefabs/Facility" && path.ends_with(".prefab")) {
            sources.push_back({path, file.path().filename(), Blob(std::string("<object/>"))});
        } else if (path.ends_with("/SceneMask.prefab")) {
            const std::string masks = R"(<object><object name="2"/><object name="3"/></object>)";
            sources.push_back({path, file.path().filename(), Blob(masks)});
        }
    }

    for (const auto& [path, from, to] : edits) {
        const auto source = std::ranges::find(sources, "Assets/Res/" + path, &Source::path);
        // An empty text is found at place 0, so it passes the check below and removes the whole
        // file. Any other text is replaced only where it first occurs, and a missing one throws,
        // so no edit goes by without effect.
        const std::size_t place = source == sources.end() ? std::string::npos : source->Text().find(from);
        if (place == std::string::npos) throw std::logic_error("There is no \"" + from + "\" in " + path);
        if (from.empty()) {
            sources.erase(source);
        } else {
            source->data = Blob(std::string(source->Text()).replace(place, from.size(), to));
        }
    }

    Content content;
    content.MarkAsExcerpt();
    RunBuilders(std::move(sources), content);
    return content.Problems();
}

}  // namespace ContentBuild

#include "assets/Run.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>

#include "assets/Builders.h"
#include "assets/Bundler.h"
#include "assets/Cache.h"
#include "assets/films/FilmBuilder.h"
#include "engine/io/Files.h"

namespace ContentBuild {
namespace {

namespace fs = std::filesystem;
namespace Files = Engine::Files;

/// Sorted; without notes for authors and editors' hidden files.
std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    if (!fs::is_directory(folder)) return files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = entry.path().filename();
        if (entry.is_regular_file() && !name.starts_with('.') && !name.ends_with(".md") && !name.ends_with('~')) {
            files.push_back(entry.path().lexically_normal());
        }
    }
    std::ranges::sort(files);
    return files;
}

std::string StampOf(const std::vector<fs::path>& files) {
    std::string stamp;
    for (const fs::path& file : files) {
        stamp += fmt::format("{} {} {}\n", file.string(), fs::file_size(file),
                             fs::last_write_time(file).time_since_epoch().count());
    }
    return stamp;
}

std::vector<fs::path> SourceFilesOf(const Plan::Target& target) {
    return FilesBelow(fs::path(target.root) / "Assets");
}

std::string StampOfInputs(const Plan& plan) {
    std::string stamp = plan.program.empty() ? "" : StampOf({plan.program});
    for (const Plan::Target& target : plan.targets) stamp += StampOf(SourceFilesOf(target));
    return stamp;
}

std::string StampOfOutputs(const Plan& plan) {
    std::string stamp;
    for (const Plan::Target& target : plan.targets) stamp += target.folder + "\n" + StampOf(FilesBelow(target.folder));
    return stamp;
}

void AddSources(const Plan::Target& target, std::vector<Source>& sources, Content& content) {
    for (const fs::path& file : SourceFilesOf(target)) {
        std::optional<std::string> bytes = Files::Read(file);
        if (!bytes) content.Problem(file.string(), 1, "it cannot be read");
        sources.push_back({file.lexically_relative(fs::path(target.root).lexically_normal()), file,
                           Blob(std::move(bytes).value_or(""))});
    }
}

}  // namespace

Outcome Run(const Plan& plan) {
    // Taken before anything is read: a file that is saved during the build counts as changed the next time.
    const std::string inputs = StampOfInputs(plan);
    const std::string stampFile = plan.cacheFolder + "/stamp";
    if (Files::Read(stampFile) == inputs + StampOfOutputs(plan)) return {.wasUpToDate = true};

    Outcome outcome;
    Cache cache(plan.cacheFolder + "/made");
    std::vector<Source> sources;
    for (const Plan::Target& target : plan.targets) {
        Content content(&cache);
        AddSources(target, sources, content);
        RunBuilders(sources, content);
        const Bundles bundles = MakeBundles(content);
        outcome.problems = content.Problems();
        if (!outcome.problems.empty()) return outcome;
        outcome.bundlesWritten += WriteBundles(bundles, target.folder);
        WriteFilms(content, target.folder);
    }
    cache.Prune();
    Files::Write(stampFile, inputs + StampOfOutputs(plan));
    return outcome;
}

}  // namespace ContentBuild

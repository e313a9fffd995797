/*
 * Builds films from their descriptions and drawings, and later writes them out as plain files.
 * BuildFilms reads all drawings, then parses each film, matches its links to drawings, and takes
 * the encoded bytes from the cache or has them painted and encoded. Faults go into the Content
 * next to the source they belong to. WriteFilms works from the published outputs, so it has to
 * come after BuildFilms.
 */
#include "assets/films/FilmBuilder.h"

#include <fmt/core.h>

#include <set>

#include "assets/Bundler.h"
#include "assets/Cache.h"
#include "assets/films/FilmEncoder.h"
#include "assets/films/FilmPainter.h"
#include "core/defines/SysPathDefine.h"
#include "engine/io/Files.h"

namespace ContentBuild {
namespace {

namespace Files = Engine::Files;
using Drawings = std::map<std::string, Drawing>;

constexpr std::string_view SourceFolder = Game::SysPathDefine::STORY_VIDEO_CLIP_PATH;

// Without a cache the film is made each time, and silently.
Blob Make(const Source& source, const Film& film, const std::vector<const Drawing*>& drawings, Cache* cache) {
    // The key is all that shapes the bytes: the encoder's settings, the film's text, and each
    // drawing's path, content and record. Something new that alters the picture has to go in here,
    // or old films are served for it.
    std::string inputs = fmt::format("{}\n{}\n", FilmEncoding, source.Text());
    for (const Drawing* drawing : drawings) inputs += drawing->path + drawing->svg + drawing->record.Encode();
    if (const auto made = cache ? cache->Find(inputs) : std::nullopt) return *made;

    if (cache) fmt::print(stderr, "Making the film {}\n", source.path);
    const FilmPainter painter(film, drawings);
    std::string bytes = EncodeFilm(film.pictureCount, [&](int picture) { return painter.Paint(picture); });
    if (cache) cache->Store(inputs, bytes);
    return Blob(std::move(bytes));
}

/// Empty when it has faults.
Blob BuildFilm(const Source& source, const Drawings& drawings, Content& content) {
    const std::optional<DataNode> root = content.ParseXml(source);
    if (!root) return {};
    DataReport report{.file = source.path};
    const Film film = Film::Read(*root, report);

    // Each drawing once, in the order of its first link, so the cache key doesn't change from run
    // to run. The pointers lead into the map, which must stay as it is meanwhile.
    std::vector<const Drawing*> shown;
    std::set<std::string> paths;
    for (const DataReport::Link& link : report.links) {
        if (const auto found = drawings.find(link.path); found == drawings.end()) {
            report.problems.push_back({link.line, fmt::format("there is no picture {} among the films'", link.path)});
        } else if (paths.insert(link.path).second) {
            shown.push_back(&found->second);
        }
    }
    content.AddProblems(source, report);
    // Painting and encoding may throw; the error becomes a problem of this film, and the others
    // are still built.
    try {
        if (report.problems.empty()) return Make(source, film, shown, content.GetCache());
    } catch (const std::exception& error) {
        content.Problem(source, 1, error.what());
    }
    return {};
}

}  // namespace

void BuildFilms(Sources sources, Content& content) {
    Drawings drawings;
    // A pass of its own, since a film may come before the drawings it shows.
    for (const Source& source : sources) {
        if (!source.path.ends_with(".svg")) continue;
        for (const Drawing& drawing : ReadDrawings(source, content)) {
            // The first drawing keeps a path, and a second one with it is reported and dropped.
            if (drawings.try_emplace(drawing.path, drawing).second) continue;
            content.Problem(source, drawing.line, fmt::format("there is another picture {}", drawing.path));
        }
    }
    for (const Source& source : sources) {
        if (!source.path.ends_with(".film")) continue;
        // The search starts behind the folder's name, so a slash found there means a subfolder.
        if (source.path.find('/', SourceFolder.size()) != std::string::npos) {
            content.Problem(source, 1, fmt::format("the game looks for films directly in {}", SourceFolder));
        }
        // Published even when the film is empty because of faults, so the output exists under its
        // path either way.
        content.Publish(source, {source.PathAs(".mp4"), std::string(FilmKind), BuildFilm(source, drawings, content)});
    }
}

void WriteFilms(const Content& content, const std::string& folder) {
    const std::string films = folder + "/StoryVideos/";
    for (const Files::Entry& old : Files::List(films)) {
        // Old films go first: a name stays if the content has an output at that path in the source
        // folder.
        if (!content.Has(std::string(SourceFolder) + old.name)) Files::Remove(old.path);
    }
    for (const auto& [path, output] : content.Outputs()) {
        if (output.kind != FilmKind) continue;
        // Within the loop, so no folder is made when there are no films.
        Files::CreateFolder(films);
        WriteIfChanged(films + path.substr(SourceFolder.size()), output.data.View());
    }
}

}  // namespace ContentBuild

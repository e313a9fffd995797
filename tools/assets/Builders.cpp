/*
 * Turns the source files into the built content. Sources are registered and their borrowing is
 * resolved before any builder runs; then each builder gets its files in one batch, in the order of
 * the table. Links between outputs are checked at the end, when all targets have been made. Files
 * that nobody builds and links that lead nowhere become problems, and the run goes on.
 */
#include "assets/Builders.h"

#include <fmt/core.h>

#include <algorithm>

#include "assets/PlainFiles.h"
#include "assets/SceneBuilders.h"
#include "assets/SkeletonSheet.h"
#include "assets/films/FilmBuilder.h"
#include "assets/panels/PanelBuilder.h"
#include "assets/panels/ViewChecks.h"
#include "assets/pictures/Borrowing.h"
#include "assets/pictures/PictureBuilder.h"
#include "assets/tables/TableBuilder.h"
#include "core/defines/SysPathDefine.h"

namespace ContentBuild {

// A file goes to the first builder that fits. Films therefore stand before pictures, which would
// otherwise take the .svg files of the film folder too.
std::span<const Builder> AllBuilders() {
    // A builder that asks what exists stands after those that make it: the tables come last.
    static const Builder builders[] = {
        {{".font"}, BuildFonts},
        {{".ogg"}, BuildSounds},
        {{".txt"}, BuildTexts},
        {{".json"}, BuildJson},
        {{".asset"}, BuildRecords},
        {{".film", ".svg"}, BuildFilms, Game::SysPathDefine::STORY_VIDEO_CLIP_PATH},
        {{".svg", ".spriteatlas"}, BuildPictures},
        {{".skel"}, BuildSkeletons},
        {{".anim"}, BuildClips},
        {{".prefab"}, BuildTemplates},
        {{".scene"}, BuildScenes},
        {{".package", ".panel"}, BuildPanels},
        {{".csv"}, BuildTablesAndInspect},
    };
    return builders;
}

void RunBuilders(std::vector<Source> sources, Content& content) {
    for (const Source& source : sources) content.AddSource(source);
    ResolveBorrowing(sources, content);
    for (Source& source : sources) {
        content.AddSource(source);  // now with what it has borrowed
        PackIfAsked(source, content);
    }

    auto rest = sources.begin();
    for (const Builder& builder : AllBuilders()) {
        // Everything before rest has been handed out. The partition moves this builder's files to
        // the front of what remains, so no file is built twice.
        const auto end = std::partition(rest, sources.end(), [&](const Source& source) {
            return source.path.starts_with(builder.folder) &&
                   std::ranges::any_of(builder.endings, [&](auto ending) { return source.path.ends_with(ending); });
        });
        // The partition does not keep the order, so sorting by path gives the builder the same
        // sequence in every run.
        std::ranges::sort(rest, end, {}, &Source::path);
        if (end != rest) builder.build({rest, end}, content);
        rest = end;
    }
    for (; rest != sources.end(); ++rest) {
        content.Problem(*rest, 1, "nothing builds this kind of file (see docs/content.md)");
    }

    CheckViews(content);
    for (const auto& [path, output] : content.Outputs()) {
        // A link states the kind it expects, so a target that exists under the right path but is
        // of another kind is a problem too.
        for (const auto& [linked, kind, line] : output.links) {
            if (const Output* target = content.Find(linked); !target) {
                content.Problem(output.file, line, fmt::format("there is no {} {}", kind, linked));
            } else if (target->kind != kind) {
                content.Problem(output.file, line, fmt::format("{} is no {} but a {}", linked, kind, target->kind));
            }
        }
    }
}

}  // namespace ContentBuild

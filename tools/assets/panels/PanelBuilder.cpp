/*
 * Builds the UI panels and tries each one out. The sources are parsed, published as data and
 * grouped into packages by bundle; the named packages are then registered and each component is
 * created once per language, just to collect its faults. The registry of packages is global, so it
 * is filled before the trial and emptied after it. Pictures must be among the content's outputs
 * before this runs.
 */
#include "assets/panels/PanelBuilder.h"

#include <algorithm>
#include <map>
#include <set>
#include <tuple>

#include "engine/ui/Packages.h"
#include "engine/ui/format/Builder.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// A part's fault shows in both languages and in every panel that uses the part, and is told once.
class Faults {
public:
    void Add(const DataReport& report) {
        for (const auto& [line, text] : report.problems) faults_.emplace(report.file, line, text);
    }
    void Tell(Sources sources, Content& content) const {
        // The set gives the faults sorted by file and line. A fault's file has to be the path of
        // one of the sources, since the result of the search is used unchecked.
        for (const auto& [path, line, text] : faults_) {
            content.Problem(*std::ranges::find(sources, path, &Source::path), line, text);
        }
    }

private:
    std::set<std::tuple<std::string, int, std::string>> faults_;
};

/// By their description bundles, one to a folder.
std::map<std::string, UI::Package> ReadPackages(Sources sources, Content& content, Faults& faults) {
    std::map<std::string, UI::Package> packages;
    for (const Source& source : sources) {
        std::optional<DataNode> root = content.ParseXml(source);
        if (!root) continue;
        const std::string bundle = DescriptionBundleOf(source.path);
        // Encoded here, before the tree is moved into the package below.
        content.Publish(source, {source.path, std::string(DataAsset::Kind), Blob(root->Encode()), {}, bundle});
        DataReport report{.file = source.path};
        packages[bundle].AddFile(*std::move(root), report);
        faults.Add(report);
    }

    // Comes after the sources are read, as a picture is added only to a package that already
    // exists for its bundle.
    for (const auto& [path, output] : content.Outputs()) {
        const auto package = packages.find(DescriptionBundleOf(path));
        if (output.kind == Picture::Kind && package != packages.end()) package->second.AddPicture(path);
    }
    // The loader reads just the picture's record, for its size and borders. It keeps a reference
    // to the content, so the packages mustn't outlive that.
    for (auto& [bundle, package] : packages) {
        package.loadPicture = [&content](const std::string& path) {
            const SpriteRecord record = SpriteRecord::Decode(content.Find(path)->data.View());
            return UI::SlicedPicture{{.size = record.size}, record.borders};
        };
    }
    return packages;
}

// The widgets are thrown away at once; what counts is the builder's list of faulty files, which
// can include files other than the component's own.
void CreateAll(const UI::Package& package, Faults& faults) {
    for (const auto& [name, file] : package.components) {
        UI::Builder builder;
        if (const Ref<UI::Widget> made = builder.Build({&package, &file})) made->Dispose();
        for (const DataReport& report : builder.FaultyFiles()) faults.Add(report);
        // Frees what was disposed after each component, so the widgets don't pile up over the
        // whole trial.
        Graveyard::FreeMemory();
    }
}

}  // namespace

void BuildPanels(Sources sources, Content& content) {
    Faults faults;
    for (auto& [bundle, package] : ReadPackages(sources, content, faults)) {
        // A package gets registered only with a name. A folder with components and no name is a
        // fault, told at its first component; one with neither is passed over.
        if (!package.name.empty()) {
            UI::Packages::Add(std::move(package));
        } else if (!package.components.empty()) {
            faults.Add({package.components.begin()->second.path, {{1, "its folder needs a file \"<Name>.package\""}}});
        }
    }
    // A component can differ between the branches, so one may fail where the other works.
    for (const char* branch : {"en", "tc"}) {
        UI::Packages::SetBranch(branch);
        for (const auto& [id, package] : UI::Library::Instance().packages) CreateAll(package, faults);
    }
    UI::Packages::RemoveAll();
    faults.Tell(sources, content);
}

}  // namespace ContentBuild

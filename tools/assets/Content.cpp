#include "assets/Content.h"

#include <fmt/core.h>

#include "assets/Xml.h"
#include "core/defines/SysPathDefine.h"
#include "engine/assets/Bundle.h"

namespace ContentBuild {
namespace {

namespace BundleNames = Engine::BundleNames;

/// "shop" for what lies below "Assets/Res/UI/Shop/"; empty outside the UI packages.
std::string PackageStemOf(std::string_view path) {
    const std::string_view base = Game::SysPathDefine::UIPKG_BASE_PATH;
    const std::size_t slash = path.find('/', base.size());
    if (!path.starts_with(base) || slash == path.npos) return {};
    return BundleNames::Flatten(path.substr(base.size(), slash - base.size()));
}

/// "res_table" for what lies in "Assets/Res/Table/".
std::string FolderNameOf(std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos) return "assets";
    std::string_view folder = path.substr(0, slash);
    if (constexpr std::string_view Top = "Assets/"; folder.starts_with(Top)) folder.remove_prefix(Top.size());
    return BundleNames::Flatten(folder);
}

}  // namespace

std::string Source::PathAs(std::string_view ending) const {
    return path.substr(0, path.rfind('.')).append(ending);
}

std::string BundleOf(std::string_view path) {
    if (path.ends_with(".scene")) return BundleNames::OfScene(Engine::AssetNameOf(path));
    const std::string package = PackageStemOf(path);
    return package.empty() ? FolderNameOf(path) : package + "_res";
}

std::string DescriptionBundleOf(std::string_view path) {
    const std::string package = PackageStemOf(path);
    return (package.empty() ? FolderNameOf(path) : package) + "_desc";
}

void Content::Publish(const Source& source, Output output) {
    if (const Output* other = Find(output.path)) {
        return Problem(source, 1, fmt::format("{} is made from {} already", output.path, other->file));
    }
    if (output.bundle.empty()) output.bundle = BundleOf(output.path);
    output.file = source.file;
    const std::string path = output.path;
    outputs_.emplace(path, std::move(output));
}

void Content::Problem(std::string_view file, int line, std::string_view text) {
    problems_.push_back(fmt::format("{}:{}: {}", file, line, text));
}

void Content::AddProblems(const Source& source, const DataReport& report) {
    for (const auto& [line, text] : report.problems) Problem(source, line, text);
}

std::optional<DataNode> Content::ParseXml(const Source& source) {
    DataReport report;
    std::optional<DataNode> root = ReadXml(source.Text(), report);
    AddProblems(source, report);
    return root;
}

void Content::PublishXml(const Source& source, std::string_view kind,
                         const std::function<void(const DataNode&, DataReport&)>& read) {
    PublishXml(source, ParseXml(source), kind, read);
}

void Content::PublishXml(const Source& source, const std::optional<DataNode>& root, std::string_view kind,
                         const std::function<void(const DataNode&, DataReport&)>& read) {
    DataReport report{.file = source.path};
    if (root) read(*root, report);
    isWellFormed_ &= root.has_value();
    AddProblems(source, report);
    // Published even when broken, so that the files which name it are not blamed too.
    Publish(source,
            {source.path, std::string(kind), Blob(root.value_or(DataNode()).Encode()), std::move(report.links)});
}

const Source* Content::FindSource(std::string_view path) const {
    const auto found = sources_.find(path);
    return found == sources_.end() ? nullptr : &found->second;
}

const Output* Content::Find(std::string_view path) const {
    const auto found = outputs_.find(path);
    return found == outputs_.end() ? nullptr : &found->second;
}

}  // namespace ContentBuild

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Blob.h"
#include "engine/assets/NodeReader.h"

namespace ContentBuild {

using Engine::Blob;
using Engine::DataNode;
using Engine::DataReport;

/// An authored file.
struct Source {
    std::string path;  ///< as the game would name it: "Assets/Res/Table/Task.csv"
    std::string file;  ///< where it lies, for messages
    Blob data;

    std::string_view Text() const { return data.View(); }
    /// `path` with another last ending: `PathAs(".bytes")`.
    std::string PathAs(std::string_view ending) const;
};

/// An asset that goes into a bundle.
struct Output {
    std::string path;
    std::string kind;  ///< the `Kind` of the class that reads it
    Blob data;
    /// The assets that it names. They are checked when all builders have run, and their bundles become dependencies.
    std::vector<DataReport::Link> links;
    std::string bundle;  ///< `BundleOf(path)` when left empty
    std::string file;    ///< of its source; set by `Publish`
};

/// One bundle to a folder. Everything below "Assets/Res/UI/Shop/" goes to "shop_res", and each scene to its own.
std::string BundleOf(std::string_view path);
/// "shop_desc" for everything below "Assets/Res/UI/Shop/": where a UI package's descriptions belong.
std::string DescriptionBundleOf(std::string_view path);

class Cache;

/// What one run of the content build has made and found so far. Each builder gets it in turn, on the main thread.
class Content {
public:
    /// Without a cache everything is made anew.
    explicit Content(Cache* cache = nullptr) : cache_(cache) {}

    void Publish(const Source& source, Output output);
    /// Printed as "file:line: text"; fails the build.
    void Problem(std::string_view file, int line, std::string_view text);
    void Problem(const Source& source, int line, std::string_view text) { Problem(source.file, line, text); }
    /// Takes over the problems that a reader found.
    void AddProblems(const Source& source, const DataReport& report);

    /// None, with a problem, when it is not well-formed.
    std::optional<DataNode> ParseXml(const Source& source);
    /// All that most XML formats need: parses, lets the game's own reader check it, and publishes the compiled form
    /// under the source's path with the links that the reader noted.
    void PublishXml(const Source& source, std::string_view kind,
                    const std::function<void(const DataNode&, DataReport&)>& read);
    /// The same for a source that has been parsed already.
    void PublishXml(const Source& source, const std::optional<DataNode>& root, std::string_view kind,
                    const std::function<void(const DataNode&, DataReport&)>& read);

    /// Whether all that `PublishXml` got could be parsed: the features' checks would miss what the rest holds.
    bool IsWellFormed() const { return isWellFormed_; }

    /// These see what the builders before the asking one have published (see Builders.cpp).
    bool Has(std::string_view path) const { return Find(path) != nullptr; }
    const Output* Find(std::string_view path) const;

    /// The authored files, as they were written, for builders of files that name another.
    void AddSource(const Source& source) { sources_.insert_or_assign(source.path, source); }
    const Source* FindSource(std::string_view path) const;

    /// For tests, which build only some folders: the checks pass over those of which nothing is there.
    void MarkAsExcerpt() { isExcerpt_ = true; }
    bool IsExcerpt() const { return isExcerpt_; }

    const std::map<std::string, Output, std::less<>>& Outputs() const { return outputs_; }
    const std::vector<std::string>& Problems() const { return problems_; }
    Cache* GetCache() const { return cache_; }

private:
    Cache* cache_;
    bool isExcerpt_ = false;
    bool isWellFormed_ = true;
    std::map<std::string, Source, std::less<>> sources_;
    std::map<std::string, Output, std::less<>> outputs_;
    std::vector<std::string> problems_;
};

/// A builder gets all sources of its kind at once, sorted by path.
using Sources = std::span<const Source>;

}  // namespace ContentBuild

#include "assets/Bundler.h"

#include <fmt/core.h>

#include <atomic>
#include <set>

#include "assets/Parallel.h"
#include "assets/films/FilmBuilder.h"
#include "core/defines/ResSystemDefine.h"
#include "core/hotupdate/MD5Helper.h"
#include "core/hotupdate/Verifier.h"
#include "core/resources/AssetBase.h"
#include "core/resources/CRC32.h"
#include "engine/assets/Atlas.h"
#include "engine/io/Files.h"

namespace ContentBuild {
namespace {

using namespace Game;
using Needs = std::map<std::string, std::set<std::string>>;

/// Dependencies are kept between whole bundles, not between assets: whoever holds a bundle open then holds all that any
/// asset decoded from it refers to, and a loaded template never finds its sprites emptied.
std::vector<std::string> AllNeededBy(const std::string& bundle, Needs& needs) {
    std::set<std::string> all{bundle};
    for (std::vector<std::string> open{bundle}; !open.empty();) {
        const std::set<std::string>& direct = needs[open.back()];
        open.pop_back();
        for (const std::string& name : direct) {
            if (all.insert(name).second) open.push_back(name);
        }
    }
    all.erase(bundle);
    return {all.begin(), all.end()};
}

BundleContents MakeIndex(const Bundles& bundles, Content& content) {
    AssetBase index;
    std::map<std::uint32_t, std::string_view> keys;
    for (const auto& [path, output] : content.Outputs()) {
        // Only sprites and atlases know pages, and films are files of their own.
        if (output.kind == TexturePage::Kind || output.kind == FilmKind) continue;
        const std::uint32_t key = CRC32::GetCRC32(path);
        if (const auto [first, isNew] = keys.try_emplace(key, path); !isNew) {
            content.Problem(output.file, 1, fmt::format("{} has the same key as {}: rename one", path, first->second));
        }
        index.ABbaseList.push_back({path, key, output.bundle, path, bundles.at(output.bundle).dependencies});
    }
    return {{{AssetBase::EntryName, std::string(BytesAsset::Kind), Blob(index.Encode())}}};
}

}  // namespace

Bundles MakeBundles(Content& content) {
    Bundles bundles;
    Needs needs;
    for (const auto& [path, output] : content.Outputs()) {
        if (output.kind == FilmKind) continue;
        std::set<std::string> links;
        for (const DataReport::Link& link : output.links) {
            const Output* target = content.Find(link.path);
            if (target && links.insert(link.path).second) needs[output.bundle].insert(target->bundle);
        }
        bundles[output.bundle].entries.push_back({path, output.kind, output.data, {links.begin(), links.end()}});
    }
    // A UI package is opened as two bundles, even when it has no pictures of its own.
    for (const auto& [path, output] : content.Outputs()) {
        if (constexpr std::string_view Ending = "_desc"; output.bundle.ends_with(Ending)) {
            bundles.try_emplace(output.bundle.substr(0, output.bundle.size() - Ending.size()) + "_res");
        }
    }
    for (auto& [name, bundle] : bundles) bundle.dependencies = AllNeededBy(name, needs);
    bundles[AssetBase::BundleName] = MakeIndex(bundles, content);
    return bundles;
}

bool WriteIfChanged(const std::string& file, std::string_view bytes) {
    if (const auto old = Blob::OfFile(file); old && old->View() == bytes) return false;
    if (!Files::Write(file, bytes)) throw std::runtime_error("cannot write " + file);
    return true;
}

int WriteBundles(const Bundles& bundles, const std::string& folder) {
    Files::CreateFolder(folder);
    const std::string listFile = folder + "/" + ResSystemDefine::VERIFIED_FILE_NAME;
    for (const Verifier::File& old : Verifier::Parse(Files::Read(listFile).value_or("")).files) {
        if (!bundles.contains(old.name)) Files::Remove(folder + "/" + old.name);
    }

    Verifier list;
    for (const auto& [name, bundle] : bundles) list.files.push_back({name});
    std::atomic<int> written = 0;
    ForEachInParallel("Writing bundles", list.files.size(), [&](std::size_t i) {
        Verifier::File& file = list.files[i];
        const std::string bytes = bundles.at(file.name).Encode();
        file.digest = MD5Helper::OfBytes(bytes);
        written += WriteIfChanged(folder + "/" + file.name, bytes);
    });
    WriteIfChanged(listFile, list.Text());
    return written;
}

}  // namespace ContentBuild

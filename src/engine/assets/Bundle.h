#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Operation.h"

namespace Engine {

class BundleStore;

/// A handle of an open bundle file. Assets are named in it by their path ("Assets/…") and decoded once. Handles of the
/// same file share it; when the last one is closed or dropped, everything loaded from it is emptied.
class Bundle {
public:
    /// Opens the file of that name in the update folder, else in the content folder. None when there is no such file
    /// (silently: the caller knows what it is for) or when it is unreadable or broken (one console line).
    static std::shared_ptr<Bundle> Open(const std::string& name);
    /// The same from memory.
    static std::shared_ptr<Bundle> FromBytes(const std::string& name, std::string bytes);
    /// Whether there is such a file, whole or not.
    static bool Exists(const std::string& name);
    /// A folder whose files count before the shipped ones; empty for none.
    static void SetUpdateFolder(std::string folder);
    /// Where `Open` looks for the file.
    static std::string FileOf(const std::string& name);

    explicit Bundle(std::shared_ptr<BundleStore> store);
    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;
    ~Bundle();

    const std::string& Name() const { return name_; }
    bool IsValid() const;
    void Close();

    /// Also opens every bundle that the assets of this one need, until this handle closes. For those who load without
    /// the game's asset cache, which opens them itself: scenes, UI packages.
    void OpenDependencies();

    /// The paths of the entries of one kind, sorted.
    std::vector<std::string> Paths(std::string_view kind) const;

    /// None when it is missing or of another type (silently), or broken (one console line).
    template <class T>
    std::shared_ptr<T> Load(std::string_view path) {
        return std::dynamic_pointer_cast<T>(Load(path, AssetType::Of<T>()));
    }
    std::shared_ptr<Asset> Load(std::string_view path, AssetType type);

    /// The same with the decoding done in the background, that of the pictures it needs included. The answer is a `T`
    /// or `nullptr`, and comes in a later frame even when the asset is loaded already.
    template <class T>
    Operation<std::shared_ptr<Asset>> LoadInBackground(std::string_view path) {
        return LoadInBackground(path, AssetType::Of<T>());
    }
    Operation<std::shared_ptr<Asset>> LoadInBackground(std::string_view path, AssetType type);

    /// Loads from whichever open bundle holds the path: this is how an asset gets the assets that it names. None, with
    /// a console line, when there is no such asset; silently while a bundle that is needed cannot be opened.
    template <class T>
    static std::shared_ptr<T> Find(std::string_view path) {
        return std::dynamic_pointer_cast<T>(Find(path, AssetType::Of<T>()));
    }
    static std::shared_ptr<Asset> Find(std::string_view path, AssetType type);

    /// At the end of this frame, frees the assets that only their bundle still refers to.
    static void ReleaseUnused();

    /// While the answer is held, the bundles that are in use now stay open and what has been loaded from them stays
    /// loaded, so that it costs nothing to load it again. A bundle that only an earlier answer holds is left out.
    static std::shared_ptr<void> KeepWhatIsInUse();

    /// For tests and the state dump.
    static int OpenCount();
    static int LoadedAssetCount();

private:
    std::string name_;
    std::shared_ptr<BundleStore> store_;
    std::vector<std::shared_ptr<Bundle>> dependencies_;
};

/// The bundles that the content build makes under fixed names.
namespace BundleNames {

/// Holds the `BytesAsset`s below.
inline constexpr const char* Fonts = "fonts";
inline constexpr const char* LatinFont = "Assets/Fonts/Latin.font";
/// A collection of faces; `ChineseFontFace` is the simplified Chinese one.
inline constexpr const char* ChineseFont = "Assets/Fonts/Chinese.font";
inline constexpr int ChineseFontFace = 2;

/// The bundle of its own that "Assets/Scenes/<name>.scene" is in.
std::string OfScene(std::string_view name);
/// Bundle names are in lower case, with "_" for "/".
std::string Flatten(std::string_view text);

}  // namespace BundleNames

}  // namespace Engine

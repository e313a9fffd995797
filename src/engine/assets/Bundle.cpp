/*
 * Opens bundles, hands out handles to them and finds assets across all that are open. The per-run
 * state refers to the stores only weakly; the handles own them, as does the answer of
 * `KeepWhatIsInUse`. An asset is loaded directly through its store, or its decodings are collected
 * first, run in the background and finished in the same order. Assets that nobody uses are
 * released at the end of the frame, in repeated passes over the open stores.
 */
#include "engine/assets/Bundle.h"

#include <algorithm>
#include <set>

#include "engine/app/Frame.h"
#include "engine/assets/Atlas.h"
#include "engine/assets/BundleStore.h"
#include "engine/base/Background.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"

namespace Engine {
namespace {

using StorePtr = std::shared_ptr<BundleStore>;

// Entries whose store is gone stay in `known` until the next bundle is decoded, so each user has
// to lock the pointer and skip the empty ones.
struct OpenBundles {
    struct Known {
        std::string file;  ///< empty for one in memory
        std::weak_ptr<BundleStore> store;
    };
    std::vector<Known> known;
    std::set<std::string> failed;  ///< names that could not be opened at the last attempt
    std::string updateFolder;
    bool releaseIsDue = false;

    std::vector<StorePtr> Stores() const {
        std::vector<StorePtr> stores;
        for (const Known& each : known) {
            if (StorePtr store = each.store.lock()) stores.push_back(std::move(store));
        }
        return stores;
    }

    // Goes through the bundles in the order they were opened, so the earliest wins when two hold
    // the same path. The hash is computed once and lets `MayHold` rule out a store before the
    // lookup by path.
    StorePtr Holding(std::string_view path) const {
        const std::size_t hash = std::hash<std::string_view>()(path);
        for (const Known& each : known) {
            StorePtr store = each.store.lock();
            if (store && store->MayHold(hash) && store->FindSlot(path)) return store;
        }
        return nullptr;
    }

    bool AnyLacksADependency() const {
        return std::ranges::any_of(Stores(), [&](const StorePtr& store) {
            return std::ranges::any_of(store->Dependencies(), [&](const auto& name) { return failed.contains(name); });
        });
    }
};

// Decodes before it touches the list, so a broken bundle leaves no entry behind. `file` is empty
// for bytes from memory, and the message then gives the name.
std::shared_ptr<Bundle> OpenData(const std::string& name, const std::string& file, const Blob& data) {
    try {
        auto store = std::make_shared<BundleStore>(name, BundleContents::Decode(data));
        auto& known = PerRun<OpenBundles>().known;
        std::erase_if(known, [](const auto& each) { return each.store.expired(); });
        known.push_back({file, store});
        return std::make_shared<Bundle>(std::move(store));
    } catch (const FormatError& error) {
        Console::Error("The bundle {} is broken: {}", file.empty() ? name : file, error.what());
        return nullptr;
    }
}

// Only a file that exists but cannot be mapped gets a console line; a missing one is left to the
// caller.
std::shared_ptr<Bundle> OpenFile(const std::string& name, const std::string& file) {
    if (const std::optional<Blob> data = Blob::OfFile(file)) return OpenData(name, file, *data);
    if (Files::Exists(file)) Console::Error("The bundle {} cannot be read", file);
    return nullptr;
}

/// The decodings of one background load: the pages that the asset needs, then the asset itself.
class BackgroundLoad {
public:
    // The asset's own step must come last, as `Finish` returns the result of the last step.
    void Add(const StorePtr& store, const BundleStore::Slot& slot, AssetType type) {
        AddPagesOf(slot);
        steps_.push_back({store, BundleStore::Begin(slot, type)});
    }

    // Works on the collected steps alone; the per-run state and the slots were consulted in `Add`,
    // before the background work began.
    void Decode() {
        for (Step& step : steps_) step.decoding.Run(true);
    }

    // A bundle that was closed meanwhile turns its steps into null, while those of other bundles
    // are still finished.
    std::shared_ptr<Asset> Finish() {
        std::shared_ptr<Asset> last;
        for (Step& step : steps_) {
            const StorePtr store = step.store.lock();
            last = store ? store->Finish(std::move(step.decoding)) : nullptr;
        }
        return last;
    }

private:
    struct Step {
        // Weak, so that a running load does not keep a closed bundle open.
        std::weak_ptr<BundleStore> store;
        BundleStore::Decoding decoding;
    };

    // Follows links through assets of other kinds to reach their pages. If a scene links to a
    // sprite and the sprite to a page, the page gets a step and the sprite does not. A path is
    // marked before its links are followed, so circular links end and a shared page is decoded
    // once. An asset that is already loaded is skipped along with its links.
    void AddPagesOf(const BundleStore::Slot& slot) {
        for (const std::string& path : slot.entry.links) {
            if (!visited_.insert(path).second) continue;
            const StorePtr store = PerRun<OpenBundles>().Holding(path);
            const BundleStore::Slot* linked = store ? store->FindSlot(path) : nullptr;
            if (!linked || linked->asset) continue;
            if (linked->entry.kind == TexturePage::Kind) {
                steps_.push_back({store, BundleStore::Begin(*linked, AssetType::Of<TexturePage>())});
            } else {
                AddPagesOf(*linked);
            }
        }
    }

    std::vector<Step> steps_;
    std::set<std::string> visited_;
};

void ReleaseUnusedIfDue() {
    OpenBundles& open = PerRun<OpenBundles>();
    // What is freed may have been the last to refer to something else.
    for (bool again = std::exchange(open.releaseIsDue, false); std::exchange(again, false);) {
        for (std::size_t i = 0; i < open.known.size(); ++i) {
            if (const StorePtr store = open.known[i].store.lock()) again |= store->ReleaseUnused();
        }
    }
}

}  // namespace

// Compares files, not names: once an update folder supplies the name's file, the next call opens
// that one, even while the shipped one is still open. `failed` keeps the outcome of the latest
// attempt, which `Find` uses to decide whether to stay silent.
std::shared_ptr<Bundle> Bundle::Open(const std::string& name) {
    const std::string file = FileOf(name);
    OpenBundles& open = PerRun<OpenBundles>();
    for (const auto& each : open.known) {
        if (each.file != file) continue;
        if (StorePtr store = each.store.lock()) return std::make_shared<Bundle>(std::move(store));
    }
    std::shared_ptr<Bundle> bundle = OpenFile(name, file);
    open.failed.erase(name);
    if (!bundle) open.failed.insert(name);
    return bundle;
}

bool Bundle::Exists(const std::string& name) {
    return Files::Exists(FileOf(name));
}

std::shared_ptr<Bundle> Bundle::FromBytes(const std::string& name, std::string bytes) {
    return OpenData(name, "", Blob(std::move(bytes)));
}

void Bundle::SetUpdateFolder(std::string folder) {
    PerRun<OpenBundles>().updateFolder = std::move(folder);
}

// Falls back to the content folder without checking that the file is there, so the path also
// serves in messages about missing files.
std::string Bundle::FileOf(const std::string& name) {
    if (const std::string& folder = PerRun<OpenBundles>().updateFolder; !folder.empty()) {
        if (std::string file = folder + "/" + name; Files::Exists(file)) return file;
    }
    return Folders::Content() + "/" + name;
}

// `name_` is declared before `store_` and thus initialized first, while the argument still holds
// the store.
Bundle::Bundle(std::shared_ptr<BundleStore> store) : name_(store->Name()), store_(std::move(store)) {
    ++store_->handles;
}

Bundle::~Bundle() {
    Close();
}

bool Bundle::IsValid() const {
    return store_ != nullptr;
}

// Does nothing the second time, so the destructor may follow an explicit call. The handles are
// counted apart from the shared pointers, because a store can also be held by `KeepWhatIsInUse` or
// by a running call.
void Bundle::Close() {
    if (store_) --store_->handles;
    store_ = nullptr;
    dependencies_.clear();
}

// Opens only the listed names and does not recurse, as the list already includes indirect needs. A
// file that exists but failed has had its line from `Open`. If nothing could be opened, the next
// call tries again.
void Bundle::OpenDependencies() {
    if (!store_ || !dependencies_.empty()) return;
    for (const std::string& name : store_->Dependencies()) {
        if (auto bundle = Open(name)) {
            dependencies_.push_back(std::move(bundle));
        } else if (!Exists(name)) {
            Console::Error("The bundle {} needs {}, which is missing", name_, FileOf(name));
        }
    }
}

std::vector<std::string> Bundle::Paths(std::string_view kind) const {
    std::vector<std::string> paths;
    if (!store_) return paths;
    for (const auto& [path, slot] : store_->Slots()) {
        if (slot.entry.kind == kind) paths.push_back(path);
    }
    return paths;
}

std::shared_ptr<Asset> Bundle::Load(std::string_view path, AssetType type) {
    const StorePtr store = store_;  // linking may run the game's code, which may close this handle
    return store ? store->Load(path, type) : nullptr;
}

// The slot is used only before the background work starts. Both functions share `load`: the first
// decodes, the second finishes the steps and passes on the answer.
Operation<std::shared_ptr<Asset>> Bundle::LoadInBackground(std::string_view path, AssetType type) {
    using Result = Operation<std::shared_ptr<Asset>>;
    const BundleStore::Slot* slot = store_ ? store_->FindSlot(path) : nullptr;
    if (!slot || slot->entry.kind != type.kind) return Result::Answering(nullptr);
    if (slot->asset) return Result::Answering(slot->asset);

    const auto load = std::make_shared<BackgroundLoad>();
    load->Add(store_, *slot, type);
    const Result result = Result::Begin();
    RunInBackground([load] { load->Decode(); }, [load, result] { result.Finish(load->Finish()); });
    return result;
}

// Only the first bundle that holds the path counts. If its entry is of another kind, the console
// line is written even while a dependency is lacking.
std::shared_ptr<Asset> Bundle::Find(std::string_view path, AssetType type) {
    const OpenBundles& open = PerRun<OpenBundles>();
    const StorePtr store = open.Holding(path);
    if (store && store->FindSlot(path)->entry.kind == type.kind) return store->Load(path, type);
    // A bundle that is broken or missing has had its line; one for each of its assets would bury it.
    if (store || !open.AnyLacksADependency()) Console::Error("No open bundle holds the {} {}", type.kind, path);
    return nullptr;
}

void Bundle::ReleaseUnused() {
    PerRun<OpenBundles>().releaseIsDue = true;
    Frame::AtEnd().AddOnce(Bind(&ReleaseUnusedIfDue));
}

// Stores without a handle are alive only through an earlier answer or a running call. They are
// kept only if a kept store depends on them.
std::shared_ptr<void> Bundle::KeepWhatIsInUse() {
    struct Kept {
        std::vector<StorePtr> stores;
        std::vector<std::shared_ptr<Asset>> assets;
    };
    const auto kept = std::make_shared<Kept>();
    std::vector<StorePtr> others;
    for (StorePtr& store : PerRun<OpenBundles>().Stores()) {
        (store->handles > 0 ? kept->stores : others).push_back(std::move(store));
    }
    // The list grows inside the loop, so a store added as a dependency has its assets kept and its
    // own dependencies looked at too. `store` refers to the object behind the pointer and stays
    // valid when the vector reallocates. A store that was moved over leaves null in `others`,
    // hence the check.
    for (std::size_t i = 0; i < kept->stores.size(); ++i) {
        const BundleStore& store = *kept->stores[i];
        for (const auto& [path, slot] : store.Slots()) {
            if (slot.asset) kept->assets.push_back(slot.asset);
        }
        // An asset that was kept before may name one in a bundle that nobody else needs now.
        for (StorePtr& other : others) {
            if (other && std::ranges::count(store.Dependencies(), other->Name()) > 0)
                kept->stores.push_back(std::move(other));
        }
    }
    return kept;
}

int Bundle::OpenCount() {
    return static_cast<int>(PerRun<OpenBundles>().Stores().size());
}

int Bundle::LoadedAssetCount() {
    int count = 0;
    for (const StorePtr& store : PerRun<OpenBundles>().Stores()) {
        for (const auto& [path, slot] : store->Slots()) count += slot.asset != nullptr;
    }
    return count;
}

// "Menu/Main" becomes "scene_menu_main".
std::string BundleNames::OfScene(std::string_view name) {
    return Flatten("scene_" + std::string(name));
}

// Changes only "/" and the letters A to Z; other bytes pass unchanged. Different texts can meet in
// one name: "a/B" and "a_b" both give "a_b".
std::string BundleNames::Flatten(std::string_view text) {
    std::string name;
    for (const char c : text) name += c == '/' ? '_' : c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    return name;
}

}  // namespace Engine

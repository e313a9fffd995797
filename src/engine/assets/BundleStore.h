#pragma once

#include <bitset>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/assets/BundleFormat.h"

namespace Engine {

/// An open bundle file and the assets decoded from it. Its `Bundle` handles share it, and it goes with the last one.
class BundleStore {
public:
    struct Slot {
        BundleEntry entry;
        std::shared_ptr<Asset> asset;
        /// Its bytes could not be decoded. That is said once, however many assets name it.
        bool isBroken = false;
    };

    /// An asset on its way from bytes to a slot. It holds its own data, so the bundle may close meanwhile.
    struct Decoding {
        std::shared_ptr<Asset> asset;
        Blob data;
        std::string failure;

        /// Any thread.
        void Run(bool inBackground);
    };

    BundleStore(std::string name, BundleContents contents);
    ~BundleStore();

    const std::string& Name() const { return name_; }
    const std::vector<std::string>& Dependencies() const { return dependencies_; }
    const auto& Slots() const { return slots_; }
    Slot* FindSlot(std::string_view path);
    /// For asking many bundles for one path: most of those that lack it can tell by its hash alone.
    bool MayHold(std::size_t pathHash) const { return hashes_[pathHash % hashes_.size()]; }

    std::shared_ptr<Asset> Load(std::string_view path, AssetType type);
    /// The two halves of `Load` around `Decoding::Run`. Should the slot have been filled between them, that asset
    /// counts.
    static Decoding Begin(const Slot& slot, AssetType type);
    std::shared_ptr<Asset> Finish(Decoding decoding);

    /// Whether anything was freed.
    bool ReleaseUnused();

    /// How many `Bundle`s are open on it.
    int handles = 0;

private:
    std::string name_;
    std::vector<std::string> dependencies_;
    std::map<std::string, Slot, std::less<>> slots_;
    std::vector<Slot*> filled_;
    std::bitset<2048> hashes_;
};

}  // namespace Engine

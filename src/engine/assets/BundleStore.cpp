/*
 * Decodes a bundle's entries into shared assets on demand, so that a path gives one asset to all
 * who ask. Load runs Begin, Decoding::Run and Finish in a row; the same three steps can be split
 * so that Run works on another thread, as it touches only the Decoding. Finish fills the slot, and
 * ReleaseUnused clears it again once nobody else holds the asset.
 */
#include "engine/assets/BundleStore.h"

#include <utility>

#include "engine/base/Console.h"
#include "engine/base/Guard.h"

namespace Engine {

void BundleStore::Decoding::Run(bool inBackground) {
    try {
        asset->Decode(data);
        if (inBackground) asset->Prepare();
    } catch (...) {
        // An error is kept as text, so that it can cross from one thread to another; Finish takes
        // an empty text for success.
        failure = DescribeException(std::current_exception());
    }
}

BundleStore::BundleStore(std::string name, BundleContents contents)
    : name_(std::move(name)), dependencies_(std::move(contents.dependencies)) {
    for (BundleEntry& entry : contents.entries) {
        std::string path = entry.path;
        // MayHold tests the same bit, so its callers must hash the path in the same way: a hash of
        // 5000 sets bit 5000 % 2048 = 904.
        hashes_.set(std::hash<std::string_view>()(path) % hashes_.size());
        slots_.try_emplace(std::move(path), Slot{std::move(entry)});
    }
}

BundleStore::~BundleStore() {
    for (const auto& [path, slot] : slots_) {
        if (!slot.asset) continue;
        // Others may still hold the asset, so it is stripped of its contents, which also breaks
        // circles of assets.
        slot.asset->emptied_ = true;
        slot.asset->Empty();
    }
}

BundleStore::Slot* BundleStore::FindSlot(std::string_view path) {
    const auto found = slots_.find(path);
    return found == slots_.end() ? nullptr : &found->second;
}

std::shared_ptr<Asset> BundleStore::Load(std::string_view path, AssetType type) {
    const Slot* slot = FindSlot(path);
    if (!slot || slot->entry.kind != type.kind) return nullptr;
    // A broken slot has no asset and gives nullptr without another try.
    if (slot->asset || slot->isBroken) return slot->asset;
    Decoding decoding = Begin(*slot, type);
    decoding.Run(false);
    return Finish(std::move(decoding));
}

BundleStore::Decoding BundleStore::Begin(const Slot& slot, AssetType type) {
    Decoding decoding{type.make(), slot.entry.data};
    decoding.asset->path_ = slot.entry.path;
    decoding.asset->name_ = AssetNameOf(slot.entry.path);
    return decoding;
}

std::shared_ptr<Asset> BundleStore::Finish(Decoding decoding) {
    Slot& slot = *FindSlot(decoding.asset->Path());
    if (slot.asset || slot.isBroken) return slot.asset;
    slot.isBroken = !decoding.failure.empty();
    if (!slot.isBroken) {
        // In its slot before it links, so that assets may name one another in a circle.
        slot.asset = decoding.asset;
        try {
            decoding.asset->Link();
            // A map never moves its elements, so the pointer stays good.
            filled_.push_back(&slot);
            return decoding.asset;
        } catch (...) {
            decoding.failure = DescribeException(std::current_exception());
            std::exchange(slot.asset, nullptr)->Empty();
        }
    }
    Console::Error("The asset {} in the bundle {} is broken: {}", slot.entry.path, name_, decoding.failure);
    return nullptr;
}

bool BundleStore::ReleaseUnused() {
    // Their destructors run last, as they may give other assets back.
    std::vector<std::shared_ptr<Asset>> unused;
    std::erase_if(filled_, [&](Slot* slot) {
        // A count of one is the slot's own share.
        if (slot->asset.use_count() != 1 || slot->asset->IsPartlyInUse()) return false;
        unused.push_back(std::move(slot->asset));
        return true;
    });
    return !unused.empty();
}

}  // namespace Engine

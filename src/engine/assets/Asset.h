#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Blob.h"
#include "engine/base/InstanceId.h"

namespace Engine {

/// Something loaded from a bundle, shared by `std::shared_ptr`. When its bundle closes it is emptied: whoever still
/// holds it keeps a harmless shell that shows and plays nothing.
///
/// A loadable class has a default constructor, names the entries that it reads in `static constexpr std::string_view
/// Kind`, and overrides the hooks below. That is all the registration there is.
class Asset : public std::enable_shared_from_this<Asset> {
public:
    Asset() = default;
    /// For an asset that is made at run time.
    explicit Asset(std::string name) : name_(std::move(name)) {}
    Asset(const Asset&) = delete;
    Asset& operator=(const Asset&) = delete;
    virtual ~Asset() = default;

    /// The file's name without folder and endings.
    const std::string& Name() const { return name_; }
    /// "Assets/…"; empty for one made at run time.
    const std::string& Path() const { return path_; }
    std::int32_t InstanceId() const { return instanceId_; }
    bool IsEmptied() const { return emptied_; }

protected:
    /// Reads the entry, perhaps on the worker thread: touch nothing but this object. Throws when the data is broken.
    virtual void Decode(const Blob&) {}
    /// Follows `Decode` in a background load only: work that would otherwise wait for the first use.
    virtual void Prepare() {}
    /// Follows on the main thread: fetch the assets that this one names with `Bundle::Find`. May throw too.
    virtual void Link() {}
    /// Whether somebody holds a part of it, though not the asset. Released and loaded again, that part would exist
    /// twice.
    virtual bool IsPartlyInUse() const { return false; }
    /// The bundle has closed: let go of data and of other assets.
    virtual void Empty() {}

private:
    friend class BundleStore;

    std::string name_;
    std::string path_;
    std::int32_t instanceId_ = NewInstanceId();
    bool emptied_ = false;
};

/// "Coin" for "Assets/Res/Coin.skel.bytes".
std::string_view AssetNameOf(std::string_view path);

/// A loadable class as a value.
struct AssetType {
    std::string_view kind;
    std::shared_ptr<Asset> (*make)() = nullptr;
    bool (*accepts)(const Asset&) = nullptr;

    /// A class that names a `LoadedAs` is a base of what is really made.
    template <std::derived_from<Asset> T>
    static constexpr AssetType Of() {
        const auto make = []() -> std::shared_ptr<Asset> {
            if constexpr (requires { typename T::LoadedAs; }) {
                return std::make_shared<typename T::LoadedAs>();
            } else {
                return std::make_shared<T>();
            }
        };
        return {T::Kind, make, [](const Asset& asset) { return dynamic_cast<const T*>(&asset) != nullptr; }};
    }
};

/// A text or plain bytes: a table, a JSON file, a font.
class BytesAsset : public Asset {
public:
    static constexpr std::string_view Kind = "bytes";

    std::string_view Bytes() const { return data_.View(); }
    /// The same bytes, for keeping them beyond the bundle's end.
    const Blob& Data() const { return data_; }

private:
    void Decode(const Blob& data) override { data_ = data; }
    void Empty() override { data_ = {}; }

    Blob data_;
};

}  // namespace Engine

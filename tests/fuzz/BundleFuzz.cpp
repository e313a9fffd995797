/*
 * Feeds arbitrary bytes to the bundle reader and, if they form a bundle, loads its entries of five
 * kinds by the paths that the bundle itself lists. Texture pages are also read back, and byte
 * entries are decoded as an asset index.
 */
#include "core/resources/AssetBase.h"
#include "engine/assets/Atlas.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/DataNode.h"
#include "engine/assets/Sprite.h"
#include "engine/base/Console.h"
#include "engine/render/Texture.h"

namespace {

using namespace Engine;

template <class T>
void LoadAll(Bundle& bundle, void (*use)(T&) = nullptr) {
    for (const std::string& path : bundle.Paths(T::Kind)) {
        if (const auto asset = bundle.Load<T>(path); asset && use) use(*asset);
    }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Console::SetEcho(false);
    if (const auto bundle = Bundle::FromBytes("fuzzed", {reinterpret_cast<const char*>(data), size})) {
        LoadAll<Atlas>(*bundle);
        LoadAll<Sprite>(*bundle);
        LoadAll<DataAsset>(*bundle);
        LoadAll<TexturePage>(*bundle, [](TexturePage& page) { page.GetTexture()->Read(); });
        LoadAll<BytesAsset>(*bundle, [](BytesAsset& index) {
            // Most bytes are no index. The refusal is caught for each entry, so that the entries
            // after it are still tried.
            try {
                Game::AssetBase::Decode(index.Bytes());
            } catch (const FormatError&) {
            }
        });
    }
    EndRun();
    return 0;
}

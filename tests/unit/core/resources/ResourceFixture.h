/*
 * Writes a small content folder, opens the bundle manager on it and then starts the asynchronous
 * loader, so that a derived test can load at once. The order matters: the bundles must be on disk
 * before the bundle manager looks for them.
 */
#pragma once

#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Template.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"

namespace Game {

/// Pictures in the bundle "art", two templates in "toys" that show one of them, and the loader running.
class ResourceFixture : public EngineTest {
protected:
    static constexpr const char* Ball = "Assets/Toys/Ball.prefab";
    static constexpr const char* Kite = "Assets/Toys/Kite.prefab";
    static std::string Art(int number) { return fmt::format("Assets/Art/{}.png", number); }

    explicit ResourceFixture(int pictures = 5) {
        std::vector<BundleEntry> entries;
        for (int i = 0; i < pictures; ++i) entries.push_back(TestAssets::PictureEntry(Art(i), {1, 1}));
        for (const char* path : {Ball, Kite}) {
            entries.push_back(
                TestAssets::XmlEntry(path, Template::Kind, "<object><sprite picture='../Art/0.png'/></object>"));
            // The link repeats in full what the XML says relative to the prefab: '../Art/0.png'
            // seen from Assets/Toys is Assets/Art/0.png. It makes "art" a dependency of "toys".
            entries.back().links = {Art(0)};
        }
        TestAssets::WriteContent(DataFolder(), std::move(entries));
        bundles_.InitAssetBundleManager();
        resources_.InitLoadResourceAsync(&host_);
    }

    Object host_;
    AssetBundleManager& bundles_ = AssetBundleManager::Instance();
    ResourceManager& resources_ = ResourceManager::Instance();
};

}  // namespace Game

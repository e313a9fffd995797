#include <chrono>
#include <map>
#include <thread>

#include "Figure.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ObjectManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/app/Frame.h"
#include "engine/assets/Atlas.h"
#include "engine/base/Clock.h"
#include "engine/render/Pixels.h"
#include "engine/scene/Template.h"
#include "support/TestAssets.h"

namespace Game {
namespace {

/// Giving it back is in the time too.
void ParkedInstance(benchmark::State& state) {
    const Sandbox sandbox;
    const std::string path = "Assets/Toys/Ball.prefab";
    const char* xml =
        "<object><sprite picture='Ball.png'/><object name='Shine'><sprite picture='Ball.png'/></object></object>";
    TestAssets::WriteContent(sandbox.DataFolder(), {TestAssets::XmlEntry(path, Template::Kind, xml),
                                                    TestAssets::PictureEntry("Assets/Toys/Ball.png", {96, 96})});
    AssetBundleManager::Instance().InitAssetBundleManager();
    ObjectManager& objects = ObjectManager::Instance();
    for (auto _ : state) objects.ReleaseObject(objects.InstantiateObject(path));
}
BENCHMARK(ParkedInstance);
const Figure parked("taking a parked instance", InMicroseconds("ParkedInstance"), AtMost(5));

/// Each picture has a page of its own.
std::vector<std::string> WritePictures(const std::string& folder, int count, int side) {
    Pixels pixels = Pixels::Blank(side, side);
    for (std::size_t i = 0; i < pixels.bytes.size(); ++i) pixels.bytes[i] = static_cast<std::uint8_t>(i * i / 4099);
    const Blob page(TexturePage::Encode(pixels));

    std::vector<std::string> paths;
    std::vector<BundleEntry> entries;
    for (int i = 0; i < count; ++i) {
        const std::string& path = paths.emplace_back(fmt::format("Assets/Art{}/{}.png", i % 10, i));
        const SpriteRecord record{.size = {1, 1}, .page = path + "#0"};
        entries.push_back({path, std::string(Picture::Kind), Blob(record.Encode()), {record.page}});
        entries.push_back({record.page, std::string(TexturePage::Kind), page});
    }
    TestAssets::WriteContent(folder, std::move(entries));
    return paths;
}

/// Loads so many pictures of that side, on the real clock and with the worker thread.
void BackgroundLoads(benchmark::State& state) {
    const Sandbox sandbox;
    EndRun();  // the sandbox's run has the virtual clock
    const auto paths =
        WritePictures(sandbox.DataFolder(), static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
    AssetBundleManager::Instance().InitAssetBundleManager();
    ResourceManager& resources = ResourceManager::Instance();
    Object host;
    resources.InitLoadResourceAsync(&host);

    double longest = 0;
    for (auto _ : state) {
        Stopwatch frame;  // the first frame includes the asking
        for (int i = 0; const std::string& path : paths) {
            resources.LoadAssetItemAsync(path, static_cast<AsyncPriority>(i++ % 3), nullptr, AssetType::Of<Sprite>());
        }
        while (resources.PendingCount() > 0) {
            Frame::Run();
            longest = std::max(longest, frame.Seconds());
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            frame.Restart();
        }
    }
    if (resources.CachedCount() != std::ssize(paths)) state.SkipWithError("not all pictures were loaded");
    state.counters["longestMs"] = longest * 1000;
}
BENCHMARK(BackgroundLoads)->Args({500, 96})->Args({12, 2048})->Iterations(1)->Unit(benchmark::kMillisecond);
const Figure small("longest frame while 500 small assets load", Counted("BackgroundLoads/500/96", "longestMs", "ms"),
                   AtMost(20));
const Figure large("longest frame while 12 large assets load", Counted("BackgroundLoads/12/2048", "longestMs", "ms"),
                   AtMost(20));

/// Templates that take longer to copy than the loader's 20 ms. Each is asked for twice, so that the second request
/// finds it cached and only the time keeps it from the same frame.
void LargeInstances(benchmark::State& state) {
    const Sandbox sandbox;
    EndRun();
    const DataNode leaf{.tag = "object"};
    const DataNode row{.tag = "object", .children = std::vector(500, leaf)};
    const Blob crowd(DataNode{.tag = "object", .children = std::vector(500, row)}.Encode());
    const std::vector<BundleEntry> entries{{"Assets/A.prefab", std::string(Template::Kind), crowd},
                                           {"Assets/B.prefab", std::string(Template::Kind), crowd}};
    TestAssets::WriteContent(sandbox.DataFolder(), entries);
    AssetBundleManager::Instance().InitAssetBundleManager();
    Object host;
    ResourceManager::Instance().InitLoadResourceAsync(&host);

    std::map<std::int64_t, int> madeInFrame;
    int most = 0;
    const auto count =
        Bind(&host, [&](const Ref<SceneObject>&) { most = std::max(most, ++madeInFrame[Clock::Frame()]); });
    for (auto _ : state) {
        for (const BundleEntry& entry : entries) {
            for (const AsyncPriority priority : {AsyncPriority::HIGHT, AsyncPriority::LOW}) {
                ObjectManager::Instance().InstantiateObjectAsync(entry.path, priority, count);
            }
        }
        while (ResourceManager::Instance().PendingCount() > 0) Frame::Run();
    }
    state.counters["most"] = most;
}
BENCHMARK(LargeInstances)->Iterations(1)->Unit(benchmark::kMillisecond);
const Figure slice("instances of 250,000 objects that the loader makes in one frame", Counted("LargeInstances", "most"),
                   AtMost(1));

}  // namespace
}  // namespace Game

/*
 * Times the taking and giving back of a small template's instance, the frames that run while the
 * title's figures load, and the copying of very large templates. The benchmarks set up their own
 * sandbox, and two of them write the content that they load into its data folder before the bundle
 * manager is initialised. The two loading benchmarks run frames until the resource manager has
 * nothing pending and put their finding into a counter. The Figure constants beside them tie those
 * results to limits.
 */
#include <chrono>
#include <map>
#include <thread>

#include "Figure.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ObjectManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "engine/io/Folders.h"
#include "engine/scene/Template.h"
#include "main/Game.h"
#include "support/TestAssets.h"

namespace Game {
namespace {

/// Giving it back is in the time too.
void ParkedInstance(benchmark::State& state) {
    const Sandbox sandbox;
    const std::string path = "Assets/Toys/Ball.prefab";
    const char* xml =
        "<object><sprite picture='Ball.png'/><object name='Shine'><sprite picture='Ball.png'/></object></object>";
    // The template shows the same picture twice, in its root and in a child, so one picture entry
    // serves both.
    TestAssets::WriteContent(sandbox.DataFolder(), {TestAssets::XmlEntry(path, Template::Kind, xml),
                                                    TestAssets::PictureEntry("Assets/Toys/Ball.png", {96, 96})});
    AssetBundleManager::Instance().InitAssetBundleManager();
    ObjectManager& objects = ObjectManager::Instance();
    // The instance goes back in the same iteration, so the next one can take it again. What the
    // first iteration has to load is spread over the whole count.
    for (auto _ : state) objects.ReleaseObject(objects.InstantiateObject(path));
}
BENCHMARK(ParkedInstance);
const Figure parked("taking a parked instance", InMicroseconds("ParkedInstance"), AtMost(5));

/// The figures and lights of the title, which come in the background while the player watches; on the real clock.
void TitleLoads(benchmark::State& state) {
    const Sandbox sandbox;
    // Asked for while the sandbox's run is still on, because EndRun comes before the value is
    // used.
    const std::string content = Folders::Content();
    double longest = 0;
    for (auto _ : state) {
        EndRun();  // the sandbox's run has the virtual clock
        App::BeginRun({.content = content, .data = sandbox.DataFolder(), .seed = 1, .offline = true});
        StartGame();
        const ResourceManager& resources = ResourceManager::Instance();
        while (resources.PendingCount() == 0) Frame::Run();
        // The loop above runs frames until the first request is pending, or this one could end
        // before loading has begun. Here the frames are timed one by one until nothing is left.
        while (resources.PendingCount() > 0) {
            const Stopwatch frame;
            Frame::Run();
            longest = std::max(longest, frame.Seconds());
            // Comes after the stopwatch has been read, so the pause isn't counted. It gives the
            // background loading real time to get on between frames.
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }
    // The longest frame was kept in seconds, so 0.02 becomes 20, just at the limit.
    state.counters["longestMs"] = longest * 1000;
}
BENCHMARK(TitleLoads)->Iterations(1)->Unit(benchmark::kMillisecond);
const Figure title("longest frame while the title's figures load", Counted("TitleLoads", "longestMs", "ms"),
                   AtMost(20));

/// Templates that take longer to copy than the loader's 20 ms. Each is asked for twice, so that the second request
/// finds it cached and only the time keeps it from the same frame.
void LargeInstances(benchmark::State& state) {
    const Sandbox sandbox;
    EndRun();
    const DataNode leaf{.tag = "object"};
    const DataNode row{.tag = "object", .children = std::vector(500, leaf)};
    // A root with 500 rows of 500 leaves: 1 + 500 + 250,000 = 250,501 objects in one template.
    const Blob crowd(DataNode{.tag = "object", .children = std::vector(500, row)}.Encode());
    const std::vector<BundleEntry> entries{{"Assets/A.prefab", std::string(Template::Kind), crowd},
                                           {"Assets/B.prefab", std::string(Template::Kind), crowd}};
    TestAssets::WriteContent(sandbox.DataFolder(), entries);
    AssetBundleManager::Instance().InitAssetBundleManager();
    Object host;
    ResourceManager::Instance().InitLoadResourceAsync(&host);

    // Counts finished instances by the number of the frame in which the callback runs. Two in the
    // same frame would raise `most` to 2 and miss the target of 1.
    std::map<std::int64_t, int> madeInFrame;
    int most = 0;
    const auto count =
        Bind(&host, [&](const Ref<SceneObject>&) { most = std::max(most, ++madeInFrame[Clock::Frame()]); });
    for (auto _ : state) {
        // Two templates at two priorities make four requests, all placed before the next frame
        // runs. The loop below then waits for all of them, so no callback is left that could reach
        // the local host or map after they are gone.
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

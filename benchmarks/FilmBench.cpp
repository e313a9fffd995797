#include <ctime>

#include "Figure.h"
#include "core/Prelude.h"
#include "core/defines/SysPathDefine.h"
#include "engine/app/Frame.h"
#include "engine/render/Pixels.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/VideoPlayer.h"

namespace Game {
namespace {

std::string Film() {
    return SysPathDefine::VIDEO_CLIP_PATH("JQ_arrival_Video");
}

void FilmDecodes(benchmark::State& state) {
    const Sandbox sandbox;
    const auto decoder = VideoDecoder::Open(Film());
    const VideoDecoder::Facts facts = decoder->GetFacts();
    Pixels pixels = Pixels::Blank(facts.width, facts.height);
    int picture = 0;
    for (auto _ : state) decoder->Read(picture++ % facts.pictures, pixels.bytes.data());
}
BENCHMARK(FilmDecodes)->Iterations(336);  // twice through the film
const Figure decoding("pictures of a film decoded", PerSecond("FilmDecodes"), AtLeast(90));

/// All that the main thread does for a film, the handing over of its pictures included. The virtual clock makes it wait
/// for each of those, which a real one never does: so its own time is counted, not the wall's.
void FilmFrame(benchmark::State& state) {
    const Sandbox sandbox;
    const auto player = SceneObject::Create()->Add<VideoPlayer>();
    player->SetLooping(true);
    player->Prepare(Film());
    Frame::Run();
    player->Play();
    const auto threadSeconds = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    };
    const double start = threadSeconds();
    for (auto _ : state) {
        Frame::Run();
        VideoPlayer::RefreshPictures();
    }
    state.counters["ms"] = (threadSeconds() - start) * 1000 / static_cast<double>(state.iterations());
}
BENCHMARK(FilmFrame)->Iterations(360);
const Figure frame("a film's share of a frame", Counted("FilmFrame", "ms", "ms"), AtMost(0.5));

}  // namespace
}  // namespace Game

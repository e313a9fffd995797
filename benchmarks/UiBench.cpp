#include "Figure.h"
#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/CameraStack.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Toolkit.h"
#include "engine/ui/Ui.h"

namespace Engine {
namespace {

/// A screen full of the kit's buttons, slots, counters and bars, each with a text or an icon.
void FillScreen(int objects) {
    UI::Packages::Add(Bundle::Open("res_game_desc"), Bundle::Open("res_game_res"));
    UI::Root& root = UI::Root::Instance();
    const char* const parts[] = {"ButtonPrimary", "RoundButton", "Counter", "NamePlate", "Bar"};
    for (int i = 0, before = UI::Toolkit::WidgetCount(); UI::Toolkit::WidgetCount() - before < objects; ++i) {
        const auto part = UI::Packages::Create("Res_Game", parts[i % std::size(parts)]);
        part->SetPosition({static_cast<float>(i % 6 * 300), static_cast<float>(i / 6 * 90)});
        if (const auto label = part.As<UI::Label>()) {
            label->SetTitle(Format("Level {0}", i));
            label->SetIcon("ui://Res_Game/icon-star");
        }
        if (const auto bar = part.As<UI::ProgressBar>()) bar->SetValue(i);
        root.AddChild(part);
    }
}

void StillUi(benchmark::State& state) {
    const Sandbox sandbox;
    FillScreen(300);
    Batch batch;
    const auto frameAndQuads = [&] {
        Frame::Run();
        batch.Begin(Screen::Size());
        CameraStack::Draw(batch);
    };
    frameAndQuads();
    const int rasterised = GlyphAtlas::Instance().RasterisedCount();
    const int layouts = TextLayout::LayoutCount();
    for (auto _ : state) frameAndQuads();
    state.counters["layouts"] = TextLayout::LayoutCount() - layouts;
    state.counters["quads"] = batch.QuadCount();
    state.counters["rasterised"] = GlyphAtlas::Instance().RasterisedCount() - rasterised;
}
BENCHMARK(StillUi);

const Figure frame("a still UI with 300 objects: one logical frame and its quads", Milliseconds("StillUi"),
                   AtMost(0.2));
const Figure layouts("texts that a still UI lays out again", Counted("StillUi", "layouts"), AtMost(0));
const Figure glyphs("glyphs that a still UI rasterises again", Counted("StillUi", "rasterised"), AtMost(0));

}  // namespace
}  // namespace Engine

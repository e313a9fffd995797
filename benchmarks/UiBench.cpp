#include "Costs.h"
#include "Figure.h"
#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/Scenes.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/List.h"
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

Ref<UI::Component> ShowGallery(std::string_view panel) {
    for (const std::string stem : {"res_game", "gallery"}) {
        UI::Packages::Add(Bundle::Open(stem + "_desc"), Bundle::Open(stem + "_res"));
    }
    const auto view = UI::Packages::Create<UI::Component>("Gallery", panel);
    UI::Root::Instance().AddChild(view);
    return view;
}

/// At the speed of a hard fling: a new row in every frame.
void VirtualList(benchmark::State& state) {
    const Sandbox sandbox;
    constexpr int Rows = 10'000;
    const auto list = ShowGallery("Lists")->Child<UI::Component>("sheet")->Child<UI::List>("virtual");
    list->MakeVirtual();
    list->SetRenderer(Bind(list, [](int item, const UI::List::Row& row) { row.As<UI::Label>()->Format(item); }));
    list->SetItemCount(Rows);
    for (int item = 0; auto _ : state) {
        list->ScrollToItem(++item % Rows, true);
        Frame::Run();
    }
}
BENCHMARK(VirtualList);

const Figure scrolling("a virtual list of 10,000 rows: the logic of a frame that scrolls", Milliseconds("VirtualList"),
                       AtMost(0.1));

void GalleryButtons(benchmark::State& state) {
    const Sandbox sandbox;
    Scenes::LoadNow("GalleryLawn");
    ShowGallery("Buttons");
    for (auto _ : state) state.counters["batches"] = Costs::Batches();
}
BENCHMARK(GalleryButtons);

const Figure batches("batches of gallery-buttons", Counted("GalleryButtons", "batches"), AtMost(16));

}  // namespace
}  // namespace Engine

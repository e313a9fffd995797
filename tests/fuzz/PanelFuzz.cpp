#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Ui.h"
#include "engine/ui/format/Package.h"

using namespace Engine;

namespace {

/// The root's first child is the manifest; the others are the components "0", "1" and so on.
UI::Package PackageOf(const DataNode& root) {
    UI::Package package;
    for (int i = -1; const DataNode& file : root.children) {
        DataReport report{.file = i < 0 ? "Fuzz.package" : std::to_string(i) + ".panel"};
        package.AddFile(file, report);
        ++i;
    }
    package.AddPicture("card.png");
    package.loadPicture = [texture = Texture::Create(Pixels::Blank(1, 1))](const std::string&) {
        return UI::SlicedPicture{{.texture = texture, .size = {40, 40}}, {10, 10, 10, 10}};
    };
    return package;
}

}  // namespace

/// A compiled package is read, and its first component is made, worked, resized and drawn.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Console::SetEcho(false);
    Clock::UseVirtual();
    try {
        UI::Packages::Add(PackageOf(DataNode::Decode({reinterpret_cast<const char*>(data), size})));
        if (const auto panel = UI::Packages::Create<UI::Component>("Fuzz", "0")) {
            UI::Root::Instance().AddChild(panel);
            if (const auto controller = panel->GetController("c")) controller->SetPage(1);
            UI::Play(panel->GetTransition("t"), {}, {.reversed = true});
            Screen::SetSize({800, 600});
            for (int frame = 0; frame < 3; ++frame) Frame::Run();
            UI::Root::Instance().ObjectAt({20, 20});
            Batch batch;
            batch.Begin(Screen::Size());
            CameraStack::Draw(batch);
        }
    } catch (const FormatError&) {
    }
    EndRun();
    return 0;
}

/*
 * Builds a user interface package from arbitrary bytes and puts its first component through a
 * short session. The decoded tree becomes the package's files in PackageOf, and WorkControls then
 * sets up the child controls and queues the input. The screen is resized before that, because the
 * touches are placed for its new size. The frames follow, then a hit test and a drawing, and a
 * FormatError anywhere before the end counts as a plain refusal.
 */
#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/input/Input.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/ComboBox.h"
#include "engine/ui/List.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Ui.h"
#include "engine/ui/format/Package.h"

using namespace Engine;

namespace {

/// The root's first child is the manifest; the others are the components "0", "1" and so on.
UI::Package PackageOf(const DataNode& root) {
    UI::Package package;
    // Counting from -1 sets the manifest apart: a root with three children gives "Fuzz.package",
    // "0.panel" and "1.panel".
    for (int i = -1; const DataNode& file : root.children) {
        DataReport report{.file = i < 0 ? "Fuzz.package" : std::to_string(i) + ".panel"};
        package.AddFile(file, report);
        ++i;
    }
    package.AddPicture("card.png");
    package.loadPicture = [texture = Texture::Create(Pixels::Blank(1, 1))](const std::string&) {
        // Every picture name gets the same blank texture of one pixel, passed off as 40 by 40, so
        // no image files are needed.
        return UI::SlicedPicture{{.texture = texture, .size = {40, 40}}, {10, 10, 10, 10}};
    };
    return package;
}

/// Fills the lists, opens the combo boxes and types into the inputs among the panel's children.
void WorkControls(UI::Component& panel, std::string_view typed) {
    for (const Ref<UI::Widget>& child : panel.Children()) {
        if (const auto list = child.As<UI::List>()) {
            // The fuzzed data decides through a list's name which mode it gets.
            if (list->Name() == "virtual") list->MakeVirtual();
            if (list->Name() == "looping") list->MakeLooping();
            list->SetItemCount(list->Name() == "virtual" ? 9 : 3);
            // Item 2 exists in either case: it is the last of three or the third of nine.
            list->ScrollToItem(2);
        }
        if (const auto combo = child.As<UI::ComboBox>()) combo->SetItems({"a", "b"});
        if (child) child->Click();
    }
    Input::PutKeystroke({Keystroke::Kind::Text, std::string(typed)});
    Input::PutKeystroke({Keystroke::Kind::Up});
    // A short drag near the edge of the 800 by 600 screen: 599 is the last whole unit within its
    // height.
    Input::PutTouchDown({20, 580});
    Input::PutTouchMove({5, 599});
    Input::PutTouchUp({5, 599});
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
            // The package need not have a controller of this name, hence the test.
            if (const auto controller = panel->GetController("c")) controller->SetPage(1);
            UI::Play(panel->GetTransition("t"), {}, {.reversed = true});
            Screen::SetSize({800, 600});
            // The same bytes serve as the typed text, cut to 40 so that long inputs do not spend
            // their time on typing.
            WorkControls(*panel, {reinterpret_cast<const char*>(data), std::min<std::size_t>(size, 40)});
            for (int frame = 0; frame < 4; ++frame) Frame::Run();
            // The answer is dropped, as only the search itself is exercised.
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

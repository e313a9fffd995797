/*
 * Reads what is special to components: scrolling, clipping, padding and masks, and then the
 * further attributes of lists, combo boxes and text inputs. The present value mostly serves as the
 * fallback, so the same code can fill a new component or change a few things on an existing one.
 * Scrolling is settled before the list part, which takes its direction from the scroller. Whatever
 * needs the finished children, such as a mask or the parts of an input, is queued in `atEnd_` and
 * looked up later.
 */
#include <algorithm>

#include "engine/ui/ComboBox.h"
#include "engine/ui/List.h"
#include "engine/ui/Packages.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/format/Builder.h"

namespace Engine::UI {
namespace {

// The most columns, lines or characters that an attribute may ask for.
constexpr int LargestCount = 10000;
constexpr float LargestGap = 10000;

Direction ReadDirection(NodeReader& read, std::string_view attribute, Direction fallback) {
    return read.Choice(attribute, {{"vertical", Direction::Vertical}, {"horizontal", Direction::Horizontal}}, fallback);
}

int ReadCount(Element& element, std::string_view attribute, int fallback) {
    const int count = element.Read().Integer(attribute, fallback);
    // A count outside the range is not clamped: 10001 or -1 is reported and leaves the fallback. 0
    // is allowed.
    if (count >= 0 && count <= LargestCount) return count;
    element.Where().Problem("\"{}\" must be from 0 to {}", attribute, LargestCount);
    return fallback;
}

// Clamps without a report, unlike `ReadCount`. Negative gaps pass: -5 stays -5, and 20000 becomes
// 10000.
float Bounded(float gap) {
    return std::clamp(gap, -LargestGap, LargestGap);
}

/// The address of the part that an attribute names.
std::string ReadPartAddress(Element& element, std::string_view attribute) {
    const std::string name = element.Read().Text(attribute);
    const auto file = Library::Instance().SeenFrom(*element.Where().package, &Package::components, name);
    // The address carries the package in which the part was found, which may be a shared one and
    // not that of the file.
    if (file) return fmt::format("{}{}/{}", Packages::AddressPrefix, file.package->name, name);
    element.Where().Problem("there is no part \"{}\" in this package or a shared one", name);
    return {};
}

void ReadList(Element& element, List& list) {
    NodeReader& read = element.Read();
    const Ref<Scroller> scroller = list.GetScroller();
    // Works on a copy and hands it back in one piece, so attributes that are missing keep their
    // present values.
    ListLayout layout = list.Layout();
    layout.direction = ReadDirection(read, "direction", scroller ? scroller->GetDirection() : layout.direction);
    // The scroller wins over a "direction" that contradicts it. This has to be settled before the
    // lanes, whose attribute depends on it.
    if (scroller && scroller->GetDirection() != layout.direction) {
        element.Where().Problem("a list scrolls in the direction of its rows");
        layout.direction = scroller->GetDirection();
    }
    // Rows that run down are counted in "columns", rows that run across in "lines"; the attribute
    // for the other direction is not read here.
    layout.lanes = ReadCount(element, layout.direction == Direction::Vertical ? "columns" : "lines", layout.lanes);
    layout.gap = {Bounded(read.Number("columnGap", layout.gap.x)), Bounded(read.Number("lineGap", layout.gap.y))};
    // The words become shares of the free room: 0 for the near side, 0.5 for the middle, 1 for the
    // far side.
    layout.alignment = {read.Choice("align", {{"left", 0.f}, {"center", 0.5f}, {"right", 1.f}}, layout.alignment.x),
                        read.Choice("valign", {{"top", 0.f}, {"middle", 0.5f}, {"bottom", 1.f}}, layout.alignment.y)};
    layout.folds = read.Flag("folds", layout.folds);
    list.SetLayout(layout);
    if (read.Has("selects")) list.SetSelects(read.Flag("selects"));
    if (read.Has("row")) list.SetRowAddress(ReadPartAddress(element, "row"));
}

}  // namespace

void Builder::ReadComponent(Element& element, Component& component, bool isNew) {
    NodeReader& read = element.Read();
    // Has to come before `ReadList`, which asks the list for its scroller.
    if (read.Has("scroll")) component.MakeScrolling(ReadDirection(read, "scroll", Direction::Vertical));
    component.SetSolid(read.Flag("solid", component.IsSolid()));
    component.SetClips(read.Flag("clip", component.Clips()));
    if (read.Has("padding")) {
        const Vec2 padding = read.Vector2("padding");
        component.SetPadding({Bounded(padding.x), Bounded(padding.y)});
    }
    component.SetMaskReversed(read.Flag("maskReversed", component.IsMaskReversed()));
    if (read.Has("mask")) {
        // The child may not be built yet. The name and the origin are copied, as the element need
        // not outlive this call, while the component is held by reference and must still exist
        // when the list is run.
        atEnd_.push_back([&component, name = read.Text("mask"), origin = element.Where()] {
            component.SetMask(component.Child(name));
            // Reading the mask back shows whether the child was found.
            if (!component.GetMask()) origin.Problem("mask: there is no child \"{}\"", name);
        });
    }

    if (auto* list = dynamic_cast<List*>(&component)) ReadList(element, *list);
    if (auto* combo = dynamic_cast<ComboBox*>(&component)) {
        // A new combo box has to name its dropdown; a later change may leave it out and keep the
        // one it has.
        if (isNew ? read.Require("dropdown") : read.Has("dropdown")) {
            combo->SetDropdownAddress(ReadPartAddress(element, "dropdown"));
        }
    }
    if (auto* input = dynamic_cast<TextInput*>(&component)) ReadInput(element, *input, isNew);
}

void Builder::ReadInput(Element& element, TextInput& input, bool isNew) {
    input.SetMaxLength(ReadCount(element, "maxLength", input.MaxLength()));
    if (element.Read().Has("multiline")) input.SetMultiline(element.Read().Flag("multiline"));
    // The check below is queued once, when the input is made; later changes need no second one.
    if (!isNew) return;
    atEnd_.push_back([&input, origin = element.Where()] {
        input.RequestLayout();  // its texts may have been restyled since it was built
        const Ref<Component> field = input.Child<Component>("field");
        if (field && field->Child<Text>("text") && field->Child<Text>("prompt")) return;
        origin.Problem("an input needs a component \"field\" with the texts \"text\" and \"prompt\"");
    });
}

}  // namespace Engine::UI

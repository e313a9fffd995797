/*
 * Looks for texts that a player would see badly set, and describes each fault in a line with the
 * widget's path. An Inspector walks the widgets of the root and then those of the views in the
 * scene, carrying the path, the clip area and the opacity down to each text. There the letters are
 * laid out, their ink is measured and mapped to the root, and the result is held against the box,
 * the screen and the clip area.
 */
#include "support/driver/TextFaults.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/scene/SceneTree.h"
#include "engine/text/Characters.h"
#include "engine/text/Paragraph.h"
#include "engine/ui/Root.h"
#include "engine/ui/SceneView.h"
#include "engine/ui/Text.h"
#include "support/driver/Play.h"

namespace Engine {
namespace {

constexpr float SmallestFactor = 0.8f;
/// In design pixels. A letter's advance and a line's height are a little larger than its ink.
constexpr float Slack = 2;
constexpr float Unseen = 0.02f;

// Starts inside out, so that the first point added sets both corners and bounds without a point
// count as empty.
struct Bounds {
    Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};

    void Add(Vec2 point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    // Areas that do not meet give a result that is inside out, which IsEmpty reports.
    Bounds Within(const Bounds& other) const {
        return {{std::max(low.x, other.low.x), std::max(low.y, other.low.y)},
                {std::min(high.x, other.high.x), std::min(high.y, other.high.y)}};
    }
    bool IsEmpty() const { return low.x >= high.x || low.y >= high.y; }
    // Takes the side where the inner one sticks out furthest. In a box from 0 to 100, ink from
    // -1.5 to 101 sticks out by 1.5 and is still held; ink up to 103 is not.
    bool Holds(const Bounds& inner) const {
        return std::max({low.x - inner.low.x, low.y - inner.low.y, inner.high.x - high.x, inner.high.y - high.y}) <=
               Slack;
    }
    Bounds OnRoot(const UI::Widget& widget) const {
        Bounds mapped;
        // All four corners are mapped, since under a rotation any of them can become the
        // outermost.
        for (const Vec2 corner : {low, Vec2{high.x, low.y}, high, Vec2{low.x, high.y}}) {
            mapped.Add(widget.LocalToRoot(corner));
        }
        return mapped;
    }
};

/// Round the letters, without the air above and below the lines.
Bounds InkOf(const Paragraph& paragraph, const TextStyle& style) {
    Bounds ink;
    for (const Paragraph::Line& line : paragraph.lines) {
        if (line.first == line.end) continue;
        // Ink is taken as 0.9 of the letter size, centred in the line. At size 40 and line height
        // 1.5 the middle is 30 below the line's top, so the ink runs from 12 to 48.
        const float middle = line.topLeft.y + line.size * style.lineHeight / 2;
        ink.Add({line.topLeft.x, middle - line.size * 0.45f});
        ink.Add({line.topLeft.x + line.width, middle + line.size * 0.45f});
    }
    return ink;
}

bool ShowsPlaceholder(const Paragraph& paragraph) {
    // Only a closing brace after the first opening one counts: "{0}" is a placeholder, "} {" is
    // not. Without an opening brace the search stands at the end and counts none.
    const auto open = std::ranges::find(paragraph.letters, U'{', &Paragraph::Letter::code);
    return std::ranges::count(open, paragraph.letters.end(), U'}', &Paragraph::Letter::code) > 0;
}

class Inspector {
public:
    explicit Inspector(std::span<const std::string_view> excused) : excused_(excused) {}

    // Can only be called on a temporary, because it moves the list of faults out.
    std::vector<std::string> Run() && {
        screen_ = {{}, UI::Root::Instance().Size()};
        Visit(&UI::Root::Instance(), "", screen_, 1);

        // What stands in the scene may leave the screen with its object.
        screen_ = {{-INFINITY, -INFINITY}, {INFINITY, INFINITY}};
        SceneTree::Walk(SceneTree::Instance().roots, [&](const SceneObject& object) {
            const Ref<UI::SceneView> view = object.Find<UI::SceneView>();
            if (view && view->IsRunning() && view->IsShown() && view->Content()) {
                Visit(view->Content(), object.Name(), screen_, 1);
            }
            return object.IsActive();
        });
        return std::move(faults_);
    }

private:
    // A hidden, nearly transparent or excused widget ends the walk for all below it. Opacity
    // multiplies on the way down: 0.1 inside 0.1 is 0.01, below the limit of 0.02. The clip area
    // is passed by value, so narrowing it does not touch the siblings. A widget without a name
    // adds nothing to the path.
    void Visit(const Ref<UI::Widget>& widget, const std::string& above, Bounds clip, float alpha) {
        alpha *= widget->Alpha();
        if (!widget->Node()->IsActive() || alpha < Unseen || std::ranges::count(excused_, widget->Name()) > 0) return;
        const std::string path = widget->Name().empty() ? above : above + "/" + widget->Name();
        if (const auto text = widget.As<UI::Text>()) return Inspect(*text, path, clip);
        const auto parent = widget.As<UI::Component>();
        if (!parent) return;
        if (parent->Clips()) clip = clip.Within(Bounds{{}, parent->Size()}.OnRoot(*parent));
        for (const auto& child : parent->Children()) Visit(child, path, clip, alpha);
    }

    void Inspect(const UI::Text& text, const std::string& path, const Bounds& clip) {
        const TextLayout& layout = text.Layout();
        const Paragraph paragraph = Paragraph::Set(layout.Text(), layout.Style(), layout.BoxSize());
        const Bounds ink = InkOf(paragraph, layout.Style());
        if (ink.IsEmpty()) return;
        const Bounds shown = ink.OnRoot(text);
        // Text that is wholly outside its clip area, as in a list scrolled away, is no fault; text
        // that shows in part is checked.
        if (shown.Within(clip).IsEmpty()) return;

        const auto any = [&](auto is) { return std::ranges::any_of(paragraph.letters, is); };
        // One text can have several faults. It is called cut off only if it lies on the screen, so
        // that leaving the screen is not reported twice. In the scene pass the screen is endless,
        // so nothing can leave it there. A line break needs no glyph, and full-width letters count
        // only when the game runs in English.
        const std::pair<bool, std::string_view> findings[] = {
            {!Bounds{{}, paragraph.boxSize}.Holds(ink), "leaves its box"},
            {!screen_.Holds(shown), "leaves the screen"},
            {screen_.Holds(shown) && !clip.Holds(shown), "is cut off"},
            {paragraph.shrinkFactor < SmallestFactor - 0.001f, "is shrunk below 80 %"},
            {any([](const auto& letter) { return letter.glyph == Font::Missing && letter.code != U'\n'; }),
             "lacks a glyph"},
            {ShowsPlaceholder(paragraph), "shows a placeholder"},
            {Play::IsEnglish() && any([](const auto& letter) { return Characters::IsFullWidth(letter.code); }),
             "holds Chinese"},
        };
        for (const auto& [isFound, fault] : findings) {
            if (isFound) faults_.push_back(fmt::format("{}: \"{}\" {}", path, layout.Text(), fault));
        }
    }

    std::span<const std::string_view> excused_;
    Bounds screen_;
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> TextFaults(std::span<const std::string_view> excused) {
    return Inspector(excused).Run();
}

}  // namespace Engine

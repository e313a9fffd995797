/*
 * Works out the size and place of an object from its attributes, and turns what refers to its
 * surroundings into relations that go on holding when those change size. Size comes before place,
 * because centring and right alignment need the final size, and a picture's own size fills in for
 * a width or height that was not given. One table of axes lets the same loops serve both
 * directions. The words of "keep" may name objects that do not exist yet, so they wait in `keeps_`
 * until `ResolveKeeps` finds their targets.
 */
#include <algorithm>
#include <array>

#include "engine/ui/Ui.h"
#include "engine/ui/format/Builder.h"

namespace Engine::UI {
namespace {

/// In the order of `Edge`.
constexpr std::array<std::string_view, 8> EdgeNames = {"left", "center", "right",  "width",
                                                       "top",  "middle", "bottom", "height"};

// What differs between the two directions: the attribute names, the member of `Vec2` and the four
// edges. The loops below reach a coordinate through `of`.
struct Axis {
    std::string_view place, length;
    float Vec2::* of;
    Edge nearEnd, centre, farEnd, size;
};

constexpr Axis Axes[] = {
    {"x", "w", &Vec2::x, Edge::Left, Edge::Centre, Edge::Right, Edge::Width},
    {"y", "h", &Vec2::y, Edge::Top, Edge::Middle, Edge::Bottom, Edge::Height},
};

std::string_view NameOf(Edge edge) {
    return EdgeNames[static_cast<std::size_t>(edge)];
}

// The reverse of `NameOf`. Both use the position in `EdgeNames` as the value of the `Edge`, so the
// two orders must stay the same.
std::optional<Edge> EdgeNamed(std::string_view name) {
    const auto found = std::ranges::find(EdgeNames, name);
    return found == EdgeNames.end() ? std::nullopt : std::optional(static_cast<Edge>(found - EdgeNames.begin()));
}

/// The 28 of "right-28"; none when the text does not begin with the word.
std::optional<float> OffsetAfter(std::string_view word, std::string_view text, Element& element,
                                 std::string_view attribute) {
    // "fill" alone gives 0 and "fill-40" gives -40. If the rest is no number, that is reported and
    // 0 is returned, so the word itself still counts as found.
    if (!text.starts_with(word)) return std::nullopt;
    return text == word ? 0 : element.Number(attribute, text.substr(word.size())).value_or(0);
}

}  // namespace

Widget* Builder::SurroundOf(const Widget& widget) {
    return widget.group_ ? static_cast<Widget*>(widget.group_.Get()) : widget.parent_;
}

// A group's box may start anywhere in the parent, so it keeps its position; a parent's area starts
// at 0. An object without either is measured against the design size.
Rect Builder::AreaOf(const Widget& widget) {
    if (widget.group_) return widget.group_->Box();
    const Vec2 size = widget.parent_ ? widget.parent_->Size() : Root::DesignSize;
    return {0, 0, size.x, size.y};
}

void Builder::ReadSize(Element& element, Widget& widget, bool fills) {
    NodeReader& read = element.Read();
    const bool isSafe = read.Choice("size", {{"full", false}, {"safe", true}}, false);
    // Either value of "size" fills both directions; "w" and "h" can still change one of them.
    fills |= read.Has("size");
    if (isSafe) inSafeArea_.emplace_back(&widget);
    Widget* const surround = SurroundOf(widget);
    Vec2 size = widget.Size();
    std::vector<Edge> kept;
    for (const Axis& axis : Axes) {
        if (!fills && !read.Has(axis.length)) continue;
        const std::string text = read.Text(axis.length, "fill");
        if (const auto offset = OffsetAfter("fill", text, element, axis.length)) {
            // In an area 300 wide, "fill-40" gives 260.
            size.*axis.of = AreaOf(widget).Size().*axis.of + *offset;
            kept.push_back(axis.size);
        } else {
            size.*axis.of = element.Number(axis.length, text).value_or(0);
            // A plain number ends an earlier relation, which would otherwise go on setting this
            // length.
            widget.relations_.Drop(axis.size);
        }
    }
    // It is laid out at the design size, and takes the root's when everything is in its place.
    widget.fullSize_ = false;
    widget.SetSize(size);
    // Only an object with no group or parent, filling both directions, follows the root's size.
    widget.fullSize_ = fills && !surround && kept.size() == 2;
    for (const Edge edge : kept) {
        if (surround && !isSafe) widget.relations_.Keep(edge, *surround, edge);
    }
}

void Builder::TakePictureSize(Element& element, Widget& widget) {
    const bool hasWidth = element.Read().Has("w"), hasHeight = element.Read().Has("h");
    // Nothing is left to fill in when both lengths are given or "size" has set them.
    if ((hasWidth && hasHeight) || element.Read().Has("size")) return;
    Vec2 own;
    bool stretches = false;
    if (const auto* image = dynamic_cast<Image*>(&widget)) {
        own = image->GetPicture().region.size;
        stretches = !image->GetPicture().borders.IsNone();
    } else if (const auto* loader = dynamic_cast<Loader*>(&widget)) {
        own = loader->ContentSize();
    }
    // Covers objects that are neither image nor loader and those without a picture, and keeps the
    // divisions below from meeting a zero.
    if (own.x <= 0 || own.y <= 0) return;
    // One given length scales the other: a 200 by 100 picture with a width of 50 gets a height of
    // 25. A picture with borders is stretched instead and keeps its height of 100.
    const float scale = stretches ? 1 : hasWidth ? widget.Width() / own.x : hasHeight ? widget.Height() / own.y : 1;
    widget.SetSize({hasWidth ? widget.Width() : own.x * scale, hasHeight ? widget.Height() : own.y * scale});
}

void Builder::ReadPlace(Element& element, Widget& widget) {
    const Rect area = AreaOf(widget);
    const bool isNew = element.Tag() != "set";
    Widget* const surround = SurroundOf(widget);
    Vec2 position = widget.Position();
    for (const Axis& axis : Axes) {
        const float start = area.Position().*axis.of;
        if (!element.Read().Has(axis.place)) {
            // A new object in a group has a position counted from the group's corner, so the
            // corner is added even when no place is given. An existing one already has it.
            if (isNew) position.*axis.of += start;
            continue;
        }
        const std::string text = element.Read().Text(axis.place);
        const float room = area.Size().*axis.of - widget.Size().*axis.of;
        // The position is that of the anchor point, so an alignment by the edges has to add the
        // anchor's distance from the corner.
        const float anchor = (widget.AnchorPoint() * widget.Size()).*axis.of;
        if (!isNew) {
            // A new place replaces the old one, so relations that held any of these edges must go
            // first.
            for (const Edge edge : {axis.nearEnd, axis.centre, axis.farEnd}) widget.relations_.Drop(edge);
        }

        std::optional<Edge> kept;
        for (const auto& [edge, share] : {std::pair(axis.centre, 0.5f), std::pair(axis.farEnd, 1.0f)}) {
            if (const auto offset = OffsetAfter(NameOf(edge), text, element, axis.place)) {
                // With an area of 300 from 0, a width of 100 and the anchor at the corner, the
                // room is 200: "center" gives 100 and "right-28" gives 172.
                position.*axis.of = start + room * share + anchor + *offset;
                kept = edge;
            }
        }
        // A plain number places the anchor point itself, counted from the start of the area, and
        // makes no relation.
        if (!kept) position.*axis.of = start + element.Number(axis.place, text).value_or(0);
        if (kept && surround) widget.relations_.Keep(*kept, *surround, *kept);
    }
    widget.SetPosition(position);
    // From here on the numbers of pages and transitions mean what they say.
    if (isNew) widget.relations_.moved_ = widget.relations_.resized_ = {};
}

void Builder::ReadKeeps(Element& element, Widget& widget) {
    for (const std::string& word : element.Read().Words("keep")) {
        // "right", "left:title" or "left:title.right"
        const std::string_view text = word;
        // "left:title.right" gives left, title and right. Without a dot both sides use the same
        // edge, and without a colon the target stays empty, which stands for the surroundings.
        const std::size_t colon = text.find(':');
        const std::string_view other = colon == text.npos ? "" : text.substr(colon + 1);
        const std::size_t dot = other.find('.');
        const auto mine = EdgeNamed(text.substr(0, colon));
        const auto theirs = dot == other.npos ? mine : EdgeNamed(other.substr(dot + 1));
        if (mine && theirs) {
            keeps_.push_back({&widget, *mine, *theirs, std::string(other.substr(0, dot)), element.Where()});
        } else {
            element.Where().Problem("keep: \"{}\" is not like \"right\", \"width:title\" or \"left:icon.right\"", word);
        }
    }
}

void Builder::ResolveKeeps(Component& component) {
    // The predicate also makes the relation. What finds its target leaves the list; the rest waits
    // for a call with another component.
    std::erase_if(keeps_, [&](const PendingKeep& keep) {
        Widget& owner = *keep.owner;
        Widget* target = nullptr;
        if (keep.target.empty()) {
            // Without a name the target is the group or the parent, and it is taken when the
            // owner's parent is at hand.
            if (owner.parent_ == &component) target = SurroundOf(owner);
        } else if (owner.parent_ == &component || &owner == &component) {
            // A name means a sibling of the owner, or a child if the owner is this component
            // itself.
            target = component.Child(keep.target).Get();
        }
        if (target) owner.relations_.Keep(keep.mine, *target, keep.theirs);
        return target != nullptr;
    });
}

}  // namespace Engine::UI

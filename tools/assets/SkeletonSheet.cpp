/*
 * Finds the box and pivot of each part in an SVG sheet, and rearranges the sheet when its root
 * asks for that. `MeasureParts` gives the places to the skeleton and `PackIfAsked` rewrites the
 * drawing, both from the same `Measure` and `Packed`, so the two must go on using the same steps
 * or the atlas would no longer fit the picture. `MeasureParts` needs the drawing as it was before
 * `PackIfAsked`, because the rewritten one has no ids on its outermost groups. Results without
 * problems are cached under the full text of the sheet.
 */
#include "assets/SkeletonSheet.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>
#include <stb/stb_rect_pack.h>

#include <algorithm>
#include <memory>

#include "assets/Cache.h"
#include "assets/Xml.h"
#include "engine/render/Texture.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// Part of every cache key: raise it when measuring changes.
constexpr int Version = 1;
/// Clear pixels round each part, so that its edges stay smooth when it turns.
constexpr float Margin = 2;
// Serves both as the attribute's name and as the text that `PackIfAsked` searches for before it
// parses anything.
constexpr std::string_view PackFlag = "data-pack";

// Boxes that only touch do not overlap: one from 0 to 10 and one that starts at 10 pass.
bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

bool IsPart(const DataNode& child) {
    return child.tag == "g" && child.Find("id");
}

bool IsToBePacked(const DataNode& root) {
    return root.Find(PackFlag) && *root.Find(PackFlag) == "true";
}

// Accepts "3,4" and "3 4" alike, but needs exactly two numbers.
std::optional<Vec2> ParsePoint(std::string text) {
    std::ranges::replace(text, ',', ' ');
    const auto numbers = ParseNumbers(text);
    return numbers && numbers->size() == 2 ? std::optional(Vec2{numbers->front(), numbers->back()}) : std::nullopt;
}

// An explicit data-pivot wins, and a group without a transform has its origin at 0 0. Otherwise
// the transform must be a single translate: from "translate(3 4)", 14 characters long, the 3 after
// the bracket are parsed as "3 4".
std::optional<Vec2> PivotOf(const DataNode& group) {
    if (const std::string* pivot = group.Find("data-pivot")) return ParsePoint(*pivot);
    constexpr std::string_view Start = "translate(";
    const std::string* transform = group.Find("transform");
    if (!transform) return Vec2();
    if (!transform->starts_with(Start) || !transform->ends_with(')')) return std::nullopt;
    return ParsePoint(transform->substr(Start.size(), transform->size() - Start.size() - 1));
}

std::optional<Rect> BoxOf(RsvgHandle* drawing, const std::string& id, const RsvgRectangle& sheet) {
    RsvgRectangle ink{};
    if (!rsvg_handle_get_geometry_for_layer(drawing, ("#" + id).c_str(), &sheet, &ink, nullptr, nullptr)) return {};
    // Rounds outwards before adding the margin. Ink from 10.4 to 15.6 becomes a box from 8 to 18,
    // 10 wide. As all edges are whole numbers, packing moves a part by whole pixels and does not
    // change how its edges fall on them.
    const auto down = [](double value) { return static_cast<float>(std::floor(value)) - Margin; };
    const auto up = [](double value) { return static_cast<float>(std::ceil(value)) + Margin; };
    return Rect{down(ink.x), down(ink.y), up(ink.x + ink.width) - down(ink.x), up(ink.y + ink.height) - down(ink.y)};
}

/// The parts where the author has drawn them.
std::vector<SheetPart> Measure(const Source& sheet, const DataNode& root, DataReport& report) {
    const auto* bytes = reinterpret_cast<const guint8*>(sheet.Text().data());
    // A drawing that cannot be parsed gives null, for which the deleter is not called. The
    // condition below tests this before it asks for the size.
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
        rsvg_handle_new_from_data(bytes, sheet.Text().size(), nullptr), g_object_unref);
    RsvgRectangle whole{};
    // A viewBox is compared as text with the size in pixels, so that one unit is one pixel and the
    // boxes need no scaling. The same numbers with commas between them are refused.
    const std::string* viewBox = root.Find("viewBox");
    if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &whole.width, &whole.height) ||
        (viewBox && *viewBox != fmt::format("0 0 {} {}", whole.width, whole.height))) {
        report.problems.push_back({root.line, "a sheet needs a width and a height, and no other viewBox than these"});
        return {};
    }

    std::vector<SheetPart> parts;
    for (const DataNode& group : root.children) {
        if (!IsPart(group)) continue;
        const std::string& id = *group.Find("id");
        const auto problem = [&](std::string_view text) {
            report.problems.push_back({group.line, fmt::format("the part \"{}\" {}", id, text)});
        };
        const auto pivot = PivotOf(group);
        const auto box = BoxOf(drawing.get(), id, whole);
        if (!pivot || !box) {
            problem("must be a drawing that is placed by translate(x y) alone, or has a data-pivot");
            continue;
        }
        // A second part of the same name is reported but still added, so further checks go on with
        // it.
        if (std::ranges::count(parts, id, &SheetPart::name) > 0) problem("is there already");
        // Where the parts lie does not matter on a sheet that will be packed, since they are moved
        // apart afterwards.
        if (!IsToBePacked(root)) {
            if (box->x < 0 || box->y < 0 || box->x + box->width > whole.width || box->y + box->height > whole.height) {
                problem("is too close to the edge of the sheet");
            }
            // Looks only at earlier parts, so each pair is compared once.
            for (const SheetPart& other : parts) {
                if (Overlap(*box, other.area)) problem(fmt::format("is too close to \"{}\"", other.name));
            }
        }
        parts.push_back({id, *box, *pivot});
    }
    return parts;
}

/// Measuring walks the whole drawing for each part, so a sound sheet's answer is kept.
std::vector<SheetPart> Measure(const Source& sheet, const DataNode& root, DataReport& report, Cache* cache) {
    const std::string inputs = fmt::format("parts {}\n{}", Version, sheet.Text());
    // Without a cache, or when the kept text cannot be read, the sheet is simply measured.
    if (const auto kept = cache ? cache->Find(inputs) : std::nullopt) {
        try {
            return SheetPart::ReadAtlas(kept->View());
        } catch (const FormatError&) {  // measured anew
        }
    }
    std::vector<SheetPart> parts = Measure(sheet, root, report);
    // Answers with problems are not kept; a later hit would return the parts without telling of
    // them.
    if (cache && report.problems.empty()) cache->Store(inputs, SheetPart::WriteAtlas(parts));
    return parts;
}

/// Moves the parts apart, on a sheet that is about as wide as high.
std::vector<SheetPart> Packed(std::vector<SheetPart> parts) {
    constexpr int Gap = Texture::SampleReach / 2;  // with the margins, no part reads its neighbour
    constexpr float LongestSide = 1 << 14;         // far more than the picture builder takes
    std::vector<stbrp_rect> cells;
    double area = 0;
    int width = 1, height = 1;
    for (const SheetPart& part : parts) {
        // The limit comes before the cast, because a float too large for an int has no defined
        // result.
        const auto side = [&](float length) { return static_cast<int>(std::min(length, LongestSide)) + Gap; };
        const stbrp_rect& cell =
            cells.emplace_back(stbrp_rect{.w = side(part.area.width), .h = side(part.area.height)});
        area += cell.w * cell.h;
        width = std::max(width, cell.w);
        // The sum of all heights leaves room even for one part above the other.
        height += cell.h;
    }
    // Three cells of 50 by 40 cover 6000, whose root of about 77.5 times 1.1 gives a width of 85.
    // The widest cell still sets the least width.
    width = std::max(width, static_cast<int>(std::sqrt(area) * 1.1));

    stbrp_context context;
    // With as many nodes as the target is wide, stb_rect_pack need not round the widths up.
    std::vector<stbrp_node> nodes(width);
    stbrp_init_target(&context, width, height, nodes.data(), width);
    stbrp_pack_rects(&context, cells.data(), static_cast<int>(cells.size()));
    // The packer gives the cells back in their first order, so cell i belongs to part i.
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const Vec2 corner{static_cast<float>(cells[i].x), static_cast<float>(cells[i].y)};
        // The pivot makes the same move as its box: with the box going from 30 40 to 0 0, a pivot
        // at 35 50 ends at 5 10.
        parts[i].pivot += corner - parts[i].area.Position();
        parts[i].area = {corner.x, corner.y, parts[i].area.width, parts[i].area.height};
    }
    return parts;
}

}  // namespace

std::vector<SheetPart> MeasureParts(const Source& sheet, Content& content) {
    DataReport ignored, report;  // the picture builder has told of broken XML
    const auto root = ReadXml(sheet.Text(), ignored);
    if (!root) return {};
    const std::vector<SheetPart> parts = Measure(sheet, *root, report, content.GetCache());
    // Problems are filed under the sheet, not under the skeleton that uses it.
    content.AddProblems(sheet, report);
    return IsToBePacked(*root) ? Packed(parts) : parts;
}

void PackIfAsked(Source& source, Content& content) {
    if (!source.path.ends_with(".svg") || source.Text().find(PackFlag) == std::string_view::npos) return;
    DataReport ignored;  // told by the builders of the picture and of the skeleton
    std::optional<DataNode> root = ReadXml(source.Text(), ignored);
    if (!root || !IsToBePacked(*root)) return;
    const std::vector<SheetPart> drawn = Measure(source, *root, ignored, content.GetCache()), packed = Packed(drawn);

    Vec2 size{1, 1};
    std::vector<DataNode> children;
    for (DataNode& child : root->children) {
        // Definitions and styles are kept because parts may refer to them. Other outermost
        // elements that are no part are dropped.
        if (child.tag == "defs" || child.tag == "style") children.push_back(child);
        const auto part = IsPart(child) ? std::ranges::find(drawn, *child.Find("id"), &SheetPart::name) : drawn.end();
        if (part == drawn.end()) continue;
        const Rect& area = packed[part - drawn.begin()].area;
        // The move goes into a group around the part, so the part's own transform stays untouched.
        // From 30 40 to 0 50 it is translate(-30 10).
        const Vec2 shift = area.Position() - part->area.Position();
        size = {std::max(size.x, area.x + area.width), std::max(size.y, area.y + area.height)};
        children.push_back({.tag = "g",
                            .attributes = {{"transform", fmt::format("translate({} {})", shift.x, shift.y)}},
                            .children = {std::move(child)}});
    }
    root->children = std::move(children);
    // The old size and the flag no longer hold for the new layout; other attributes of the root
    // stay, as the parts may inherit from them.
    std::erase_if(root->attributes, [](const DataNode::Attribute& attribute) {
        const std::string& name = attribute.name;
        return name == "width" || name == "height" || name == "viewBox" || name == PackFlag;
    });
    root->attributes.push_back({"viewBox", fmt::format("0 0 {} {}", size.x, size.y)});
    source.data = Blob(WriteXml(*root));
}

}  // namespace ContentBuild

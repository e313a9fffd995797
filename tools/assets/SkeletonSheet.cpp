#include "assets/SkeletonSheet.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>

namespace ContentBuild {
namespace {

using namespace Engine;

/// Clear pixels round each part, so that its edges stay smooth when it turns.
constexpr float Margin = 2;

bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

std::optional<Vec2> OriginOf(const DataNode& group) {
    constexpr std::string_view Start = "translate(";
    const std::string* transform = group.Find("transform");
    if (!transform) return Vec2();
    if (!transform->starts_with(Start) || !transform->ends_with(')')) return std::nullopt;
    std::string inside = transform->substr(Start.size(), transform->size() - Start.size() - 1);
    std::ranges::replace(inside, ',', ' ');
    const auto numbers = ParseNumbers(inside);
    return numbers && numbers->size() == 2 ? std::optional(Vec2{numbers->front(), numbers->back()}) : std::nullopt;
}

std::optional<Rect> BoxOf(RsvgHandle* drawing, const std::string& id, const RsvgRectangle& sheet) {
    RsvgRectangle ink{};
    if (!rsvg_handle_get_geometry_for_layer(drawing, ("#" + id).c_str(), &sheet, &ink, nullptr, nullptr)) return {};
    const auto down = [](double value) { return static_cast<float>(std::floor(value)) - Margin; };
    const auto up = [](double value) { return static_cast<float>(std::ceil(value)) + Margin; };
    return Rect{down(ink.x), down(ink.y), up(ink.x + ink.width) - down(ink.x), up(ink.y + ink.height) - down(ink.y)};
}

}  // namespace

std::vector<SheetPart> MeasureParts(const Source& sheet, Content& content) {
    const auto root = content.ParseXml(sheet);
    if (!root) return {};
    const auto* bytes = reinterpret_cast<const guint8*>(sheet.Text().data());
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
        rsvg_handle_new_from_data(bytes, sheet.Text().size(), nullptr), g_object_unref);
    RsvgRectangle whole{};
    const std::string* viewBox = root->Find("viewBox");
    if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &whole.width, &whole.height) ||
        (viewBox && *viewBox != fmt::format("0 0 {} {}", whole.width, whole.height))) {
        content.Problem(sheet, root->line, "a sheet needs a width and a height, and no other viewBox than these");
        return {};
    }

    std::vector<SheetPart> parts;
    for (const DataNode& group : root->children) {
        const std::string* id = group.Find("id");
        if (group.tag != "g" || !id) continue;
        const auto problem = [&](std::string_view text) {
            content.Problem(sheet, group.line, fmt::format("the part \"{}\" {}", *id, text));
        };
        const auto pivot = OriginOf(group);
        const auto box = BoxOf(drawing.get(), *id, whole);
        if (!pivot || !box) {
            problem("must be a drawing that is placed by translate(x y) alone");
            continue;
        }
        if (box->x < 0 || box->y < 0 || box->x + box->width > whole.width || box->y + box->height > whole.height) {
            problem("is too close to the edge of the sheet");
        }
        for (const SheetPart& other : parts) {
            if (Overlap(*box, other.area)) problem(fmt::format("is too close to \"{}\"", other.name));
        }
        parts.push_back({*id, *box, *pivot});
    }
    return parts;
}

}  // namespace ContentBuild

/*
 * Turns a parsed SVG file into drawings, each with a document of its own and a sprite record, and
 * later renders such a document to pixels. The file is either a single picture or a sheet whose
 * marked groups are cut out one by one, with settings on the root as defaults for the groups.
 * Reading comes first and reports its faults through the content; rendering needs nothing but the
 * finished document and its size, so it can run later and in parallel.
 */
#include "assets/pictures/Drawing.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <set>

#include "assets/Xml.h"

namespace ContentBuild {
namespace {

using namespace Engine;

/// A picture with a longer side would crowd out all others.
constexpr int LongestSharedSide = 1024;

/// The `data-…` attributes that hold for a picture: its own, then those of the root that it doesn't set itself.
DataNode OptionsOf(const DataNode& picture, const DataNode& root) {
    DataNode options{.tag = picture.tag, .line = picture.line};
    for (const DataNode* node : {&picture, &root}) {
        for (const DataNode::Attribute& attribute : node->attributes) {
            // The picture comes first in the loop, so a name already present is its own setting
            // and wins over the root's.
            if (attribute.name.starts_with("data-") && !options.Find(attribute.name))
                options.attributes.push_back(attribute);
        }
    }
    return options;
}

/// "all", "sides top bottom" or "left top right bottom".
Borders ReadSlices(NodeReader& reader, Vec2 scale) {
    std::vector<float> n = reader.Numbers("data-slice");
    // The copy is needed because assign must not be given a reference into the vector that it
    // overwrites.
    if (n.size() == 1) n.assign(4, float{n[0]});
    // With "4 16 8" both sides are 4, the top is 16 and the bottom 8.
    if (n.size() == 3) n = {n[0], n[1], n[0], n[2]};
    if (n.size() == 4) return {n[0] * scale.x, n[1] * scale.y, n[2] * scale.x, n[3] * scale.y};
    if (!n.empty()) reader.Problem("data-slice takes \"all\", \"sides top bottom\" or \"left top right bottom\"");
    return {};
}

std::optional<Rect> ParseBox(const std::string* text) {
    const auto n = text ? ParseNumbers(*text) : std::nullopt;
    // Width and height must be positive because the scale is later found by dividing by them.
    if (!n || n->size() != 4 || (*n)[2] <= 0 || (*n)[3] <= 0) return std::nullopt;
    return Rect{(*n)[0], (*n)[1], (*n)[2], (*n)[3]};
}

/// The size that the root of a single picture gives itself.
std::optional<Vec2> StatedSize(const DataNode& root) {
    const auto side = [&](const char* name) { return root.Find(name) ? ParseNumber(*root.Find(name)) : std::nullopt; };
    const auto width = side("width"), height = side("height");
    return width && height ? std::optional(Vec2{*width, *height}) : std::nullopt;
}

void CollectIds(const DataNode& node, std::set<std::string>& ids) {
    if (const std::string* id = node.Find("id")) ids.insert(*id);
    for (const DataNode& child : node.children) CollectIds(child, ids);
}

/// A gradient that was not copied along would silently paint nothing.
void CheckReferences(const DataNode& node, const std::set<std::string>& ids, DataReport& report) {
    constexpr std::string_view Start = "url(#";
    for (const auto& [name, value] : node.attributes) {
        if (!value.starts_with(Start)) continue;
        const std::string id = value.substr(Start.size(), value.find(')') - Start.size());
        if (!ids.contains(id)) report.problems.push_back({node.line, fmt::format("nothing has the id \"{}\"", id)});
    }
    for (const DataNode& child : node.children) CheckReferences(child, ids, report);
}

void RemoveAttributes(DataNode& node, std::initializer_list<std::string_view> names) {
    std::erase_if(node.attributes, [&](const auto& attribute) {
        return attribute.name.starts_with("data-") || std::ranges::count(names, attribute.name) > 0;
    });
}

/// The root with only the shared definitions and one group, which stands at its own origin.
DataNode CutOut(const DataNode& root, DataNode group) {
    // The root's attributes stay because the group may inherit from them, such as a fill or the
    // width of a line.
    DataNode document{.tag = root.tag, .attributes = root.attributes};
    std::ranges::copy_if(root.children, std::back_inserter(document.children),
                         [](const DataNode& child) { return child.tag == "defs"; });
    RemoveAttributes(group, {"transform"});
    document.children.push_back(std::move(group));
    return document;
}

std::string Framed(DataNode document, Rect box, int width, int height) {
    // Whatever size the file gave is replaced. With the aspect ratio off, the box is stretched to
    // the pixels even when their proportions differ, as with a square box and a data-size of "64
    // 32".
    RemoveAttributes(document, {"width", "height", "viewBox", "preserveAspectRatio"});
    document.attributes.insert(document.attributes.end(),
                               {{"width", std::to_string(width)},
                                {"height", std::to_string(height)},
                                {"viewBox", fmt::format("{} {} {} {}", box.x, box.y, box.width, box.height)},
                                {"preserveAspectRatio", "none"}});
    return WriteXml(document);
}

/// `picture` is the root itself or a group of a sheet.
std::optional<Drawing> ReadDrawing(const DataNode& picture, const DataNode& root, DataReport& report) {
    // Told by address, so a caller that means the whole file must pass the root itself and not a
    // copy.
    const bool isWhole = &picture == &root;
    const DataNode options = OptionsOf(picture, root);
    NodeReader reader(options, report);

    const std::optional<Vec2> stated = isWhole ? StatedSize(root) : std::nullopt;
    std::optional<Rect> box = ParseBox(isWhole ? root.Find("viewBox") : reader.Take("data-box"));
    // The stated size stands in only for a missing viewBox; a malformed one is reported below.
    if (!box && stated && !root.Find("viewBox") && stated->x > 0 && stated->y > 0)
        box = Rect{0, 0, stated->x, stated->y};
    if (!box) {
        reader.Problem(fmt::format("{} must be \"x y width height\"", isWhole ? "viewBox" : "data-box"));
        reader.TakeRest();
        return std::nullopt;
    }

    Drawing drawing{.line = picture.line};
    SpriteRecord& record = drawing.record;
    record.size = reader.Vector2("data-size", stated.value_or(box->Size()));
    const Vec2 scale{record.size.x / box->width, record.size.y / box->height};
    record.factor = reader.Number("data-factor", 1);
    // The pivot is written in the coordinates of the drawing and kept in those of the sprite. For
    // a box "100 0 64 64" and a data-size "32 32" the scale is 0.5, and the default pivot (132,
    // 32) becomes (16, 16).
    record.pivot = (reader.Vector2("data-pivot", box->Centre()) - box->Position()) * scale;
    record.borders = ReadSlices(reader, scale);
    drawing.alone = reader.Flag("data-alone");
    drawing.apart = reader.Flag("data-apart");
    drawing.together = reader.Flag("data-together");

    const Borders& borders = record.borders;
    if (borders.left + borders.right > record.size.x || borders.top + borders.bottom > record.size.y) {
        reader.Problem("the slices are larger than the picture");
    }
    // The factor changes only the number of pixels: a size of 32 by 32 with a factor of 2 is drawn
    // with 64 by 64, while size, pivot and slices stay as they are.
    const Vec2 pixels = record.size * record.factor;
    if (record.factor <= 0 || std::min(pixels.x, pixels.y) < 1 || std::max(pixels.x, pixels.y) > Pixels::MaxSide) {
        reader.Problem(fmt::format("{} × {} pixels: a side must be from 1 to {}", pixels.x, pixels.y, Pixels::MaxSide));
        return std::nullopt;
    }
    drawing.width = static_cast<int>(std::lround(pixels.x));
    drawing.height = static_cast<int>(std::lround(pixels.y));
    drawing.alone |= std::max(drawing.width, drawing.height) > LongestSharedSide;

    DataNode document = isWhole ? root : CutOut(root, picture);
    std::set<std::string> ids;
    // The ids come from the cut-out document, not the whole sheet, so a reference into another
    // group, which wasn't copied, is reported.
    CollectIds(document, ids);
    CheckReferences(document, ids, report);
    drawing.svg = Framed(std::move(document), *box, drawing.width, drawing.height);
    return drawing;
}

// A piece is a group with an id to name its picture and a box, either its own or the root's. An id
// that starts with "sheet-" keeps a group from becoming one.
bool IsPieceOf(const DataNode& root, const DataNode& child) {
    const std::string* id = child.Find("id");
    return child.tag == "g" && id && !id->starts_with("sheet-") && (child.Find("data-box") || root.Find("data-box"));
}

}  // namespace

std::vector<Drawing> ReadDrawings(const Source& source, Content& content) {
    const std::optional<DataNode> root = content.ParseXml(source);
    if (!root) return {};

    std::vector<Drawing> drawings;
    DataReport report;
    const auto add = [&](const DataNode& picture, std::string path) {
        if (std::optional<Drawing> drawing = ReadDrawing(picture, *root, report)) {
            drawing->path = std::move(path);
            drawing->source = &source;
            drawings.push_back(*std::move(drawing));
        }
    };
    bool isSheet = false;
    for (const DataNode& child : root->children) {
        if (!IsPieceOf(*root, child)) continue;
        // Set before the group is read, so that a sheet whose groups all fail isn't drawn as one
        // picture instead.
        isSheet = true;
        // The group "sword" in "icons/items.svg" becomes "icons/sword.png": the name of the sheet
        // doesn't show.
        add(child, source.path.substr(0, source.path.rfind('/') + 1) + *child.Find("id") + ".png");
    }
    if (!isSheet) add(*root, source.PathAs(".png"));
    content.AddProblems(source, report);
    return drawings;
}

Pixels Drawing::Draw() const {
    Pixels pixels = Pixels::Blank(width, height);
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (handle) {
        // The surface draws straight into the bytes of the pixels, so it is destroyed before they
        // are read below.
        cairo_surface_t* surface =
            cairo_image_surface_create_for_data(pixels.bytes.data(), CAIRO_FORMAT_ARGB32, width, height, width * 4);
        cairo_t* canvas = cairo_create(surface);
        const RsvgRectangle viewport{0, 0, static_cast<double>(width), static_cast<double>(height)};
        rsvg_handle_render_document(handle, canvas, &viewport, &error);
        cairo_destroy(canvas);
        cairo_surface_destroy(surface);
        g_object_unref(handle);
    }
    // The exception copies the message before the pointer frees the error at the end of the
    // statement.
    if (error) throw std::runtime_error(std::unique_ptr<GError, void (*)(GError*)>(error, g_error_free)->message);

    // Cairo keeps a premultiplied pixel as one number with alpha on top.
    for (auto* pixel = pixels.bytes.data(); pixel != pixels.bytes.data() + pixels.bytes.size(); pixel += 4) {
        std::uint32_t argb = 0;
        std::memcpy(&argb, pixel, 4);
        // The shifts pick red, green, blue and alpha in turn, so 0x80402010 is stored as the bytes
        // 40 20 10 80. Taking them from the number works for either byte order.
        for (int i = 0; const int shift : {16, 8, 0, 24}) pixel[i++] = static_cast<std::uint8_t>(argb >> shift);
    }
    return pixels;
}

}  // namespace ContentBuild

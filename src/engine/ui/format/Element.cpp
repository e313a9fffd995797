/*
 * Merges an element's own attributes with its styles and the defaults for its tag, then turns the
 * result into typed values. The merge happens once, in the constructor, and everything read
 * afterwards comes from the merged node, or from the original one when there was nothing to merge.
 * What is laid down first wins, so the order is the element, its named style with the styles
 * behind that, and last the defaults. Names of styles and pictures are looked up from the package
 * of the element's file.
 */
#include "engine/ui/format/Element.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Packages.h"
#include "engine/ui/format/Library.h"

namespace Engine::UI {
namespace {

constexpr int DeepestStyle = 8;
// Spare room for attributes that styles add; more than that still fit.
constexpr std::size_t UsuallyInherited = 6;
constexpr float LargestNumber = 1e6f;

struct Spelling {
    std::string_view language;  ///< empty for all
    std::string_view attribute;
};

/// "en.fontSize" is the English font size, and "en" alone the English text.
Spelling SpellingOf(std::string_view name) {
    // "en.fontSize" gives en and fontSize, while "entry" stays a plain name because its third
    // letter is no dot. `name[2]` is only read when the name is longer than its two-letter
    // language.
    const std::string_view language = name.substr(0, 2);
    if ((language != "tc" && language != "en") || (name != language && name[2] != '.')) return {{}, name};
    return {language, name == language ? "text" : name.substr(language.size() + 1)};
}

}  // namespace

// `Resolve` uses the node and the origin, and the reader needs the resolved node, so the members
// have to be initialised in this order. The origin keeps the package and report but takes the line
// of this node.
Element::Element(const DataNode& node, Origin origin)
    : node_(node),
      origin_{origin.package, origin.report, node.line},
      resolved_(Resolve()),
      reader_(resolved_ ? *resolved_ : node, *origin.report) {}

std::optional<DataNode> Element::Resolve() const {
    const auto defaults = Library::Instance().SeenFrom(*origin_.package, &Package::styles, Package::DefaultsKey(Tag()));
    const auto isPlain = [](const auto& one) { return one.name != "style" && SpellingOf(one.name).language.empty(); };
    // Without defaults, a style or a language there is nothing to merge, and the node is read as
    // it stands.
    if (!defaults && std::ranges::all_of(node_.attributes, isPlain)) return std::nullopt;

    if (Spells("tc") != Spells("en")) origin_.Problem("the text needs both languages, \"tc\" and \"en\"");
    DataNode resolved{.tag = node_.tag, .line = node_.line};
    resolved.attributes.reserve(node_.attributes.size() + UsuallyInherited);
    Inherit(resolved, node_, 0);
    if (defaults && !Spells("style")) {
        Inherit(resolved, *defaults.item, 0);
    } else if (defaults) {
        // A style that the element names takes the place of the default one.
        DataNode plain = *defaults.item;
        // Done on a copy, since the defaults belong to the library. Only the style behind them is
        // left out; their own attributes still fill the gaps.
        std::erase_if(plain.attributes, [](const auto& one) { return one.name == "style"; });
        Inherit(resolved, plain, 0);
    }
    return resolved;
}

void Element::Inherit(DataNode& resolved, const DataNode& from, int depth) const {
    const Library& library = Library::Instance();
    const std::string* style = nullptr;
    // The library's language goes first: with "en", "en.fontSize" beats "fontSize" in the same
    // node whatever their order. Attributes for another language match neither round and are
    // dropped.
    for (const std::string_view language : {std::string_view(library.branch), std::string_view()}) {
        for (const auto& [name, value] : from.attributes) {
            const Spelling spelling = SpellingOf(name);
            // A name that is already there came from a nearer node, or from the language round,
            // and stays.
            if (spelling.language != language || resolved.Find(spelling.attribute)) continue;
            if (spelling.attribute != "style") {
                resolved.attributes.push_back({std::string(spelling.attribute), value});
            } else if (!style) {
                style = &value;
            }
        }
    }
    if (!style) return;
    // The style is looked up from the element's package even when another style names it.
    const auto base = library.SeenFrom(*origin_.package, &Package::styles, *style);
    if (!base) return origin_.Problem("there is no style \"{}\"", *style);
    // Ends a circle of styles, which would otherwise recurse without end. A plain chain of more
    // than eight is cut off here too.
    if (depth == DeepestStyle) return origin_.Problem("the style \"{}\" is built on itself", *style);
    Inherit(resolved, *base.item, depth + 1);
}

std::vector<const Property*> Element::PropertiesOf(const Widget& widget) const {
    std::vector<const Property*> properties;
    for (const auto& attribute : reader_.Node().attributes) {
        const Property* property = Property::Find(widget, attribute.name);
        if (!property) continue;
        // Texts go to the end and everything else to the front, so a text is handled after
        // properties such as its size. The others come out in reverse: "x", "text", "y" gives y,
        // x, text.
        properties.insert(property->kind == Property::Kind::Text ? properties.end() : properties.begin(), property);
    }
    return properties;
}

std::optional<float> Element::Number(std::string_view attribute, std::string_view text) {
    const auto number = ParseNumber(text.starts_with('+') ? text.substr(1) : text);
    // A leading "+" was cut off above so that offsets such as "+20" can be parsed. Numbers beyond
    // a million either way are refused like unreadable ones.
    if (number && std::abs(*number) <= LargestNumber) return number;
    origin_.Problem("\"{}\" in {}=\"{}\" is no usable number", text, attribute, reader_.Text(attribute));
    return std::nullopt;
}

std::optional<PropertyValue> Element::Value(const Property& property) {
    const std::string text = reader_.Text(property.name);
    switch (property.kind) {
        case Property::Kind::Number: {
            const auto number = Number(property.name, text);
            return number ? std::optional(PropertyValue{.number = *number}) : std::nullopt;
        }
        case Property::Kind::Flag: return PropertyValue{.number = reader_.Flag(property.name) ? 1.0f : 0.0f};
        case Property::Kind::Color:
            // "none" is white with no opacity, so nothing of it is seen.
            return PropertyValue{.color = text == "none" ? Color{1, 1, 1, 0} : reader_.Colour(property.name)};
        case Property::Kind::Text: {
            PropertyValue value{.text = text};
            // Turns each written backslash and n into a real line break. Every round removes one
            // such pair, so the loop ends.
            for (std::size_t at; (at = value.text.find("\\n")) != std::string::npos;) value.text.replace(at, 2, "\n");
            return value;
        }
        case Property::Kind::Picture: break;
    }

    // Only pictures get this far. An empty name is no fault and gives an empty value.
    if (text.empty()) return PropertyValue();
    const auto path = Library::Instance().SeenFrom(*origin_.package, &Package::picturePaths, text);
    // An entry with an empty path marks a name that several pictures of the package share, which
    // is reported below as ambiguous.
    if (path && !path.item->empty()) {
        return PropertyValue{.text = fmt::format("{}{}/{}", Packages::AddressPrefix, path.package->name, text)};
    }
    if (path) {
        origin_.Problem("the package \"{}\" has several pictures named \"{}\"", path.package->name, text);
    } else {
        origin_.Problem("there is no picture \"{}\" in this package or a shared one", text);
    }
    return std::nullopt;
}

}  // namespace Engine::UI

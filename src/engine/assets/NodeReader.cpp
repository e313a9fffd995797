/*
 * Turns the attribute texts of a node into typed values and collects faults in a shared report
 * instead of stopping at the first. The typed getters go through Take, which ticks the attribute
 * off in taken_; the destructor then reports those left without a tick. Most values pass through
 * Read, which pairs a parser with a fallback and a phrase for the report. Once a file has been
 * read and its readers are gone, ThrowIfFaulty can turn the report into an exception.
 */
#include "engine/assets/NodeReader.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine {
namespace {

// The parser must use up the whole text: "12" gives 12, while "12px", " 12", "+12" and a number
// too large for T give none. The optional base is passed on to from_chars.
template <class T, class... Base>
std::optional<T> ParseWhole(std::string_view text, Base... base) {
    T value{};
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value, base...);
    return result.ec == std::errc() && result.ptr == end ? std::optional(value) : std::nullopt;
}

/// Takes the first word off the text; empty when there is none.
std::string_view TakeWord(std::string_view& text) {
    const auto isSpace = [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; };
    const auto from = std::find_if_not(text.begin(), text.end(), isSpace), to = std::find_if(from, text.end(), isSpace);
    text = {to, text.end()};
    return {from, to};
}

}  // namespace

// For the file "Assets/ui/menu.xml", the path "../art/a.png" starts at "Assets/ui", climbs to
// "Assets" and gives "Assets/art/a.png". Climbing beyond the top leaves the folder empty, and then
// the rest of the path stands alone.
std::string ResolvePath(std::string_view file, std::string_view path) {
    if (path.starts_with("Assets/")) return std::string(path);
    // The part before the last slash, or nothing when there is no slash.
    const auto above = [](std::string_view inner) {
        const std::size_t slash = inner.rfind('/');
        return inner.substr(0, slash == inner.npos ? 0 : slash);
    };
    std::string_view folder = above(file);
    for (; path.starts_with("../"); path.remove_prefix(3)) folder = above(folder);
    return folder.empty() ? std::string(path) : fmt::format("{}/{}", folder, path);
}

void DataReport::ThrowIfFaulty() const {
    if (!problems.empty()) throw FormatError(fmt::format("line {}: {}", problems[0].line, problems[0].text));
}

NodeReader::NodeReader(const DataNode& node, DataReport& report)
    : node_(node), report_(report), taken_(node.attributes.size()) {}

// Reports into report_ and reads node_, both held by reference, so both must outlive the reader. A
// problem found here is missed by a ThrowIfFaulty that runs while the reader still lives.
NodeReader::~NodeReader() {
    for (std::size_t i = 0; i < taken_.size(); ++i) {
        if (!taken_[i]) Problem(fmt::format("<{}> has no attribute \"{}\"", Tag(), node_.attributes[i].name));
    }
}

// Does not tick the attribute off, so one that is present must still be read.
bool NodeReader::Require(std::string_view name) {
    if (!Has(name)) Problem(fmt::format("<{}> needs the attribute \"{}\"", Tag(), name));
    return Has(name);
}

// Ticks off the first attribute of that name only, so a duplicate stays unticked and is reported
// in the end.
const std::string* NodeReader::Take(std::string_view name) {
    for (std::size_t i = 0; i < taken_.size(); ++i) {
        if (node_.attributes[i].name != name) continue;
        taken_[i] = true;
        return &node_.attributes[i].value;
    }
    return nullptr;
}

void NodeReader::TakeRest() {
    taken_.assign(taken_.size(), true);
}

std::string NodeReader::Text(std::string_view name, std::string_view fallback) {
    const std::string* value = Take(name);
    return value ? *value : std::string(fallback);
}

// An absent attribute is reported and then read as an empty text.
std::string NodeReader::RequiredText(std::string_view name) {
    Require(name);
    return Text(name);
}

std::vector<std::string> NodeReader::Words(std::string_view name) {
    return SplitWords(Text(name));
}

// Take comes before the parser, so a malformed attribute is ticked off too and is reported once,
// not again by the destructor.
template <class T, class Parse>
T NodeReader::Read(std::string_view name, T fallback, std::string_view expected, Parse parse) {
    const std::string* text = Take(name);
    if (!text) return fallback;
    if (std::optional<T> value = parse(*text)) return *std::move(value);
    Malformed(name, expected);
    return fallback;
}

int NodeReader::Integer(std::string_view name, int fallback) {
    return Read(name, fallback, "a whole number", ParseWhole<int>);
}

float NodeReader::Number(std::string_view name, float fallback) {
    return Read(name, fallback, "a number", ParseNumber);
}

// An attribute without any words gives an empty list and is no fault.
std::vector<float> NodeReader::Numbers(std::string_view name) {
    return Read(name, std::vector<float>(), "a list of numbers", ParseNumbers);
}

Vec2 NodeReader::Vector2(std::string_view name, Vec2 fallback) {
    return Read(name, fallback, "one or two numbers", [](std::string_view text) -> std::optional<Vec2> {
        const auto numbers = ParseNumbers(text);
        if (!numbers || numbers->empty() || numbers->size() > 2) return std::nullopt;
        // With a single number, front and back are the same element: "3" gives (3, 3), and "3 4"
        // gives (3, 4).
        return Vec2{numbers->front(), numbers->back()};
    });
}

Vec3 NodeReader::Vector3(std::string_view name, Vec3 fallback) {
    return Read(name, fallback, "one to three numbers", [&](std::string_view text) -> std::optional<Vec3> {
        // A malformed list becomes an empty one, which matches none of the sizes below and so ends
        // as a fault.
        const std::vector<float> n = ParseNumbers(text).value_or(std::vector<float>());
        if (n.size() == 1) return Vec3{n[0], n[0], n[0]};
        if (n.size() == 2) return Vec3{n[0], n[1], fallback.z};
        if (n.size() == 3) return Vec3{n[0], n[1], n[2]};
        return std::nullopt;
    });
}

Color NodeReader::Colour(std::string_view name, Color fallback) {
    return Read(name, fallback, "a colour such as #4B2E5E", ParseColour);
}

bool NodeReader::Flag(std::string_view name, bool fallback) {
    return Read(name, fallback, "true or false", [](std::string_view text) -> std::optional<bool> {
        if (text == "true" || text == "yes") return true;
        if (text == "false" || text == "no") return false;
        return std::nullopt;
    });
}

// The index is a position in words, which Choice uses for its own pairs in the same order. An
// absent attribute and an unknown word both give none, but only the unknown word is reported.
std::optional<std::size_t> NodeReader::ChoiceIndex(std::string_view name, std::span<const std::string_view> words) {
    const std::string* text = Take(name);
    if (!text) return std::nullopt;
    const auto found = std::find(words.begin(), words.end(), *text);
    if (found != words.end()) return found - words.begin();
    Malformed(name, fmt::format("one of {}", fmt::join(words, ", ")));
    return std::nullopt;
}

std::string NodeReader::AssetPath(std::string_view name, std::string_view kind) {
    return LinkTo(Text(name), kind);
}

std::string NodeReader::LinkTo(std::string_view path, std::string_view kind) {
    // An empty path is no link, so an absent attribute leaves nothing for the report to check.
    if (path.empty()) return {};
    report_.links.push_back({ResolvePath(report_.file, path), std::string(kind), node_.line});
    return report_.links.back().path;
}

void NodeReader::Problem(std::string_view text) {
    report_.problems.push_back({node_.line, std::string(text)});
}

// The attributes are ticked off as well, so that a misplaced element gives one problem and not one
// more for each attribute.
void NodeReader::UnknownTag() {
    Problem(fmt::format("<{}> cannot stand here", Tag()));
    TakeRest();
}

// Looks the value up without a test for nullptr, so it may be called only for an attribute that is
// present.
void NodeReader::Malformed(std::string_view name, std::string_view expected) {
    Problem(fmt::format("{}=\"{}\" of <{}> must be {}", name, *node_.Find(name), Tag(), expected));
}

std::vector<std::string> SplitWords(std::string_view text) {
    std::vector<std::string> words;
    for (std::string_view word; !(word = TakeWord(text)).empty();) words.emplace_back(word);
    return words;
}

// The parser accepts "inf" and "nan", so they are turned away here.
std::optional<float> ParseNumber(std::string_view text) {
    const std::optional<float> number = ParseWhole<float>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

// One bad word rejects the whole list: "1 2 x" gives none, not the two numbers before it.
std::optional<std::vector<float>> ParseNumbers(std::string_view text) {
    std::vector<float> numbers;
    for (std::string_view word; !(word = TakeWord(text)).empty();) {
        const std::optional<float> number = ParseNumber(word);
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

// "#4B2" is doubled to "44BB22" and gets the alpha "FF". Shifting by 8 bits then leaves 0x44BB22
// for the colour, and the last byte gives the alpha 255 / 255 = 1.
std::optional<Color> ParseColour(std::string_view text) {
    if (!text.starts_with('#')) return std::nullopt;
    std::string digits(text.substr(1));
    if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
    if (digits.size() == 6) digits += "FF";
    // Any other count of digits, such as 4 or 5, has not been brought to 8 and is refused.
    const auto rgba = digits.size() == 8 ? ParseWhole<std::uint32_t>(digits, 16) : std::nullopt;
    if (!rgba) return std::nullopt;
    return Color::Rgb(*rgba >> 8, static_cast<float>(*rgba & 0xFF) / 255);
}

}  // namespace Engine

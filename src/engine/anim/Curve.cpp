/*
 * Parses curves from attribute text and checks their order and length. ReadCurve splits each word
 * with TakeUntil and hands the pieces to ParseNumber, ParseValue and ParseEase; a word that fails
 * is reported and left out, and the rest are still read. ReadMotionKeys builds on it for lines
 * that must have keys.
 */
#include "engine/anim/Curve.h"

#include <fmt/core.h>

#include "engine/assets/NodeReader.h"

namespace Engine {
namespace {

/// Takes the text up to the separator, and the separator.
std::string_view TakeUntil(std::string_view& text, char separator) {
    const std::string_view taken = text.substr(0, text.find(separator));
    // Without a separator the whole text is taken, and the minimum keeps the extra 1 from reaching
    // past the end. "0.4:1.2" gives "0.4" and leaves "1.2".
    text.remove_prefix(std::min(text.size(), taken.size() + 1));
    return taken;
}

template <class T>
std::optional<T> ParseValue(std::string_view text) {
    if constexpr (std::same_as<T, float>) {
        return ParseNumber(text);
    } else if constexpr (std::same_as<T, Color>) {
        return ParseColour(text);
    } else if constexpr (std::same_as<T, Vec2>) {
        const auto x = ParseNumber(TakeUntil(text, ','));
        // Nothing left after the first number means one number for both, so "2" becomes 2,2.
        const auto y = text.empty() ? x : ParseNumber(text);
        return x && y ? std::optional(Vec2{*x, *y}) : std::nullopt;
    } else {
        return T(text);
    }
}

std::optional<Ease> ParseEase(std::string_view name) {
    const auto found = std::ranges::find(EaseNames, name);
    // The position in EaseNames is used as the enum's value, so both must keep the same order.
    return found == EaseNames.end() ? std::nullopt : std::optional(static_cast<Ease>(found - EaseNames.begin()));
}

}  // namespace

template <class T>
Curve<T> ReadCurve(NodeReader& reader, std::string_view attribute, Ease usual) {
    Curve<T> curve;
    for (const std::string& word : reader.Words(attribute)) {
        std::string_view rest = word;
        const auto time = ParseNumber(TakeUntil(rest, ':'));
        const auto value = ParseValue<T>(TakeUntil(rest, ':'));
        const auto ease = rest.empty() ? usual : ParseEase(rest);
        if (!time || !value || !ease) {
            reader.Problem(fmt::format("{}: \"{}\" is not time:value or time:value:easing", attribute, word));
        } else if (*time < curve.Length()) {
            reader.Problem(fmt::format("{}: \"{}\" goes back in time", attribute, word));
        } else {
            // Times equal to the last key's get here and make a jump. The search in Curve relies
            // on this order. An empty curve has length 0, so a negative first time is turned away.
            curve.keys.push_back({*time, *value, *ease});
        }
    }
    return curve;
}

template <class T>
Curve<T> ReadMotionKeys(NodeReader& line) {
    const auto ease = line.ChoiceIndex("ease", EaseNames);
    Curve<T> curve = ReadCurve<T>(line, "keys", ease ? static_cast<Ease>(*ease) : Ease::QuadInOut);
    if (curve.IsEmpty()) line.Problem("it needs keys");
    return curve;
}

float ReadMotionLength(NodeReader& motion, float lastKey) {
    const float length = motion.Number("length", lastKey);
    if (length < lastKey) motion.Problem("its keys run beyond its length");
    // Never less than the last key: a length of 1 with a last key at 1.5 gives 1.5.
    return std::max(length, lastKey);
}

// The templates are defined in this file alone, so a curve of another type needs its own lines
// here to link.
template Curve<float> ReadMotionKeys(NodeReader&);
template Curve<Vec2> ReadMotionKeys(NodeReader&);
template Curve<Color> ReadMotionKeys(NodeReader&);
template Curve<std::string> ReadMotionKeys(NodeReader&);
template Curve<float> ReadCurve(NodeReader&, std::string_view, Ease);
template Curve<Vec2> ReadCurve(NodeReader&, std::string_view, Ease);
template Curve<Color> ReadCurve(NodeReader&, std::string_view, Ease);
template Curve<std::string> ReadCurve(NodeReader&, std::string_view, Ease);

}  // namespace Engine

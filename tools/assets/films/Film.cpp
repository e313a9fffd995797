/*
 * Turns the XML of a film into a tree of layers, and tells where a layer stands at a given moment.
 * Reading puts faults into the report and carries on, so a Film may hold unusable values, and
 * PoseAt is meant for one whose report has no problems. The tables of member pointers let one loop
 * serve each measure, for reading as well as for tweens. A tween in the file becomes one Tween per
 * measure, and PoseAt lays these over the layer's fixed pose.
 */
#include "assets/films/Film.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "engine/assets/Sprite.h"

namespace ContentBuild {
namespace {

using namespace Engine;
using Pose = Film::Pose;

constexpr float LongestSeconds = 60;

// The attribute names that a layer and a tween share, each with the field it sets.
constexpr std::pair<std::string_view, float Pose::*> Measures[] = {
    {"x", &Pose::x},           {"y", &Pose::y},           {"scale", &Pose::scale},
    {"scaleX", &Pose::scaleX}, {"scaleY", &Pose::scaleY}, {"rotation", &Pose::rotation},
    {"alpha", &Pose::alpha}};
constexpr std::pair<float Color::*, float Pose::*> Channels[] = {
    {&Color::r, &Pose::red}, {&Color::g, &Pose::green}, {&Color::b, &Pose::blue}};

// One node may move several measures at once, and each gets its own entry with the same timing.
void ReadTween(NodeReader& reader, std::vector<Film::Tween>& tweens) {
    reader.Require("time");
    Film::Tween tween{.at = reader.Number("at"),
                      .time = reader.Number("time", 1),
                      .ease = static_cast<Ease>(reader.ChoiceIndex("ease", EaseNames).value_or(0)),
                      .loops = reader.Flag("loop")};
    if (tween.time <= 0) reader.Problem("a tween's time must be above 0");
    const auto add = [&](float Pose::* measure, std::vector<float> values) {
        // The one tween is refilled for each measure and copied into the list, so its timing is
        // kept and its values can still be counted after the call.
        tween.measure = measure;
        tween.values = std::move(values);
        // Keeps the list sorted by start. The upper bound puts a tween after those with the same
        // start, so on a tie the one later in the file wins in PoseAt.
        tweens.insert(std::ranges::upper_bound(tweens, tween.at, {}, &Film::Tween::at), tween);
    };

    for (const auto& [name, measure] : Measures) {
        if (!reader.Has(name)) continue;
        add(measure, reader.Numbers(name));
        if (tween.values.size() < 2) reader.Problem(fmt::format("{} takes two or more numbers", name));
    }
    if (!reader.Has("tint")) return;
    const std::vector<std::string> words = reader.Words("tint");
    // Checked before the loop below, which reads the parsed colours without asking whether there
    // is one.
    if (words.size() < 2 || !std::ranges::all_of(words, [](auto& word) { return ParseColour(word).has_value(); })) {
        return reader.Problem("tint takes two or more colours");
    }
    for (const auto& [channel, measure] : Channels) {
        std::vector<float> values;
        for (const std::string& word : words) values.push_back(*ParseColour(word).*channel);
        // Three tweens, one for each channel: a tint from red to blue has red going down while
        // blue goes up.
        add(measure, std::move(values));
    }
}

Film::Layer ReadLayer(NodeReader& reader) {
    Film::Layer layer{.picture = reader.AssetPath("src", Picture::Kind), .addsLight = reader.Flag("light")};
    // An absent attribute leaves the default of Pose, such as 1 for a scale and 0 for a position.
    for (const auto& [name, measure] : Measures) layer.pose.*measure = reader.Number(name, layer.pose.*measure);
    const Color tint = reader.Colour("tint");
    for (const auto& [channel, measure] : Channels) layer.pose.*measure = tint.*channel;

    for (const DataNode& node : reader.Node().children) {
        // The child reader shares the report, so faults and links from the whole tree end up in
        // one place.
        if (NodeReader child(node, reader.Report()); child.Tag() == "layer") {
            layer.layers.push_back(ReadLayer(child));
        } else if (child.Tag() == "tween") {
            ReadTween(child, layer.tweens);
        } else {
            child.UnknownTag();
        }
    }
    return layer;
}

// Needs two or more values and a time above 0. The values are evenly spaced: with {0, 10, 0}, at 1
// and time 2, second 2.5 gives share 0.75 and place 1.5, so it is halfway from 10 to 0. The ease
// applies to each step, not to the whole.
float ValueAt(const Film::Tween& tween, float seconds) {
    const float share = (seconds - tween.at) / tween.time;
    const std::size_t steps = tween.values.size() - 1;
    // Taking off the floor makes a loop start again at each whole share; without a loop the ends
    // hold.
    const float place = (tween.loops ? share - std::floor(share) : std::clamp(share, 0.0f, 1.0f)) * steps;
    // At the very end place equals steps, which would read past the last value; the last step is
    // used with a remainder of 1 instead.
    const std::size_t step = std::min(static_cast<std::size_t>(place), steps - 1);
    return std::lerp(tween.values[step], tween.values[step + 1], Eased(tween.ease, place - step));
}

}  // namespace

Pose Film::Layer::PoseAt(float seconds) const {
    Pose now = pose;
    for (auto tween = tweens.begin(); tween != tweens.end(); ++tween) {
        // The first tween of a measure also counts before its start, so the layer waits at the
        // tween's beginning and not at its fixed pose. Later ones take over once they start, and
        // overwrite what earlier ones gave.
        const bool isFirst = std::ranges::find(tweens, tween->measure, &Tween::measure) == tween;
        if (isFirst || tween->at <= seconds) now.*tween->measure = ValueAt(*tween, seconds);
    }
    return now;
}

Film Film::Read(const DataNode& node, DataReport& report) {
    NodeReader reader(node, report);
    if (reader.Tag() != "film") reader.UnknownTag();
    const float seconds = reader.Number("seconds");
    if (seconds < 0.1f || seconds > LongestSeconds) {
        reader.Problem(fmt::format("seconds must be from 0.1 to {}", LongestSeconds));
    }
    // Clamped, so that a refused length still gives a sane count. 2.5 seconds make 75 pictures.
    return {static_cast<int>(std::lround(std::clamp(seconds, 0.0f, LongestSeconds) * PicturesPerSecond)),
            ReadLayer(reader)};
}

}  // namespace ContentBuild

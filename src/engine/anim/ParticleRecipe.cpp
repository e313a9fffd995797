/*
 * Turns the authored fields of a particle effect into a `ParticleRecipe`. `Read` asks the reader
 * for one field after another and passes along the value that holds when nothing is authored,
 * often the recipe's own default. Numbers that set times or amounts go through `Limited`, which
 * reports one out of range and still returns a usable value. Fields such as `speed`, `size` and
 * `sway` are taken as they are authored.
 */
#include "engine/anim/ParticleRecipe.h"

#include <fmt/core.h>

#include "engine/scene/ComponentKinds.h"

namespace Engine {
namespace {

using Range = ParticleRecipe::Range;

// A range is authored as a vector, x being its `from` and y its `to`; their order is not checked.
Range ReadRange(NodeReader& reader, std::string_view name, Range fallback = {}) {
    const Vec2 ends = reader.Vector2(name, {fallback.from, fallback.to});
    return {ends.x, ends.y};
}

// Reports and clamps: a `duration` of 700 is named as a problem and goes on as 600, a `burst` of
// -5 as 0.
template <class T>
T Limited(NodeReader& reader, std::string_view name, T value, T most) {
    if (value < 0 || value > most) reader.Problem(fmt::format("{} must lie between 0 and {}", name, most));
    return std::clamp(value, T{0}, most);
}

}  // namespace

ParticleRecipe ParticleRecipe::Read(ComponentReader& reader) {
    const auto number = [&](std::string_view name, float fallback, float most) {
        return Limited(reader, name, reader.Number(name, fallback), most);
    };
    const auto count = [&](std::string_view name, int fallback) {
        return Limited(reader, name, reader.Integer(name, fallback), MostParticles);
    };

    ParticleRecipe recipe;
    recipe.sprite = reader.Link<Sprite>("picture");

    recipe.duration = number("duration", recipe.duration, MostSeconds);
    recipe.delay = number("delay", 0, MostSeconds);
    recipe.burst = count("burst", 0);
    recipe.perSecond = number("perSecond", 0, MostParticles);
    recipe.perUnit = number("perUnit", 0, MostParticles);
    recipe.prewarm = reader.Flag("prewarm");
    recipe.most = count("most", recipe.most);

    recipe.shape =
        reader.Choice("shape", {{"disc", Shape::Disc}, {"ring", Shape::Ring}, {"box", Shape::Box}}, Shape::Disc);
    recipe.area = reader.Vector2("area");
    recipe.speed = ReadRange(reader, "speed");
    recipe.outwards = reader.Flag("outwards");
    recipe.direction = ReadRange(reader, "direction", recipe.direction);
    recipe.gravity = reader.Vector2("gravity");
    recipe.drag = number("drag", 0, 1000);
    recipe.sway = reader.Number("sway");
    recipe.leftBehind = reader.Flag("leftBehind");

    // Both ends are limited one by one, so {2, 700} becomes {2, 600} with one problem.
    const Range life = ReadRange(reader, "life", recipe.life);
    recipe.life = {Limited(reader, "life", life.from, MostSeconds), Limited(reader, "life", life.to, MostSeconds)};
    recipe.size = ReadRange(reader, "size", recipe.size);
    recipe.angle = ReadRange(reader, "angle");
    recipe.spin = ReadRange(reader, "spin");
    recipe.facesAhead = reader.Flag("facesAhead");
    for (const std::string& word : reader.Words("colors")) {
        const auto color = ParseColour(word);
        // A word that is no colour is reported and left out, so `colors` can be shorter than the
        // authored list.
        color ? recipe.colors.push_back(*color) : reader.Problem(fmt::format("colors: \"{}\" is no colour", word));
    }
    recipe.sizeOverLife = ReadCurve<float>(reader, "sizeOverLife");
    recipe.alphaOverLife = ReadCurve<float>(reader, "alphaOverLife");
    recipe.colorOverLife = ReadCurve<Color>(reader, "colorOverLife");
    return recipe;
}

}  // namespace Engine

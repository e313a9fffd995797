/*
 * Value types for plane and space vectors, colours, rectangles and maps of the plane. Vector and
 * colour arithmetic works component by component and returns new values, and the compound
 * operators are built on the plain ones. In Affine, points go through Apply and directions through
 * ApplyToDirection, which leaves out the origin; composing and inverting maps are built from these
 * two.
 */
#pragma once

#include <cmath>
#include <numbers>

namespace Engine {

inline constexpr float Pi = std::numbers::pi_v<float>;
/// Picture and UI pixels to a scene unit.
inline constexpr float PixelsPerUnit = 100;

constexpr float Radians(float degrees) {
    return degrees * (Pi / 180);
}
constexpr float Degrees(float radians) {
    return radians * (180 / Pi);
}

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    // Neither a dot nor a cross product: {2, 3} * {4, 5} gives {8, 15}.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    // Exact, without a tolerance, so results that differ only by rounding are unequal.
    bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    constexpr Vec2 XY() const { return {x, y}; }
};

/// Channels from 0 to 1, not premultiplied; white by default.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    /// From 0xRRGGBB.
    static constexpr Color Rgb(unsigned rgb, float alpha = 1) {
        // Cuts out one byte and scales it: 0xFF8000 gives red 1, green 128 / 255 (about 0.5) and
        // blue 0. Bits above the lowest 24 are ignored.
        const auto channel = [rgb](int shift) { return static_cast<float>((rgb >> shift) & 0xFF) / 255; };
        return {channel(16), channel(8), channel(0), alpha};
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // Alpha takes part in the arithmetic too, and nothing is clamped: white plus white has 2 in
    // each channel.
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    bool operator==(const Color&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr Vec2 Position() const { return {x, y}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    // The low edges belong to the rectangle and the high ones do not: with x = 0 and width = 10, 0
    // is inside and 10 is outside. A point on the edge between two neighbours is thus in one of
    // them, and a rectangle of zero width or height contains nothing.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    bool operator==(const Rect&) const = default;
};

template <class T>
constexpr T Lerp(T from, T to, float t) {
    // Values of t outside 0 to 1 extrapolate: from 10 to 20, 0.5 gives 15 and 1.5 gives 25.
    return from + (to - from) * t;
}

/// A map of the plane: where the two axes and the origin go. `(a * b).Apply(p)` applies `b` first.
struct Affine {
    Vec2 xAxis{1, 0}, yAxis{0, 1}, origin{};

    static constexpr Affine Translation(Vec2 by) { return {.origin = by}; }
    static constexpr Affine Scaling(Vec2 by) { return {{by.x, 0}, {0, by.y}, {}}; }
    /// Scales, turns from the x axis towards the y axis, then moves.
    static Affine Placement(Vec2 position, float degrees, Vec2 scale) {
        // Without a turn the axes stay exact and no sine or cosine is computed.
        if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
        const float c = std::cos(Radians(degrees)), s = std::sin(Radians(degrees));
        // Each scale stretches its own axis after the turn: 90 degrees with scale {2, 3} gives, up
        // to rounding, the axes {0, 2} and {-3, 0}.
        return {Vec2{c, s} * scale.x, Vec2{-s, c} * scale.y, position};
    }

    constexpr Vec2 ApplyToDirection(Vec2 v) const { return xAxis * v.x + yAxis * v.y; }
    constexpr Vec2 Apply(Vec2 p) const { return ApplyToDirection(p) + origin; }
    constexpr Affine operator*(const Affine& o) const {
        // Axes are directions and must not pick up this map's origin, while the other origin is a
        // point and must. Translation({5, 0}) * Scaling({2, 2}) sends {1, 1} to {2, 2} and on to
        // {7, 2}.
        return {ApplyToDirection(o.xAxis), ApplyToDirection(o.yAxis), Apply(o.origin)};
    }
    // The factor by which areas grow; negative when the map mirrors.
    constexpr float Determinant() const { return xAxis.x * yAxis.y - xAxis.y * yAxis.x; }
    /// A map that flattens the plane has no inverse: the answer then sends everything to the origin.
    constexpr Affine Inverse() const {
        const float d = Determinant();
        if (d == 0) return Scaling({0, 0});
        Affine inverse{Vec2{yAxis.y, -xAxis.y} / d, Vec2{-yAxis.x, xAxis.x} / d, {}};
        // Needs the inverse axes from the step above. Scaling by 2 with origin {6, 0} gives axes
        // of length 0.5 and the origin {-3, 0}, so {6, 0} goes back to {0, 0}.
        inverse.origin = -inverse.ApplyToDirection(origin);
        return inverse;
    }
    bool operator==(const Affine&) const = default;
};

}  // namespace Engine

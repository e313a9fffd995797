/*
 * Does the arithmetic of turns and placements in space. Turns are built from an axis and degrees,
 * combined as quaternions and applied to the axes of a placement; angles are read back from the
 * turned axes. Lengths and volumes of exactly zero are caught before they are divided by.
 */
#include "engine/scene/Space.h"

#include <algorithm>

namespace Engine {
namespace {

float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

/// Rounding noise around 0 must not read as 359.99.
float WrappedDegrees(float radians) {
    // -90 becomes 270, while -0.0005 becomes 0.
    const float degrees = Degrees(radians);
    if (std::abs(degrees) < 1e-3f) return 0;
    return degrees < 0 ? degrees + 360 : degrees;
}

}  // namespace

Quat Quat::FromAngles(Vec3 angles) {
    return About({0, 1, 0}, angles.y) * About({1, 0, 0}, angles.x) * About({0, 0, 1}, angles.z);
}

// The axis may have any length but zero: {0, 0, 2} with 90 degrees gives z and w of about 0.707,
// as {0, 0, 1} does.
Quat Quat::About(Vec3 axis, float degrees) {
    const float length = axis.Length();
    if (degrees == 0 || length == 0) return {};
    const float half = Radians(degrees) / 2;
    const Vec3 v = axis * (std::sin(half) / length);
    return {v.x, v.y, v.z, std::cos(half)};
}

// Relies on the order of turns in `FromAngles`. `level` is never negative, so the pitch stays
// within 90 degrees of level and other input returns as an equal turn: {120, 0, 0} reads back as
// {60, 180, 180}.
Vec3 Quat::Angles() const {
    const Quat q = Normalised();
    const Vec3 right = q.Apply({1, 0, 0}), up = q.Apply({0, 1, 0}), ahead = q.Apply({0, 0, 1});
    const float level = std::hypot(ahead.x, ahead.z);
    const float pitch = WrappedDegrees(std::atan2(-ahead.y, level));
    // Looking straight up or down, the turns about y and z are the same turn.
    if (level < 1e-4f) return {pitch, WrappedDegrees(std::atan2(-right.z, right.x)), 0};
    return {pitch, WrappedDegrees(std::atan2(ahead.x, ahead.z)), WrappedDegrees(std::atan2(right.y, up.y))};
}

Quat Quat::Normalised() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length == 0 ? Quat() : Quat{x / length, y / length, z / length, w / length};
}

// The short form of q * v * inverse(q), which holds only for a quaternion of length 1. All zeros
// leave `v` as it is.
Vec3 Quat::Apply(Vec3 v) const {
    const Vec3 axis{x, y, z}, twice = Cross(axis, v) * 2;
    return v + twice * w + Cross(axis, twice);
}

Quat Quat::operator*(const Quat& o) const {
    const Vec3 a{x, y, z}, b{o.x, o.y, o.z};
    const Vec3 v = b * w + a * o.w + Cross(a, b);
    return {v.x, v.y, v.z, w * o.w - Dot(a, b)};
}

Affine3 Affine3::Placement(Vec3 position, Vec3 angles, Vec3 scale) {
    if (angles.x == 0 && angles.y == 0) {
        Affine3 flat = FromFlat(Affine::Placement({}, angles.z, scale.XY()));
        // `FromFlat` took the depth from the x axis, so the z scale has to be written over it.
        flat.zAxis.z = scale.z;
        flat.origin = position;
        return flat;
    }
    const Quat turn = Quat::FromAngles(angles);
    return {turn.Apply({scale.x, 0, 0}), turn.Apply({0, scale.y, 0}), turn.Apply({0, 0, scale.z}), position};
}

Affine3 Affine3::FromFlat(const Affine& flat) {
    return {{flat.xAxis.x, flat.xAxis.y, 0},
            {flat.yAxis.x, flat.yAxis.y, 0},
            {0, 0, flat.xAxis.Length()},
            {flat.origin.x, flat.origin.y, 0}};
}

// Cramer's rule: each coordinate is the volume with one axis replaced by `v`, over the whole
// volume. With axes of length 2, 4 and 0 at the origin, {6, 4, 0} gives 24 / 8 = 3 and 8 / 8 = 1.
Vec3 Affine3::ApplyInverse(Vec3 p) const {
    const Vec3 depth = zAxis == Vec3{} ? Vec3{0, 0, 1} : zAxis;
    const float volume = Dot(xAxis, Cross(yAxis, depth));
    if (volume == 0) return {};
    const Vec3 v = p - origin;
    return Vec3{Dot(v, Cross(yAxis, depth)), Dot(v, Cross(depth, xAxis)), Dot(v, Cross(xAxis, yAxis))} / volume;
}

}  // namespace Engine

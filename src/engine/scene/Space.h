#pragma once

#include "engine/base/Math.h"

namespace Engine {

/// A rotation in space. One of all zeros counts as no rotation.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;

    /// Turns about z, then x, then y; degrees.
    static Quat FromAngles(Vec3 angles);
    static Quat About(Vec3 axis, float degrees);

    /// Each angle from 0 up to 360.
    Vec3 Angles() const;
    Quat Normalised() const;
    Quat Inverse() const { return {-x, -y, -z, w}; }
    Vec3 Apply(Vec3 v) const;
    /// `(a * b)` turns by `b` first.
    Quat operator*(const Quat& o) const;
    bool operator==(const Quat&) const = default;
};

/// A map of space: where the three axes and the origin go. `(a * b).Apply(p)` applies `b` first.
struct Affine3 {
    Vec3 xAxis{1, 0, 0}, yAxis{0, 1, 0}, zAxis{0, 0, 1}, origin{};

    /// Scales, turns, then moves.
    static Affine3 Placement(Vec3 position, Vec3 angles, Vec3 scale);
    /// Depth is scaled like the x axis.
    static Affine3 FromFlat(const Affine& flat);

    Vec3 ApplyToDirection(Vec3 v) const { return xAxis * v.x + yAxis * v.y + zAxis * v.z; }
    Vec3 Apply(Vec3 p) const { return ApplyToDirection(p) + origin; }
    Affine3 operator*(const Affine3& o) const {
        return {ApplyToDirection(o.xAxis), ApplyToDirection(o.yAxis), ApplyToDirection(o.zAxis), Apply(o.origin)};
    }
    /// The point that is mapped to `p`. A depth scale of 0 counts as 1; a flattened plane answers the origin.
    Vec3 ApplyInverse(Vec3 p) const;
    /// What a viewer who looks along z sees of the x-y plane.
    Affine Flat() const { return {xAxis.XY(), yAxis.XY(), origin.XY()}; }
};

}  // namespace Engine

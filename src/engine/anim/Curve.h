#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/tween/Ease.h"

namespace Engine {

class NodeReader;

/// A value over time, given by keys in order. Before the first key and after the last it stands still; two keys at one
/// time make a jump.
template <class T>
struct Curve {
    struct Key {
        float time = 0;
        T value{};
        Ease ease = Ease::Linear;  ///< of the way that leads to this key
    };

    bool IsEmpty() const { return keys.empty(); }
    float Length() const { return keys.empty() ? 0 : keys.back().time; }

    /// The value of the last key that has been reached. The curve must have a key.
    const T& HeldAt(float time) const {
        const auto next = NextAfter(time);
        return (next == keys.begin() ? next : next - 1)->value;
    }
    T At(float time, T withoutKeys = {}) const {
        if (keys.empty()) return withoutKeys;
        const auto next = NextAfter(time);
        if (next == keys.begin() || next == keys.end()) return HeldAt(time);
        const Key& last = *(next - 1);
        return Lerp(last.value, next->value, Eased(next->ease, (time - last.time) / (next->time - last.time)));
    }

    std::vector<Key> keys;

private:
    auto NextAfter(float time) const { return std::ranges::upper_bound(keys, time, {}, &Key::time); }
};

/// Reads an attribute such as "0:1 0.4:1.2:CubicOut 1:0": time, value and, if it is not `usual`, the easing. It exists
/// for `float`, `Vec2` ("x,y", or one number for both), `Color` and `std::string`.
template <class T>
Curve<T> ReadCurve(NodeReader& reader, std::string_view attribute, Ease usual = Ease::Linear);

/// The `keys` of one line of an animation or clip, which must have some. They ease by `QuadInOut` unless the line's
/// `ease` or the key says otherwise.
template <class T>
Curve<T> ReadMotionKeys(NodeReader& line);
/// The `length` of an animation or clip: the time of its last key, or more.
float ReadMotionLength(NodeReader& motion, float lastKey);

}  // namespace Engine

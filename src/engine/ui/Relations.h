#pragma once

#include <array>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Engine::UI {

class Widget;

/// A measure of an object's box: four along x, then the same four along y.
enum class Edge { Left, Centre, Right, Width, Top, Middle, Bottom, Height };

/// Keeps measures of one object at their present distance from measures of others: the parent, a sibling or a child.
/// Only changes are passed on, so code may still move the object. Keeping both ends of an axis stretches it; a kept
/// centre or far end also stays in place when the object's own size changes. Part of its object.
class Relations {
public:
    explicit Relations(Widget& owner) : owner_(owner) {}

    /// Replaces what `mine` followed before.
    void Keep(Edge mine, Widget& target, Edge theirs);
    void Drop(Edge mine);
    void Clear() { links_.clear(); }

    /// How far the relations have moved and resized the object. Authored places in pages and transitions add this, so
    /// they are right in every window size.
    Vec2 Moved() const { return moved_; }
    Vec2 Resized() const { return resized_; }

private:
    friend class Builder;
    friend class Group;
    friend class Widget;

    struct Link {
        Edge mine, theirs;
        Ref<Widget> target;
        float seen = 0;
    };

    /// The point of the box, from 0 to 1 on each axis, that stays in place when the owner's size changes.
    Vec2 FixedPoint(Vec2 otherwise) const;
    void TellFollowers();
    void Follow(const Widget& target);
    float Measure(const Widget& target, Edge edge) const;
    bool Keeps(Edge mine) const;
    /// How far the near end of one axis moves and how much it grows, after the kept measures have changed so.
    std::pair<float, float> Solve(Edge nearEnd, const std::array<float, 8>& changes) const;

    Widget& owner_;
    std::vector<Link> links_;
    std::vector<Ref<Widget>> followers_;
    Vec2 moved_, resized_;
    bool following_ = false;
};

}  // namespace Engine::UI

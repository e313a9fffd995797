/*
 * Passes changes of one object's box on to the objects that follow it. Keep stores a link with the
 * measure as it is now and enters the owner with the target. TellFollowers calls Follow on each
 * follower, which compares the measures with those last seen, lets Solve turn the differences into
 * movement and growth, and reshapes the owner. The arithmetic on edges depends on the order of the
 * values in Edge.
 */
#include "engine/ui/Relations.h"

#include <algorithm>

#include "engine/ui/Component.h"
#include "engine/ui/Group.h"

namespace Engine::UI {
namespace {

// The measures of an axis, counted from its first.
enum Offset { NearEnd, Mid, FarEnd, Length };

// Left + FarEnd is 0 + 2, Right; Top + Mid is 4 + 1, Middle. The first operand must be Left or
// Top.
Edge operator+(Edge nearEnd, Offset offset) {
    return static_cast<Edge>(static_cast<int>(nearEnd) + static_cast<int>(offset));
}

}  // namespace

void Relations::Keep(Edge mine, Widget& target, Edge theirs) {
    if (&target == &owner_) return;
    Drop(mine);
    links_.push_back({mine, theirs, &target, Measure(target, theirs)});

    auto& followers = target.relations_.followers_;
    std::erase(followers, Ref<Widget>());
    // Entered once even if several edges follow the same target, as a single Follow handles all of
    // them.
    if (std::ranges::find(followers, Ref<Widget>(&owner_)) == followers.end()) followers.emplace_back(&owner_);
}

void Relations::Drop(Edge mine) {
    // The target still lists the owner as a follower; without a link, Follow finds no change and
    // returns.
    std::erase_if(links_, [&](const Link& link) { return link.mine == mine; });
}

bool Relations::Keeps(Edge mine) const {
    return std::ranges::any_of(links_, [&](const Link& link) { return link.mine == mine && link.target; });
}

float Relations::Measure(const Widget& target, Edge edge) const {
    const Rect box = target.Box();
    // A parent or group takes the owner along when it moves, and so does a group that both are in.
    Vec2 origin;
    if (&target == owner_.parent_ || owner_.group_.Get() == &target) {
        origin = box.Position();
    } else if (target.group_ && target.group_ == owner_.group_) {
        origin = target.group_->Position();
    }
    const bool upright = edge >= Edge::Top;
    const float start = upright ? box.y - origin.y : box.x - origin.x;
    const float length = upright ? box.height : box.width;
    const int offset = static_cast<int>(edge) % 4;
    // For x = 100 and a width of 60 the four measures are 100, 130, 160 and 60.
    return offset == Length ? length : start + length * static_cast<float>(offset) / 2;
}

Vec2 Relations::FixedPoint(Vec2 otherwise) const {
    const auto along = [&](Edge nearEnd, float unkept) {
        return Keeps(nearEnd) ? 0 : Keeps(nearEnd + Mid) ? 0.5f : Keeps(nearEnd + FarEnd) ? 1 : unkept;
    };
    return {along(Edge::Left, otherwise.x), along(Edge::Top, otherwise.y)};
}

void Relations::TellFollowers() {
    // Goes by index, so the list may grow during the calls.
    for (std::size_t i = 0; i < followers_.size(); ++i) {
        if (Widget* follower = followers_[i].Get()) follower->relations_.Follow(owner_);
    }
}

std::pair<float, float> Relations::Solve(Edge nearEnd, const std::array<float, 8>& changes) const {
    const auto change = [&](Offset offset) { return changes[static_cast<std::size_t>(nearEnd + offset)]; };
    const bool stretches = Keeps(nearEnd) && Keeps(nearEnd + FarEnd);
    // With both ends kept, a near end moving by 10 and a far end by 30 make it grow by 20.
    const float growth = stretches ? change(FarEnd) - change(NearEnd) : change(Length);
    if (Keeps(nearEnd)) return {change(NearEnd), growth};
    if (Keeps(nearEnd + Mid)) return {change(Mid) - growth / 2, growth};
    if (Keeps(nearEnd + FarEnd)) return {change(FarEnd) - growth, growth};
    const Vec2 fixed = owner_.centred_ ? Vec2{0.5f, 0.5f} : owner_.AnchorPoint();
    return {-growth * (nearEnd == Edge::Left ? fixed.x : fixed.y), growth};
}

void Relations::Follow(const Widget& target) {
    std::array<float, 8> changes{};
    for (Link& link : links_) {
        if (link.target != &target) continue;
        const float now = Measure(target, link.theirs);
        // The new measure is stored even when the method returns early below; otherwise the next
        // call would count the same change again.
        changes[static_cast<std::size_t>(link.mine)] = now - std::exchange(link.seen, now);
    }
    // What comes back round a circle of relations is only noted.
    if (following_ || changes == std::array<float, 8>{}) return;

    const auto [right, wider] = Solve(Edge::Left, changes);
    const auto [down, higher] = Solve(Edge::Top, changes);
    const Vec2 growth{wider, higher};
    // Solve speaks of the near end, but the position is that of the anchor point: 10 to the right
    // and 40 wider, with the anchor at 0.5, shifts it by 30.
    const Vec2 shift = Vec2{right, down} + owner_.AnchorPoint() * growth;
    moved_ += shift;
    resized_ += growth;
    following_ = true;
    Guard([&] { owner_.Reshape(owner_.Position() + shift, owner_.Size() + growth); });
    following_ = false;
}

}  // namespace Engine::UI

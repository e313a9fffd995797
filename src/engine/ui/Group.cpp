/*
 * Passes a group's moves and changes of visibility on to widgets that it refers to but does not
 * hold as children. Both go through Members(), which filters the stored list at every use.
 */
#include "engine/ui/Group.h"

namespace Engine::UI {

void Group::AddMember(Widget& member) {
    member.group_ = this;
    members_.emplace_back(&member);
    member.OnShownChanged();
}

std::vector<Ref<Widget>> Group::Members() const {
    // Nothing is ever taken out of members_ itself, so a member that is gone or has since joined
    // another group is dropped from this copy.
    auto members = members_;
    std::erase_if(members, [&](const Ref<Widget>& member) { return !member || member->group_ != this; });
    return members;
}

void Group::OnMoved(Vec2 by) {
    // All move before any is followed, so that relations among the members see no change.
    const auto members = Members();
    for (const Ref<Widget>& member : members) {
        member->relations_.moved_ += by;
        member->position_ += by;
        member->OnMoved(by);
    }
    for (const Ref<Widget>& member : members) {
        if (member) member->relations_.TellFollowers();
    }
}

void Group::OnShownChanged() {
    Widget::OnShownChanged();
    for (const Ref<Widget>& member : Members()) {
        if (member) member->OnShownChanged();
    }
}

}  // namespace Engine::UI

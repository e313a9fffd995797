#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "story/panel/StorySkeleton.h"

namespace Game {

struct RoleData2D;

/// One of the five places for a portrait, each a fifth of the screen wide: a picture or a skeleton, and the plate with
/// the speaker's name. The conversation's view owns it.
class StoryConversationRole final : public Object {
public:
    static constexpr int Count = 5;

    /// Its portraits go behind the dialogue box `bottomView`, and its plate onto it.
    StoryConversationRole(const Ref<UI::Component>& view, const Ref<UI::Component>& bottomView, int index);

    int Index() const { return _index; }
    /// Goes from what it showed for the line before to what it shows for this one; either may be none. In a crowd it
    /// is no wider than its fifth.
    void UpdateRoleUI(const RoleData2D* previous, const RoleData2D* current, bool isCrowded, Delegate<> done);
    /// Leaves after a conversation's last line.
    void RemoveRoleImg(Delegate<> done);
    void OnDestory() { skeleton_.Clear(); }

private:
    void LayOut(const RoleData2D& role, bool isCrowded);
    void ShowName(const RoleData2D& role);
    std::string TransitionBetween(const RoleData2D* previous, const RoleData2D& current) const;
    const Ref<UI::Label>& LabelOf(const RoleData2D& role) const;
    void DoTransition(const Ref<UI::Label>& label, const std::string& name, Delegate<> done);
    void HideLabels(const Delegate<>& done);
    bool IsLeft() const { return _index < 2; }
    std::string Side() const { return IsLeft() ? "left" : "right"; }

    Ref<UI::Component> _view, _bottomView;
    int _index;
    Ref<UI::Label> _roleImgLabel, _roleNameLabel, _roleSkeletonLabel;
    Ref<UI::SkeletonLoader> _roleSkeletonLoader3D;
    StorySkeleton skeleton_;
    Ref<UI::Transition> transition_;
};

}  // namespace Game

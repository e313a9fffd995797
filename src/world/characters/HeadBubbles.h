#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/Task.h"
#include "engine/scene/SceneObject.h"

namespace Game {

class RoleUIPanel;

/// Builds a character's head UI and times its bubbles. Its `RoleComponent` owns it. A story may wait for any bubble, so
/// each calls back exactly once, also without a head UI and on a hidden character.
class HeadBubbles final : public Object {
public:
    HeadBubbles();
    ~HeadBubbles() override;

    /// With it the character gets the usual shadow, unless its template has one.
    void CreateRoleUI(SceneObject& character);
    void SetRoleId(int roleId);

    void Show3D(const std::string& text, Vec3 position, float seconds, Delegate<> onGone);
    void Show2D(Vec3 position, Delegate<> onShown);
    /// Whether the player could read all of that text: nothing shows yet, and the bubble would lie within the window,
    /// clear of the resource bar and the buttons at both sides.
    bool HasRoomFor(const std::string& text, Vec3 position) const;
    /// While a bubble with a text shows.
    bool IsTalking() const;
    /// What is being said goes now, and calls back as if its time were up.
    void CutShort();

private:
    void OnDestroying() override;
    bool CanShow() const { return roleUI_ && roleUI_->IsActiveInScene(); }
    Task HideAfter(float seconds);

    Ref<SceneObject> roleUI_;
    Own<RoleUIPanel> _roleUIPanel;
    Scope timed_;  // of the latest 3D bubble
    Delegate<> onGone_;
};

}  // namespace Game

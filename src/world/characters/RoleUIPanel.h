#pragma once

#include <string>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Label.h"

namespace Game {

enum class BubbleType { None, Bubble2D, Bubble3D };

/// The two bubbles over a character's head, of which at most one shows: the 3D one has a text, the 2D one only marks
/// the speaker of a conversation. `HeadBubbles` owns it.
class RoleUIPanel final : public FairyItemBase {
public:
    void SetData(int roleId);
    /// The position is that of the tip, in units. Calls back when it has popped up; at once when it shows already.
    void ShowHeadBubble(const std::string& bubbleText, Vec3 headBubblePos, BubbleType type, Delegate<> callback);
    /// Calls back when it has gone; at once when it is hidden already.
    void HideHeadBubble(BubbleType type, Delegate<> callback = {});
    /// How large the 3D bubble will be with that text, in units. Not while it shows.
    Vec2 SizeFor(const std::string& bubbleText);
    bool IsShowing(BubbleType type) const { return BubbleOf(type)->IsVisible(); }

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void OnDestory() override;

private:
    const Ref<UI::Label>& BubbleOf(BubbleType type) const;
    void SetText(const std::string& bubbleText);
    void Change2DHeadBubbleAfterUpdateConversationInfo(int talkRoleId);

    Ref<UI::Label> _headBubble2D, _headBubble3D;
    int _roleId = 0;
    float widestText_ = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game

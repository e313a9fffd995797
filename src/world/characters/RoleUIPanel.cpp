/*
 * Shows and hides the two bubbles over a head and fits the 3D one to its text. GetUIElement has to
 * run first, as it finds the labels and reads the widest text width from the layout. A bubble's
 * visibility decides whether a callback comes at once or after a transition. When a conversation
 * passes to another role, the 2D bubble is hidden.
 */
#include "world/characters/RoleUIPanel.h"

#include <cmath>

#include "core/events/GameEventType.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Text.h"
#include "engine/ui/Transition.h"
#include "world/RoleAndNPCUtils.h"

namespace Game {
namespace {

constexpr std::string_view ShowTransition = "bubbleShow", HideTransition = "bubbleHide";

void Finish(const UI::Label& bubble, std::string_view transition) {
    if (const auto found = bubble.GetTransition(transition)) found->Stop();
}

}  // namespace

void RoleUIPanel::AddEventListener() {
    subscriptions_.Add(GameEventType::Story_Change2DHeadBubbleAfterUpdateConversationInfo,
                       Bind(this, &RoleUIPanel::Change2DHeadBubbleAfterUpdateConversationInfo));
}

void RoleUIPanel::GetUIElement() {
    _viewItem->SetTouchable(false);
    _headBubble2D = Child<UI::Label>("bubbleIn2D");
    _headBubble3D = Child<UI::Label>("bubbleIn3D");
    for (const auto& bubble : {_headBubble2D, _headBubble3D}) bubble->SetVisible(false);
    widestText_ = _headBubble3D->TitleText()->Width();
}

void RoleUIPanel::OnDestory() {
    for (const auto& bubble : {_headBubble2D, _headBubble3D}) {
        if (bubble) bubble->Dispose();
    }
}

void RoleUIPanel::SetData(int roleId) {
    _roleId = roleId;
    SetDataComplete();
}

const Ref<UI::Label>& RoleUIPanel::BubbleOf(BubbleType type) const {
    // Any type but `Bubble3D` means the 2D one.
    return type == BubbleType::Bubble3D ? _headBubble3D : _headBubble2D;
}

void RoleUIPanel::ShowHeadBubble(const std::string& bubbleText, Vec3 headBubblePos, BubbleType type,
                                 Delegate<> callback) {
    const Ref<UI::Label> bubble = BubbleOf(type);
    // One that is on its way out would take the new text along.
    Finish(*bubble, HideTransition);
    if (type == BubbleType::Bubble3D) SetText(bubbleText);
    for (const auto& each : {_headBubble2D, _headBubble3D}) {
        // Units count y upwards and the panel counts it downwards. With 100 pixels to a unit, say,
        // (1, 2) becomes (100, -200).
        each->SetPosition(Vec2{headBubblePos.x, -headBubblePos.y} * PixelsPerUnit);
        if (each != bubble) each->SetVisible(false);
    }
    // A bubble that shows already takes the new place and text without popping up again.
    if (bubble->IsVisible()) return callback();
    bubble->SetVisible(true);
    UI::Play(bubble->GetTransition(ShowTransition), std::move(callback));
}

Vec2 RoleUIPanel::SizeFor(const std::string& bubbleText) {
    // The real label does the measuring and keeps this text afterwards.
    SetText(bubbleText);
    return _headBubble3D->Size() / PixelsPerUnit;
}

// The bubble follows its text, which is made as narrow as it can be without a further line: no word is left alone.
void RoleUIPanel::SetText(const std::string& bubbleText) {
    constexpr float Step = 20;
    const Ref<UI::Text> text = _headBubble3D->TitleText();
    // An earlier text may have left the label narrow, which would add lines to this one.
    text->SetWidth(widestText_);
    text->SetVariables(RoleAndNPCUtils::GetTemplateVarsToText());
    _headBubble3D->SetTitle(CommonMethods::WithLineBreaks(bubbleText));

    const float height = text->TextHeight();
    float width = std::ceil(text->TextWidth()) + 1;
    for (; width > Step; width -= Step) {
        text->SetWidth(width - Step);
        // A further line or a word too wide for the next width ends the search. From 281, if 261
        // and 241 keep the height and 221 does not, the width stays 241.
        if (text->TextHeight() > height || text->TextWidth() > width - Step) break;
    }
    // The last try may have been too narrow, so the width that held is set again.
    text->SetWidth(width);
}

void RoleUIPanel::HideHeadBubble(BubbleType type, Delegate<> callback) {
    const Ref<UI::Label> bubble = BubbleOf(type);
    Finish(*bubble, ShowTransition);
    // A hide that is already running starts over, now with this callback.
    Finish(*bubble, HideTransition);
    if (!bubble->IsVisible()) return callback();
    UI::Play(bubble->GetTransition(HideTransition), Bind(bubble, [bubble, callback] {
                 // Only now, so `IsShowing` stays true while the bubble fades.
                 bubble->SetVisible(false);
                 callback();
             }));
}

void RoleUIPanel::Change2DHeadBubbleAfterUpdateConversationInfo(int talkRoleId) {
    if (talkRoleId != _roleId) HideHeadBubble(BubbleType::Bubble2D);
}

}  // namespace Game

#pragma once

#include "core/Prelude.h"
#include "engine/ui/Component.h"
#include "engine/ui/Graph.h"

namespace Game {

enum class StoryEffectType;

/// The effects that a line lays over the whole screen, between its background and its portraits: eyes that open, fog
/// that holds and fog that clears. The conversation's view owns it.
class ConversationEffects final : public Object {
public:
    explicit ConversationEffects(Ref<UI::Widget> bgBtn) : _bgBtn(std::move(bgBtn)) {}

    /// `None` leaves what is there.
    void UpdateEffectViewUI(StoryEffectType type);
    void ClearEffectView();

private:
    void CreateEffectView();
    Ref<UI::Wrapper> Host(const char* holder, const char* effect) const;
    void StoryEffectPlayFinishedCallBack();

    Ref<UI::Widget> _bgBtn;
    Ref<UI::Component> _effectView;
    Ref<UI::Wrapper> _currentWrapper;  // of the fog that holds
};

}  // namespace Game

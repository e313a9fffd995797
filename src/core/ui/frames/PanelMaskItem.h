#pragma once

#include <string>

#include "core/types/StoryTypes.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Graph.h"
#include "engine/ui/Text.h"

namespace Game {

/// Hides a cut in a story ("MaskPanel"): closes on a point of the world, opens from one, or types a line in the dark.
/// The story panel owns it and sets it again for every cut.
class PanelMaskItem : public FairyItemBase {
public:
    /// Blocks touches while it plays, and after `LessenFade` until the next fade has ended. A fade that is still
    /// playing ends and calls back first. `None` plays nothing and never calls back. The text may be a dialogue's id.
    void SetData(Vec3 targetPosition, CameraFadeType fadeType, Delegate<> completeCB, std::string tranText = {});

    void GetUIElement() override;
    void InitComplete() override;
    void OnDestory() override;

private:
    Ref<UI::Transition> CurrentTransition() const;
    void StartTyping();
    void TypeNext();
    void OnTransitionEnded();
    void OnAnimaPlayCompleted();

    Ref<UI::Transition> _expandEft, _lessenEft, _textEft;
    Ref<UI::Graph> _fadeSourceGraph, _bg;
    Ref<UI::Text> _content;
    Vec2 _screenPosition;
    CameraFadeType _currentFadeType = CameraFadeType::None;
    Delegate<> _completeCB;
    std::string _transContent;
};

}  // namespace Game

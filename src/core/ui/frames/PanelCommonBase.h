#pragma once

#include "core/ui/FairyItemBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graph.h"
#include "engine/ui/SkeletonLoader.h"

namespace Game {

/// Brings the frame of a large panel ("CommonFrame") to life: curtains, flowers, tree shadows and drifting petals. The
/// panel owns it and tears the frame down when it closes.
class PanelCommonBase : public FairyItemBase {
public:
    /// Bound to the frame and alive, with that client string as the panel's name.
    static Own<PanelCommonBase> On(const Ref<UI::Component>& frame, int titleText, Delegate<> onClose);

    void SetData() { SetDataComplete(); }
    void SetCloseButtonVisible(bool visible);
    /// A frame may lack any of the decorations.
    void ShowPanelEffects();

    void GetUIElement() override;
    void OnDestory() override;

private:
    void ShowWindowAnima();

    Ref<UI::SkeletonLoader> _leftTopLoader, _leftLoader, _rightTopLoader, _rightCenterLoader, _rightLoader;
    Ref<UI::Graph> _animaHolder;
    Ref<UI::Button> _closeBtn;
    Ref<UI::Wrapper> _goWrapper;
};

}  // namespace Game

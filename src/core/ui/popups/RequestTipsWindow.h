#pragma once

#include "core/ui/popups/ZoomingWindow.h"
#include "engine/ui/Graph.h"
#include "engine/ui/SkeletonLoader.h"
#include "engine/ui/Text.h"

namespace Game {

/// Covers the screen while the store answers a purchase, and counts down; at zero it hides and raises
/// `Shop_PaymentRequestTimeout`. Its user shows it, then sets its data, and calls `OnDestory` when it has left the
/// stage.
class RequestTipsWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "RequestTipsWindow";
    static constexpr const char* PackageName = "Panel_Shop";

    RequestTipsWindow();

    /// Starts the count-down anew.
    void SetData(int clientStrId);
    /// Stops the count-down.
    void OnDestory();

private:
    void OnInit() override;
    void DoShowAnimation() override;
    void ShowYurbelAnima();
    void Tick();

    Ref<UI::Graph> _maskBg;
    Ref<UI::SkeletonLoader> _loader;
    Ref<UI::Text> _tips;
    Ref<SkeletonPlayer> _yurbelKA;
    int _clientStrID = 0;
    int _outTime = 60;
    int _leftTime = 0;
    int _timer = 0;
};

}  // namespace Game

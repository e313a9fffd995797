#pragma once

#include "core/types/ResourceType.h"
#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Gives power or gold for another resource at a fixed rate, once. `PopupManager` opens one at a time.
class AssetsExchagneWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = ClosedWindows::AssetsExchange;

    /// `targetType` is what the player gains.
    explicit AssetsExchagneWindow(ResourceType targetType);

private:
    void OnInit() override;
    void OnGone() override;

    bool CanPay() const;
    void OnExchangeBtnClick();

    const ResourceType _targetType;
    ResourceType _costRes = ResourceType::None;
    int _costCount = 0, _addResCount = 0;
    bool _hadPay = false;
};

}  // namespace Game

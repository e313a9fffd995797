#pragma once

#include <vector>

#include "core/ui/FairyItemBase.h"
#include "core/ui/reddot/RedDotType.h"
#include "engine/ui/Image.h"

namespace Game {

/// A badge that shows its dot while any of its kinds is on, or as its owner says. The panel or row that carries the
/// badge owns it and tears it down.
class RedDotItem : public FairyItemBase {
public:
    /// Without `needConditation` it follows no kinds, and is driven through `SetRedDotVisible` alone.
    void SetData(std::vector<RedDotType> typeList, bool needConditation = true);
    void SetRedDotVisible(bool state);
    const std::vector<RedDotType>& GetRedDotTypes() const { return _typeList; }

    void GetUIElement() override;
    void InitComplete() override;
    void OnDestory() override;

private:
    Ref<UI::Controller> _stateCtrl;
    Ref<UI::Image> _redDotImg;
    std::vector<RedDotType> _typeList;
    bool _needCondation = false;
};

}  // namespace Game

/*
 * Drives a two-page controller that shows or hides the dot. Once set up, a badge that follows
 * kinds registers with the manager, and its teardown takes it out again.
 */
#include "core/ui/reddot/RedDotItem.h"

#include "core/ui/reddot/RedDotManager.h"

namespace Game {

void RedDotItem::SetData(std::vector<RedDotType> typeList, bool needConditation) {
    _typeList = std::move(typeList);
    _needCondation = needConditation;
    SetDataComplete();
}

void RedDotItem::SetRedDotVisible(bool state) {
    if (_stateCtrl) _stateCtrl->SetPage(state ? 1 : 0);
}

void RedDotItem::GetUIElement() {
    _stateCtrl = _viewItem->GetController("m_state");
    _redDotImg = _viewItem->Child<UI::Image>("m_reddot");
    SetRedDotVisible(false);
}

void RedDotItem::InitComplete() {
    if (!_needCondation || _typeList.empty()) return;
    RedDotManager& manager = RedDotManager::Instance();
    manager.RegisterRedDot(_typeList, this);
    // Registering does not refresh the badge, so flags that are already on have to be read here.
    SetRedDotVisible(manager.Check(_typeList));
}

void RedDotItem::OnDestory() {
    RedDotManager::Instance().UnregisterRedDot(this);
}

}  // namespace Game

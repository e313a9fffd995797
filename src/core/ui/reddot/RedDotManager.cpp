/*
 * Works on two maps keyed by kind, one with the flags and one with the badges that watch them.
 * Setting a flag stores it and then has each watching badge check its whole list of kinds.
 */
#include "core/ui/reddot/RedDotManager.h"

#include <algorithm>

#include "core/ui/reddot/RedDotItem.h"

namespace Game {

void RedDotManager::Init() {
    _redDotDataDic.clear();
    for (int type = 0; type <= static_cast<int>(LastRedDotType); ++type) _redDotDataDic[RedDotType(type)] = {};
}

void RedDotManager::SetRedDotData(RedDotType type, bool state) {
    const auto flag = _redDotDataDic.find(type);
    // Kinds without a flag are ignored, so Init must have run before the first call.
    if (flag == _redDotDataDic.end()) return;
    flag->second.SetRedDotState(state);
    NotifyAll(type);
}

void RedDotManager::NotifyAll(RedDotType redDotType) {
    const auto watching = _redDotViewDic.find(redDotType);
    if (watching == _redDotViewDic.end()) return;
    // A copy: the handlers of a badge's controller may bind or tear down badges.
    for (const Ref<RedDotItem>& item : std::vector(watching->second)) {
        // Checks all of the badge's kinds, not just the changed one: if it lists two and one goes
        // off, the other keeps the dot lit. The reference may have become null earlier in this
        // loop.
        if (item) item->SetRedDotVisible(Check(item->GetRedDotTypes()));
    }
}

bool RedDotManager::Check(const std::vector<RedDotType>& types) const {
    return std::ranges::any_of(types, [this](RedDotType type) { return CheckRedDot(type); });
}

void RedDotManager::RegisterRedDot(const std::vector<RedDotType>& typs, const Ref<RedDotItem>& item) {
    if (!item) return;
    for (const RedDotType type : typs) RegisterRedDotItem(type, item);
}

void RedDotManager::UnregisterRedDot(const Ref<RedDotItem>& item) {
    // A badge is filed under each kind it listed, so every list is searched.
    for (auto& [type, items] : _redDotViewDic) std::erase(items, item);
}

void RedDotManager::RegisterRedDotItem(RedDotType type, const Ref<RedDotItem>& item) {
    auto& items = _redDotViewDic[type];
    std::erase(items, Ref<RedDotItem>());  // badges that went without their teardown
    items.push_back(item);
}

bool RedDotManager::CheckRedDot(RedDotType type) const {
    const auto flag = _redDotDataDic.find(type);
    return flag != _redDotDataDic.end() && flag->second.ShowRedDot();
}

}  // namespace Game

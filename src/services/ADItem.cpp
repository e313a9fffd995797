/*
 * Works out which reward the coming view of an ad brings, from the table row and the views left,
 * and grants it. Counting the view is left to the caller.
 */
#include "services/ADItem.h"

#include "config/EconomyTables.h"
#include "core/events/EventCenter.h"
#include "core/types/RewardItem.h"
#include "engine/base/Random.h"

namespace Game {

ADItem::ADItem(std::shared_ptr<const AdvConfig> config, int times) : _config(std::move(config)), _times(times) {}

int ADItem::Id() const {
    return _config->id;
}

int ADItem::MaxTimes() const {
    return _config->adTmies;
}

void ADItem::Renew() {
    _times = MaxTimes();
    // The views are restored first, so the callbacks draw the new number. The list is emptied
    // before it is called, so one that registers again waits for the next renewal.
    std::exchange(shownBy_, {}).Call();
}

const std::vector<int>& ADItem::ADCfgParamNum() const {
    return _config->paramNum;
}

int ADItem::AdPremise() const {
    return _config->paramPremise;
}

int ADItem::SuccessOrder() const {
    // With 5 views a day and 3 left, 2 are used. A number outside the range counts as none used.
    return _times >= 0 && _times <= MaxTimes() ? MaxTimes() - _times : 0;
}

int ADItem::EntryOfView(const std::vector<int>& list) const {
    // With three entries, three views and one left, the index is 2, the last entry. At 0 left it
    // would be 3, past the end, so the first entry is taken.
    const bool isByView = std::ssize(list) == MaxTimes() && _times > 0;
    return list.at(isByView ? SuccessOrder() : 0);
}

int ADItem::AdParamId() const {
    return EntryOfView(_config->paramId);
}

int ADItem::AdValues() const {
    const std::vector<int>& amounts = _config->paramNum;
    const bool isPool = std::ssize(amounts) != MaxTimes() && _config->paramId.size() == 1 && amounts.size() > 1;
    return isPool ? *Random::Rules().Pick(amounts) : EntryOfView(amounts);
}

void ADItem::ReceiveReward() const {
    if (Type() == ADType::ResultDouble) return;  // the result's popup multiplies the coins itself
    const int id = AdParamId();
    // Kept in a variable, because a second call could draw another amount from a pool.
    const int amount = AdValues();
    if (id == 0 || amount == 0) return;
    RewardItem reward(id, amount);
    reward.Receive();
    if (!reward.IsUserResource()) return;
    Raise(GameEventType::UICommon_ShowRewardWindow, {reward}, RewardShowType::Normal);
}

}  // namespace Game

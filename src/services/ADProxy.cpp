/*
 * Keeps the daily views of the rewarded ads and pays for those that were watched. Ad_InitAdData
 * builds the items from the saved records and the table. A request to watch gets a number and goes
 * to ApplovinAds; the result is matched by that number, paid, counted, saved and then announced.
 * The server's time can begin a new day, which refills the views between a request and its result.
 */
#include "services/ADProxy.h"

#include <algorithm>

#include "config/AdvRules.h"
#include "engine/base/Console.h"
#include "services/ApplovinAds.h"
#include "userdata/ADDataInfo.h"
#include "userdata/DailyRenewal.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

constexpr DailyRenewal Quotas{DailyRenewal::Day::Servers, DailyRenewal::Saved::Last, &ADDataInfo::LastRefrenshTime,
                              &ADDataInfo::SetRefrenshTime};

/// A full one for each row of the table that has none. A record whose row has gone stays as it is, since an update may
/// bring the row back.
void AddMissingRecords() {
    std::vector<ADData> records = ADDataInfo::ADList();
    for (const auto& [id, row] : AdvCfgManager::Instance().TableDataDict()) {
        if (std::ranges::count(records, id, &ADData::Id) == 0) records.push_back({.Id = id, .Times = row->adTmies});
    }
    // Records are added and not removed here, so an equal size means that nothing changed and
    // needs no saving.
    if (records.size() == ADDataInfo::ADList().size()) return;
    ADDataInfo::SetADList(std::move(records));
    UserDataManager::Instance().SerializeAdData();
}

}  // namespace

void ADProxy::OnRegister() {
    subscriptions_.Add(GameEventType::Ad_InitAdData, Bind(this, &ADProxy::OnInitAdData));
    subscriptions_.Add(GameEventType::GameraControl_SynServerTimeComplete, Bind(this, &ADProxy::OnServerTime));
    subscriptions_.Add(GameEventType::Ad_StartToWatchADs, Bind(this, &ADProxy::OnStartToWatch));
    subscriptions_.Add(GameEventType::AD_ADShowResultSucess, Bind(this, &ADProxy::OnRewardEarned));
    subscriptions_.Add(GameEventType::AD_ResetADTimes, Bind(this, &ADProxy::OnResetTimes));
}

std::shared_ptr<ADItem> ADProxy::GetADInfo(ADType type) const {
    const auto found = std::ranges::find(_adList, type, &ADItem::Type);
    return found == _adList.end() ? nullptr : *found;
}

int ADProxy::GetLeftTimes(ADType type) const {
    const auto item = GetADInfo(type);
    return item ? item->Times() : 0;
}

int ADProxy::AdAllUerOrder() const {
    int used = 0;
    // Items with unlimited views add 0.
    for (const auto& item : _adList) used += item->SuccessOrder();
    return used;
}

void ADProxy::OnInitAdData() {
    AddMissingRecords();
    // Runs before the list is rebuilt, so the new items start with the renewed numbers.
    OnServerTime();
    _adList.clear();
    for (const ADData& record : ADDataInfo::ADList()) {
        auto row = AdvCfgManager::Instance().GetConfigByID(record.Id);
        if (!row) continue;
        if (const auto fault = FaultOfAdvRow(*row)) {
            Console::Error("Row {} of the Adv table is not offered: {}", row->id, fault->why);
        } else {
            _adList.push_back(std::make_shared<ADItem>(std::move(row), record.Times));
        }
    }
}

void ADProxy::OnServerTime() {
    if (!Quotas.Renew()) return;
    // Goes through the table and not the items, so rows that are not offered are refilled as well.
    for (const auto& [id, row] : AdvCfgManager::Instance().TableDataDict()) ADDataInfo::SetAdTimes(id, row->adTmies);
    // An ad begun yesterday and finished today is still paid, but takes no view from the new day.
    for (auto& [number, request] : requests_) request.isOfToday = false;
    for (const auto& item : _adList) item->Renew();
}

void ADProxy::OnStartToWatch(ADType type, int argument) {
    const auto item = GetADInfo(type);
    if (!item) return;
    // Stored before the ad starts, so a result that comes during the call finds its request.
    requests_.emplace(++lastRequest_, Request{*item, argument});
    ApplovinAds::Instance().PlayAds(lastRequest_, item->Id(), item->SuccessOrder(), AdAllUerOrder());
}

void ADProxy::OnRewardEarned() {
    // Taking the request out means that a repeated result for the same number pays nothing.
    const auto node = requests_.extract(ApplovinAds::Instance().RewardedRequest());
    if (!node) return;
    const Request& request = node.mapped();
    request.view.ReceiveReward();
    // Looked up again, since the list may have been rebuilt while the ad ran and the count belongs
    // to the current item.
    const auto item = GetADInfo(request.view.Type());
    if (item && request.isOfToday && !item->bUnlimitedTime()) {
        item->SetTimes(std::max(item->Times() - 1, 0));
        ADDataInfo::SetAdTimes(item->Id(), item->Times());
    }
    // Before the announcement, whose listeners may ask for the next ad, or throw.
    UserDataManager::Instance().SerializeAdData();
    Raise(GameEventType::Ad_OnADPlayComplete, request.view.Type(), request.argument);
}

void ADProxy::OnResetTimes(ADType type) {
    if (const auto item = GetADInfo(type)) item->SetTimes(item->MaxTimes());
}

}  // namespace Game

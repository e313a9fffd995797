#include "services/ADProxy.h"

#include <algorithm>

#include "config/AdvRules.h"
#include "core/time/TimeHelper.h"
#include "engine/base/Console.h"
#include "net/SynServerTime.h"
#include "services/ApplovinAds.h"
#include "userdata/ADDataInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

/// Gives every row of the table a record, a full one at the first start and on a new day. Answers whether anything
/// changed. A record whose row has gone stays as it is, since an update may bring the row back.
bool RenewRecords() {
    const int64_t now = SynServerTime::Instance().ServetTimeSec();
    const int64_t last = ADDataInfo::LastRefrenshTime();
    std::vector<ADData> records = ADDataInfo::ADList();
    const size_t known = records.size();
    const bool isNewDay = last == 0 || known == 0 || now >= TimeHelper::GetTimeStamp24(last);

    for (const auto& [id, row] : AdvCfgManager::Instance().TableDataDict()) {
        const auto record = std::ranges::find(records, id, &ADData::Id);
        if (record == records.end()) {
            records.push_back({.Id = id, .Times = row->adTmies});
        } else if (isNewDay) {
            record->Times = row->adTmies;
        }
    }
    if (!isNewDay && records.size() == known) return false;
    if (isNewDay) ADDataInfo::SetRefrenshTime(now);
    ADDataInfo::SetADList(std::move(records));
    return true;
}

}  // namespace

void ADProxy::OnRegister() {
    subscriptions_.Add(GameEventType::Ad_InitAdData, Bind(this, &ADProxy::OnInitAdData));
    subscriptions_.Add(GameEventType::Ad_StartToWatchADs, Bind(this, &ADProxy::OnStartToWatch));
    subscriptions_.Add(GameEventType::AD_ADShowResultSucess, Bind(this, &ADProxy::OnRewardEarned));
    subscriptions_.Add(GameEventType::AD_ResetADTimes, Bind(this, &ADProxy::OnResetTimes));
    subscriptions_.Add(GameEventType::AD_GetADData, Bind(this, &ADProxy::OnGetData));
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
    for (const auto& item : _adList) used += item->SuccessOrder();
    return used;
}

void ADProxy::OnInitAdData() {
    if (RenewRecords()) UserDataManager::Instance().SerializeAdData();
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

void ADProxy::OnStartToWatch(ADType type, int argument) {
    _adTypeParamDic[type] = argument;
    _currentAdId = static_cast<int>(type);
    if (const auto item = GetADInfo(type))
        ApplovinAds::Instance().PlayAds(_currentAdId, item->SuccessOrder(), AdAllUerOrder());
}

void ADProxy::OnRewardEarned() {
    const auto type = static_cast<ADType>(_currentAdId);
    const auto item = GetADInfo(type);
    if (!item) return;
    item->ReceiveReward();
    if (!item->bUnlimitedTime()) {
        item->SetTimes(std::max(item->Times() - 1, 0));
        ADDataInfo::SetAdTimes(item->Id(), item->Times());
    }
    // Both before the announcement, whose listeners may ask for the next ad, or throw.
    const auto request = _adTypeParamDic.extract(type);
    UserDataManager::Instance().SerializeAdData();
    Raise(GameEventType::Ad_OnADPlayComplete, type, request ? request.mapped() : 0);
}

void ADProxy::OnResetTimes(ADType type) {
    if (const auto item = GetADInfo(type)) item->SetTimes(item->MaxTimes());
}

void ADProxy::OnGetData(ADType type) {
    Raise(GameEventType::AD_UpdateADInfo, GetADInfo(type));
}

}  // namespace Game

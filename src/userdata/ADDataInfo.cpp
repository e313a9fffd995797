#include "userdata/ADDataInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

int ADDataInfo::GetLeftTimes(int id) {
    const ADData* ad = FindBy(Data().adList, &ADData::Id, id);
    return ad ? ad->Times : 0;
}

void ADDataInfo::SetAdTimes(int id, int times) {
    if (ADData* ad = FindBy(Data().adList, &ADData::Id, id)) ad->Times = times;
}

void ADDataInfo::SetRefrenshTime(int64_t time) {
    if (time != 0) Data().lastRefrenshTime = time;
}

}  // namespace Game

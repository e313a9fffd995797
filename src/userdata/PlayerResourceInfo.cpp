/*
 * Adds to and takes from resource amounts by id, calculating in 64 bits and limiting the result.
 */
#include "userdata/PlayerResourceInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void PlayerResourceInfo::AddResource(int resourceId, int addNum) {
    int& amount = Data()._playerResourceDict[resourceId];
    amount = Saturate(int64_t{amount} + addNum);
}

void PlayerResourceInfo::ReduceResource(int resourceId, int reduceNum) {
    const auto [entry, isNew] = Data()._playerResourceDict.try_emplace(resourceId, 0);
    // An id that was not there stays listed with 0; otherwise 100 less 150 ends at 0.
    if (!isNew) entry->second = Saturate(int64_t{entry->second} - reduceNum, 0);
}

}  // namespace Game

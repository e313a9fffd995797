#pragma once

#include <utility>

#include "engine/base/PerRun.h"
#include "userdata/records/ShopRecords.h"

namespace Game {

/// The backpack, for the run. In play it changes through the events `User_AddPackageItem` and
/// `User_ReducePackageItem`, whose handlers also save it.
class PlayerPackageInfo {
public:
    static const RecordList<PackageItem>& PackageList() { return Data()._packageList; }
    static void SetPackageDatas(RecordList<PackageItem> datas) { Data()._packageList = std::move(datas); }

    static int GetItemCount(int id);
    static void AddPackageItem(int id, int count);
    /// An item that is used up leaves the list.
    static void UsePackageItem(int id, int count);

private:
    struct State {
        RecordList<PackageItem> _packageList;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

/*
 * Counts, adds and uses up backpack items by type id. Adding makes sure that a record exists and
 * then raises its count.
 */
#include "userdata/PlayerPackageInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

int PlayerPackageInfo::GetItemCount(int id) {
    int count = 0;
    for (const auto& item : PackageList()) {
        // There is no early exit, so the last of several records with the same id would decide.
        if (item->ItemTypeID == id) count = item->Count;
    }
    return count;
}

void PlayerPackageInfo::AddPackageItem(int id, int count) {
    if (!FindBy(PackageList(), &PackageItem::ItemTypeID, id)) {
        Data()._packageList.push_back(std::make_shared<PackageItem>(PackageItem{.ItemTypeID = id}));
    }
    for (const auto& item : PackageList()) {
        // The sum is formed in 64 bits, so it cannot overflow before it is limited.
        if (item->ItemTypeID == id) item->Count = Saturate(int64_t{item->Count} + count);
    }
}

void PlayerPackageInfo::UsePackageItem(int id, int count) {
    PackageItem* item = FindBy(PackageList(), &PackageItem::ItemTypeID, id);
    if (!item) return;
    // Using 5 of 3 gives -2, which is raised to 0, and the record is then removed.
    item->Count = Saturate(int64_t{item->Count} - count, 0);
    if (item->Count == 0) RemoveFirstBy(Data()._packageList, &PackageItem::ItemTypeID, id);
}

}  // namespace Game

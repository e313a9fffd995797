/*
 * Takes a snapshot of a player's amounts and achievements and puts the differences between two
 * snapshots into words. Money that is owed or merely held counts as the player's, so a snapshot
 * stays the same whether a pending payment is settled or given back. Amounts follow the order of
 * Kept and achievements that of the table below, and comparing relies on both orders.
 */
#include "support/journey/Belongings.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/types/ResourceType.h"
#include "userdata/PlayerBuildingInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

// Tools are simply counted in the package. A resource is its balance plus what is still on its
// way: 3 Yurbels in hand, 1 owed by a pass and 2 held by a task make 6.
int Holding(int id) {
    if (!IsResourceId(id)) return PlayerPackageInfo::GetItemCount(id);
    int amount = PlayerResourceInfo::GetResource(id);
    if (ResourceType{id} == ResourceType::Gold) amount += PlayerMatchInfo::Owed().gold;
    if (ResourceType{id} == ResourceType::Yurbel) amount += PlayerMatchInfo::Owed().yurbel;
    for (const TaskPaidData& held : PlayerTaskInfo::HadPayTaskIdList())
        amount += held.ResourceId == id ? held.ResourceNum : 0;
    for (const StroyOptionData& choice : PlayerStoryInfo::StroyOptionList())
        amount += choice.ResourceID == id ? choice.ResourceNum : 0;
    return amount;
}

int Count(const auto& list) {
    return static_cast<int>(list.size());
}

/// One that is bought in a story goes back with its price unless the story ends.
int CountStyles() {
    int count = Count(PlayerBuildingInfo::HadBoughtList());
    // The condition counts as 1 or 0. With 5 styles bought, one of them in a story and at a price,
    // the result is 4; a free one stays counted.
    for (const StroyOptionData& choice : PlayerStoryInfo::StroyOptionList())
        count -= choice.GroupId != 0 && choice.ResourceNum != 0;
    return count;
}

int CountFurniture() {
    int count = 0;
    for (const auto& room : PlayerFurnishInfo::Rooms()) count += Count(*room->Furnitrues);
    return count;
}

// The position of a row is its index in `achievements`, and its name appears in the text of a
// difference.
constexpr std::pair<const char*, int (*)()> Achievements[] = {
    {"levels passed", [] { return PlayerMatchInfo::CurrentLevelId() - 1; }},
    {"levels begun", []() -> int { return PlayerMatchInfo::IsEnteredInstanceSign(); }},
    {"prizes to come", []() -> int { return PlayerMatchInfo::ClothRewardID() > 0; }},
    {"tasks finished", [] { return Count(PlayerTaskInfo::FinishedTaskIdList()); }},
    {"boxes taken", [] { return Count(PlayerTaskInfo::GotRewardIndexList()); }},
    {"styles", CountStyles},
    {"pieces of furniture", CountFurniture},
    {"pieces of clothing", [] { return Count(PlayerClothesInfo::Wardrobe().ClothesList); }},
};
// A row added or removed here without resizing the array in the header stops the build.
static_assert(std::size(Achievements) == Belongings().achievements.size());

}  // namespace

Belongings Belongings::Now() {
    Belongings now;
    std::ranges::transform(Kept, now.amounts.begin(), Holding);
    std::ranges::transform(Achievements, now.achievements.begin(), [](const auto& row) { return row.second(); });
    return now;
}

int& Belongings::Of(int id) {
    // An id that is not kept gives an index equal to the size, and `at` throws. The reference lets
    // a caller change an expected amount in place.
    return amounts.at(std::ranges::find(Kept, id) - Kept.begin());
}

// This object is what was found and the argument what should be there. The text is empty when they
// agree.
std::string Belongings::Against(const Belongings& expected) const {
    std::string text;
    for (std::size_t i = 0; i < amounts.size(); ++i) {
        if (amounts[i] == expected.amounts[i]) continue;
        text += fmt::format(" {} of {}, not {};", amounts[i], Kept[i], expected.amounts[i]);
    }
    for (std::size_t i = 0; i < achievements.size(); ++i) {
        if (achievements[i] == expected.achievements[i]) continue;
        text += fmt::format(" {} {}, not {};", achievements[i], Achievements[i].first, expected.achievements[i]);
    }
    return text;
}

}  // namespace Game

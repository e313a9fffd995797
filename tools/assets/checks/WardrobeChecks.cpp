/*
 * Checks the tables behind the wardrobe against each other and against the heroine's skeleton.
 * CheckWardrobe runs four independent checks: the pieces and their sources, the skins in the rig,
 * the brands, and the tasks that give a name. Each reads its rows through the Inspection and
 * reports a fault at the row and column where it lies, then goes on, so that one run shows as many
 * faults as it can.
 */
#include <fmt/core.h>

#include <algorithm>
#include <set>

#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "config/MatchTables.h"
#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysPathDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/ClothesTypes.h"
#include "core/types/RoomStoreTypes.h"
#include "core/types/TaskTypes.h"
#include "engine/anim/Skeleton.h"

namespace ContentBuild {
namespace {

using namespace Engine;
using namespace Game;

constexpr int FirstOutfit[] = {10001, 10002};
constexpr std::size_t BannersOfABrand = 6;
constexpr int TabsOfTheBook = 4;

bool Holds(const std::vector<int>& ids, int id) {
    return std::ranges::count(ids, id) > 0;
}

// Rows come as pairs of id and entry; the test sees the entry alone. An empty table gives false,
// so a piece whose source is empty counts as not offered.
template <class Manager>
bool AnyRow(const Inspection& inspection, const auto& matches) {
    return std::ranges::any_of(inspection.Rows<Manager>(), [&](const auto& entry) { return matches(entry.second); });
}

/// Whether the place that the wardrobe names for a piece really gives it.
bool IsOffered(const Inspection& inspection, const ClothesConfig& piece) {
    const int id = piece.id;
    // Generic, because the two raffle tables have different row types with the same reward column.
    const auto draws = [&](const auto& prize) { return Holds(prize.rewardIClothes, id); };
    switch (ClotheGetType(piece.geType)) {
        case ClotheGetType::RoomStore:
            return AnyRow<RoomstoreCfgManager>(inspection, [&](const auto& good) { return good.itemId == id; });
        case ClotheGetType::Buy:
            return AnyRow<IAPCfgManager>(inspection, [&](const auto& bag) { return Holds(bag.itemId, id); });
        case ClotheGetType::Pass:
            // Both must hold in the same row: a level that gives the piece doesn't count if its
            // number differs from the piece's levelNum.
            return AnyRow<LevelTypeCfgManager>(
                inspection, [&](const auto& level) { return level.level == piece.levelNum && level.rewardId == id; });
        case ClotheGetType::BrandReward:
            return AnyRow<BrandCfgManager>(inspection, [&](const auto& brand) { return brand.rewardID == id; });
        case ClotheGetType::RaffleReward: return AnyRow<RaffleCfgManager>(inspection, draws);
        case ClotheGetType::Gold: return AnyRow<GoldRaffleCfgManager>(inspection, draws);
        // The other sources have no table to compare with here. A geType outside the enum also
        // ends up here, and is left to the range check in CheckPieces.
        default: return true;
    }
}

/// Levels are passed at the first try once, and raffles and gift bags close; the store and the brands stay.
bool HasLastingWay(const Inspection& inspection, const ClothesConfig& piece) {
    const auto way = ClotheGetType(piece.geType);
    if (way == ClotheGetType::DefOwn || way == ClotheGetType::BrandReward) return true;
    // Kept in a variable, as the row pointer below is used after the lookup.
    const auto stuff = inspection.Rows<StuffCfgManager>();
    const StuffConfig* limits = stuff.TryGet(SysStuffIdDefine::PLANT_UNLOCK_ID);
    // The unlock row stores the last level as an instance id, so the base is taken off: base + 40
    // gives 40. Without that row the limit is 0, and a store item that unlocks at level 1 or later
    // is no lasting way.
    const int lastLevel = limits ? limits->config4 - SysConfigDefine::MATCH_INSTANCE_ID_BASE : 0;
    return AnyRow<RoomstoreCfgManager>(inspection, [&](const auto& good) {
        return RoomStoreItem{good.itemType} == RoomStoreItem::Clothes && good.itemId == piece.id &&
               good.unlockLevel <= lastLevel;
    });
}

void CheckPieces(const Inspection& inspection) {
    const auto pieces = inspection.Rows<ClothesCfgManager>();
    // Binds the table, so that each call names just the row, the column and the reason.
    const auto refuse = [&](int id, std::string_view column, std::string_view why) {
        inspection.Problem<ClothesCfgManager>(id, column, why);
    };
    std::set<std::string> skins;
    for (const auto& [id, piece] : pieces) {
        if (piece.type < 1 || piece.type > 6) refuse(id, "type", "the slots run from 1 to 6");
        if (piece.geType < 1 || piece.geType > 8) refuse(id, "geType", "the sources run from 1 to 8");
        // Tests the source that the row claims, whereas the next check asks for a way that stays
        // open. A piece from a raffle can pass this one and fail that one.
        if (!IsOffered(inspection, piece)) refuse(id, "geType", "this source does not offer the piece");
        if (!HasLastingWay(inspection, piece))
            refuse(id, "id", "the room store must sell it, or it can be missed for good");
        // The insertion fails for a repeated name, so the fault lands on the later row and the
        // first one keeps the skin.
        if (!skins.insert(piece.skinName).second) refuse(id, "skinName", "an earlier row has this skin");
    }

    // The types already taken by the first outfit. If both pieces had type 3, the second insertion
    // would fail and 10002 would be refused.
    std::set<int> slots;
    for (const int id : FirstOutfit) {
        const ClothesConfig* piece = pieces.TryGet(id);
        // A missing row is refused in the same way as a piece with another source; the slot test
        // below then skips it.
        if (!piece || ClotheGetType(piece->geType) != ClotheGetType::DefOwn) {
            refuse(id, "geType", fmt::format("a new player wears {}, and so has to own it", id));
        }
        if (piece && !slots.insert(piece->type).second)
            refuse(id, "type", "a new player wears two pieces in this slot");
    }
}

// Searches depth first and gives the "data" of a skeleton node. A skeleton without that attribute
// gives null, and the search goes on among the nodes after its parent's other children.
const std::string* SkeletonIn(const DataNode& node) {
    if (node.tag == "skeleton") return node.Find("data");
    for (const DataNode& child : node.children) {
        if (const std::string* found = SkeletonIn(child)) return found;
    }
    return nullptr;
}

// Follows the heroine's template to its skeleton and on to the built rig, then looks up each
// piece's skin there. Each step needs the one before, so a missing link ends the check rather than
// refusing all the pieces.
void CheckSkins(const Inspection& inspection) {
    const std::string path = fmt::format(SysPathDefine::FURNISH_TEMPLETE_PATH, "nvzhu");
    const Output* heroine = inspection.Need(path);
    if (!heroine) return;
    const DataNode root = DataNode::Decode(heroine->data.View());
    const std::string* data = SkeletonIn(root);
    if (!data) return inspection.Problem(*heroine, 1, "the heroine has no skeleton");
    // The template's reference is resolved against the template's own path, then given the rig's
    // ending, since the built output is wanted and not its source.
    const Output* rigFile = inspection.Find(Source{ResolvePath(path, *data)}.PathAs(Skeleton::RigEnding));
    if (!rigFile) return;  // its builder has said why; that also refuses a skin without drawings

    // Takes the faults found while the rig is read; nothing here passes them on.
    DataReport known;
    const SkeletonRig rig = SkeletonRig::Read(DataNode::Decode(rigFile->data.View()), known);
    for (const auto& [id, piece] : inspection.Rows<ClothesCfgManager>()) {
        // Index 0 is refused too, so a piece can't name "default" as its skin.
        if (rig.FindSkin(piece.skinName) > 0) continue;  // the first is "default"
        inspection.Problem<ClothesCfgManager>(id, "skinName",
                                              fmt::format("{} has no skin \"{}\"", path, piece.skinName));
    }
}

void CheckBrands(const Inspection& inspection) {
    int tabs = 0;
    for (const auto& [id, brand] : inspection.Rows<BrandCfgManager>()) {
        if (brand.bannerRes.size() < BannersOfABrand) {
            inspection.Problem<BrandCfgManager>(id, "bannerRes", "a brand has six banners");
        }
        // The count goes up just for brands with showType 1, since && stops before it otherwise.
        // The fifth such row and those after it are refused, in the order of the table.
        if (brand.showType == 1 && ++tabs > TabsOfTheBook) {
            inspection.Problem<BrandCfgManager>(id, "showType", "the book has only four tabs");
        }
    }
}

void CheckNamingTasks(const Inspection& inspection) {
    for (const auto& [id, task] : inspection.Rows<TaskCfgManager>()) {
        // A naming task without parameters is left alone; this test must come before the read of
        // taskParam[0].
        if (TaskType(task.taskType) != TaskType::GiveName || task.taskParam.empty()) continue;
        if (task.taskParam[0] >= 0 && task.taskParam[0] <= 2) continue;
        inspection.Problem<TaskCfgManager>(id, "taskParam", "0 names the heroine, 1 the pigeon and 2 the panda");
    }
}

}  // namespace

void CheckWardrobe(const Inspection& inspection) {
    CheckPieces(inspection);
    CheckSkins(inspection);
    CheckBrands(inspection);
    CheckNamingTasks(inspection);
}

}  // namespace ContentBuild

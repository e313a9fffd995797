/*
 * Compares the furniture tables with the built room files. For each room it gathers the pieces
 * with a positive group, checks that their batches follow one another, then decodes the room's
 * template and looks for an object named after each piece's id. The looks listed in a piece's
 * resId are checked last, as their picture paths contain the room's folder. Findings go to the
 * Inspection under the row and column at fault.
 */
#include <fmt/core.h>

#include <set>

#include "assets/checks/Checks.h"
#include "config/FurnishTables.h"
#include "core/defines/SysPathDefine.h"
#include "engine/assets/DataNode.h"

namespace ContentBuild {
namespace {

using Pieces = Game::RoomFurnitureCfgManager;
using Looks = Game::FurnitureChooseCfgManager;
using Paths = Game::SysPathDefine;

constexpr int ShownByEffect = 3;

/// The names of the objects with a sprite in "FurnitureRoot".
void CollectPieces(const DataNode& node, std::set<std::string>& names) {
    const std::string* name = node.Find("name");
    // Only direct children of the root count as pieces. The search goes no deeper there, so a
    // sprite nested inside a piece adds no name.
    const bool holdsPieces = name && *name == "FurnitureRoot";
    for (const DataNode& child : node.children) {
        if (!holdsPieces) {
            CollectPieces(child, names);
        } else if (child.Find("name") && child.Child("sprite")) {
            names.insert(*child.Find("name"));
        }
    }
}

// The batch after a missing one is never offered.
void CheckBatches(const Inspection& inspection, const std::vector<Pieces::Row>& pieces) {
    // 0 is put in first so that batch 1 needs nothing before it.
    std::set<int> batches = {0};
    for (const auto& piece : pieces) batches.insert(piece.group);
    for (const auto& piece : pieces) {
        // The insert succeeds only for a batch not yet known, so each gap is reported once. With
        // groups 1, 2, 5 and 5, the first 5 reports batch 4 and the second stays silent; batch 3
        // is not reported until a piece has group 4.
        if (batches.insert(piece.group - 1).second) {
            inspection.Problem<Pieces>(piece.id, "group", fmt::format("its room has no batch {}", piece.group - 1));
        }
    }
}

// Names repeat between the rooms, so each file has to lie in its own room's folder.
void CheckLook(const Inspection& inspection, const Looks::Row& look, const std::string& roomRes) {
    const auto require = [&](std::string_view column, const std::string& path) {
        if (!inspection.Find(path)) inspection.Problem<Looks>(look.id, column, fmt::format("there is no {}", path));
    };
    require("picRes", fmt::format("{}{}/{}.png", Paths::FURNISH_SPRES_ROOT_PATH, roomRes, look.picRes));
    if (look.showType == ShownByEffect) {
        require("placeEff", fmt::format(Paths::FURNITURE_TEMPLETE_PATH, roomRes, look.placeEff));
    }
}

}  // namespace

void CheckRooms(const Inspection& inspection) {
    const auto allPieces = inspection.Rows<Pieces>();
    const auto looks = inspection.Rows<Looks>();
    for (const auto& [roomId, room] : inspection.Rows<Game::RoomCfgManager>()) {
        std::vector<Pieces::Row> pieces;
        for (const auto& [id, piece] : allPieces) {
            if (piece.room == roomId && piece.group > 0) pieces.push_back(piece);
        }
        CheckBatches(inspection, pieces);

        const std::string path = fmt::format(Paths::FURNISH_TEMPLETE_PATH, room.roomRes);
        const Output* file = inspection.Find(path);
        if (!file) continue;  // the table's own rule says so
        std::set<std::string> objects;
        CollectPieces(DataNode::Decode(file->data.View()), objects);
        for (const auto& piece : pieces) {
            if (!objects.contains(std::to_string(piece.id))) {
                inspection.Problem<Pieces>(piece.id, "id", fmt::format("{} has no such piece", path));
            }
            for (const int id : piece.resId) {
                // An id without a row is passed over, so at is called only for looks that exist.
                if (looks.contains(id)) CheckLook(inspection, looks.at(id), room.roomRes);
            }
        }
    }
}

}  // namespace ContentBuild

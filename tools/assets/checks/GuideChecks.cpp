/*
 * Follows each tutorial from the row that begins it and asks whether its steps can be completed.
 * FaultOf decides by the gesture, the kind of highlight and the place, in a level or outside, what
 * a step needs, and leaves panels, fields and cells to the helpers above it. A step gives at most
 * one fault, the first that is found.
 */
#include <optional>
#include <set>

#include "assets/checks/Checks.h"
#include "config/SystemTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/types/TutorialSource.h"
#include "engine/text/ParseInteger.h"
#include "formats/BoardTypes.h"

namespace ContentBuild {
namespace {

using namespace Game;
using Entries = std::vector<std::string>;

struct Fault {
    const char *column, *why;
};

// An entry that is no number becomes -1, which lies below the fields and the cells, so it is
// refused like any wrong number.
int NumberOf(const std::string& entry) {
    return ParseInteger(entry).value_or(-1);
}

std::optional<Fault> FaultOfCells(const char* column, const Entries& entries, size_t cellCount) {
    // A cell is two entries, the row before the column, so a slide between two cells takes four,
    // such as 2, 3, 2, 4. The exact size also keeps entries[i + 1] inside the list.
    if (entries.size() != 2 * cellCount) {
        return Fault{column, cellCount == 1 ? "this takes a row and a column" : "this takes two rows and columns"};
    }
    for (size_t i = 0; i < entries.size(); i += 2) {
        if (!Cell{NumberOf(entries[i]), NumberOf(entries[i + 1])}.IsOnBoard()) {
            return Fault{column, "this cell is off the board"};
        }
    }
    return {};
}

bool IsField(int id) {
    return id >= 1 && id <= SysConfigDefine::PlantFieldsCount;
}

std::optional<Fault> FaultOfInterfaceStep(const GuideConfig& step) {
    const GestureType gesture{step.type};
    if (gesture != GestureType::None && step.highlightPos.size() != 2 && !IsField(step.groupId)) {
        return Fault{"highlightPos", "this takes a panel and a widget, unless groupId names a field"};
    }
    const auto& at = step.gesturePos;
    // The size is tested before at[0] and at[1] are read.
    if (gesture == GestureType::FingerSlide &&
        !(at.size() == 2 && IsField(NumberOf(at[0])) && IsField(NumberOf(at[1])))) {
        return Fault{"gesturePos", "this takes two fields of the nursery"};
    }
    return {};
}

std::optional<Fault> FaultOf(const GuideConfig& step, bool isInLevel) {
    const GestureType gesture{step.type};
    const TutorialType type{step.highlightType};
    // The gesture is cast from a number in the table, so it can be anything until this range test
    // has passed. The branches below rely on it.
    if (gesture < GestureType::None || gesture > GestureType::ClickSolidArea) return Fault{"type", "no such gesture"};
    if (gesture == GestureType::ClickSolidArea) {
        return isInLevel ? std::optional(Fault{"type", "a level has no garden to tap"}) : std::nullopt;
    }
    if (PointsAtInterface(type)) return FaultOfInterfaceStep(step);
    if (!isInLevel) return Fault{"highlightType", "outside a level only the kinds 1 to 3 can be completed"};
    if (gesture == GestureType::None) {
        return type == TutorialType::Match ? FaultOfCells("highlightPos", step.highlightPos, 1) : std::nullopt;
    }
    // From here on the step is a move in a level. It needs one highlighted cell, then one cell to
    // tap or two for a slide: 4, 2 in highlightPos and 4, 2, 4, 3 in gesturePos.
    if (type != TutorialType::Match) return Fault{"highlightType", "a move on the board needs a hole there"};
    if (const auto fault = FaultOfCells("highlightPos", step.highlightPos, 1)) return fault;
    return FaultOfCells("gesturePos", step.gesturePos, gesture == GestureType::FingerSlide ? 2 : 1);
}

}  // namespace

// The overlay takes every touch but the one that it asks for, so a step that cannot be completed locks the player in.
void CheckGuides(const Inspection& inspection) {
    const auto steps = inspection.Rows<GuideCfgManager>();
    for (const auto& [id, head] : steps) {
        const BeginnerTutorialType premise{head.premise};
        if (premise == BeginnerTutorialType::None) continue;
        std::set<int> seen;
        // A chain may lead back to a row that it has passed; the insert fails then and ends the
        // walk. A nextId without a row ends it too.
        for (const GuideConfig* step = &head; step && seen.insert(step->id).second; step = steps.TryGet(step->nextId)) {
            // The premise of the first row decides for the whole chain. A step that two tutorials
            // share is tested in each, and may pass in one and fail in the other.
            if (const auto fault = FaultOf(*step, premise == BeginnerTutorialType::MatchInstanceTutorialType)) {
                inspection.Problem<GuideCfgManager>(step->id, fault->column, fault->why);
            }
        }
    }
}

}  // namespace ContentBuild

/*
 * Turns the board's enum values into names and, for elements, names back into values. Each table
 * is indexed by the number of the enum value, so its order has to follow the enum's. The `NameOf`
 * overloads differ only in their table and share one lookup; `ParseElementType` searches the same
 * table that its `NameOf` reads, so the two directions agree.
 */
#include "formats/BoardTypes.h"

#include <algorithm>

namespace Game {
namespace {

// The place in the list is the value: "Empty" is 0, "Random" 9, "Vacancy" 17 and "Doll" 33. A name
// put in the middle would shift all that follow, in both directions, so the enum has to change
// with it. The array takes its length from the list, and the bounds checks follow by themselves.
constexpr auto ElementNames = std::to_array<std::string_view>({"Empty",
                                                               "Blue",
                                                               "Green",
                                                               "Orange",
                                                               "Red",
                                                               "Yellow",
                                                               "Pink",
                                                               "Purple",
                                                               "Brown",
                                                               "Random",
                                                               "CombineNone",
                                                               "CombineCross",
                                                               "CombineWholeRow",
                                                               "CombineWholeColumn",
                                                               "CombineBigBoom",
                                                               "CombineYurbelBoom",
                                                               "CombineColorfulBoom",
                                                               "Vacancy",
                                                               "China",
                                                               "Stone1",
                                                               "Stone2",
                                                               "Treasure1",
                                                               "Treasure2",
                                                               "WoodBox1",
                                                               "WoodBox2",
                                                               "Pond",
                                                               "Mirror",
                                                               "Snail1",
                                                               "Snail2",
                                                               "LanternRed",
                                                               "LanternYellow",
                                                               "LanternBlue",
                                                               "LanternGreen",
                                                               "Doll"});
// The values run from 0 for "EmptyGrid" to 7 for "PortalCollect".
constexpr auto GridNames =
    std::to_array<std::string_view>({"EmptyGrid", "NormalGrid", "BirthPlace", "PortalEnter", "PortalGetout",
                                     "GateEnter", "GateGetout", "PortalCollect"});
// "TotalNum" is an ordinary entry to the lookup: the value 7 gives that name, not an empty one.
constexpr auto GrassNames = std::to_array<std::string_view>(
    {"Empty", "Leaves1", "Leaves2", "Leaves3", "Leaves4", "Ceramic1", "Ceramic2", "TotalNum"});
// "Empty" stands in the element and grass tables too, so a name alone does not tell which enum it
// came from.
constexpr auto ObstacleNames =
    std::to_array<std::string_view>({"Empty", "Vine1", "Vine2", "Rope1", "Rope2", "Ice1", "Ice2", "Ice3"});

// The arrays differ in length and so in type, which is why the table is a template parameter. A
// negative value becomes a huge unsigned one, so a single comparison covers both ends: element 33
// gives "Doll", while 34 and -1 give an empty name.
std::string_view NameIn(const auto& names, auto type) {
    const auto index = static_cast<std::size_t>(type);
    return index < names.size() ? names[index] : "";
}

}  // namespace

// The view points to a string literal, so it stays valid however long it is kept.
std::string_view NameOf(ElementType type) {
    return NameIn(ElementNames, type);
}

std::string_view NameOf(GridType type) {
    return NameIn(GridNames, type);
}

std::string_view NameOf(GrassType type) {
    return NameIn(GrassNames, type);
}

std::string_view NameOf(ObstacleType type) {
    return NameIn(ObstacleNames, type);
}

// The match is exact and heeds case: "Blue" gives the value 1, while "blue" gives none. So does an
// empty name, which means that what `NameOf` answers for a value beyond the table does not parse
// back.
std::optional<ElementType> ParseElementType(std::string_view name) {
    const auto found = std::ranges::find(ElementNames, name);
    // Without this test an unknown name would become 34, one past the last entry.
    if (found == ElementNames.end()) return std::nullopt;
    return static_cast<ElementType>(found - ElementNames.begin());
}

}  // namespace Game

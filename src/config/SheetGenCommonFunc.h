#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Game {

/// What stands between the elements of a list cell.
inline constexpr char ListSeparator = ';';

/// The parsers of list cells. A part that is not a number of the list's type throws `TableError`.
struct SheetGenCommonFunc {
    /// Empty parts are skipped, and "NULL" is the empty list.
    static std::vector<int> GetListInt(std::string_view str, char split);
    /// Every part must be a number, so there is no empty float list.
    static std::vector<float> GetListFloat(std::string_view str, char split);
    /// Empty parts are kept: an empty cell is a list of one empty text.
    static std::vector<std::string> GetListString(std::string_view str, char split);

    /// A decimal number with an optional sign and nothing around it.
    static int GetInt(std::string_view str);
    static float GetFloat(std::string_view str);
};

}  // namespace Game

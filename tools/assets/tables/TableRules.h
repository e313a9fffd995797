#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace ContentBuild::Tables {

/// The cells that a rule is about. A rule with several tables or columns holds for each of them.
struct Cells {
    std::vector<std::string_view> tables;
    std::vector<std::string_view> columns;
    /// Only in rows whose column `when` holds one of the values `is`.
    std::string_view when;
    std::vector<int> is;
    /// Only this element of a list.
    std::optional<size_t> element;
};

/// Each id but 0 is a row of one of the target tables.
struct IdRule {
    Cells cells;
    std::vector<std::string_view> targets;
    int base = 0;  ///< added to ids below it, which are short forms
};

/// The list stands in a relation to the list `other` of its row.
struct ListRule {
    enum Relation { SameLength, PartOf };

    Cells cells;
    Relation relation;
    std::string_view other;
};

/// Each name is an asset in or below a folder.
struct AssetRule {
    Cells cells;
    std::string_view folder;                       ///< below "Assets/Res/"
    std::vector<std::string_view> forms = {"{}"};  ///< the assets that one name stands for
};

std::vector<IdRule> IdRules();
std::vector<ListRule> ListRules();
std::vector<AssetRule> AssetRules();

}  // namespace ContentBuild::Tables

#include "assets/tables/TableLayout.h"

#include <bit>
#include <concepts>
#include <cstdint>

#include "config/AllTables.h"
#include "config/SheetGenCommonFunc.h"

namespace ContentBuild::Tables {
namespace {

using Game::SheetGenCommonFunc;
using Game::TableError;

std::string EncodeInt(int32_t value) {
    std::string bytes;
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(value >> shift);
    return bytes;
}

std::string EncodeCounted(std::string_view bytes) {
    return EncodeInt(static_cast<int32_t>(bytes.size())).append(bytes);
}

/// An empty cell is 0, false or the empty text.
template <class Cell>
std::string EncodeCell(std::string_view text) {
    if constexpr (std::same_as<Cell, int>) {
        return EncodeInt(text.empty() ? 0 : SheetGenCommonFunc::GetInt(text));
    } else if constexpr (std::same_as<Cell, float>) {
        return EncodeInt(std::bit_cast<int32_t>(text.empty() ? 0 : SheetGenCommonFunc::GetFloat(text)));
    } else if constexpr (std::same_as<Cell, bool>) {
        if (!text.empty() && text != "0" && text != "1") throw TableError("must be 0 or 1");
        return std::string(1, text == "1");
    } else {
        if (std::same_as<Cell, std::vector<float>> && text.empty()) throw TableError("needs at least one number");
        // Texts and lists are stored as they stand, so the game's own reader is the judge of them.
        const std::string bytes = EncodeCounted(text);
        if (Game::DynamicPacket(bytes).PackReadString() != text) throw TableError("is not UTF-8");
        Game::DynamicPacket packet(bytes);
        Cell cell;
        Game::ReadCell(packet, cell);
        return bytes;
    }
}

}  // namespace

std::span<const TableLayout> AllLayouts() {
    static const std::vector<TableLayout> layouts = [] {
        std::vector<TableLayout> all;
        Game::AllTables::ForEach([&]<class Manager>(std::type_identity<Manager>) {
            TableLayout& layout = all.emplace_back(TableLayout{Manager::Name, Manager::IsTranslated});
            const typename Manager::Row row;
            Engine::ForEachField(row, [&]<class Cell>(Engine::FieldInfo field, const Cell&) {
                layout.columns.push_back({field.name, &EncodeCell<Cell>, std::same_as<Cell, std::string>});
            });
        });
        return all;
    }();
    return layouts;
}

std::string EncodeTable(int rowCount, std::string_view cells) {
    return EncodeCounted(EncodeInt(rowCount).append(cells));
}

}  // namespace ContentBuild::Tables

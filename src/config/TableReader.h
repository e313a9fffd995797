#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/DynamicPacket.h"
#include "engine/base/Fields.h"

namespace Game {

/// The payload of a table file: the bytes that its first number counts, or as many of them as there are.
DynamicPacket OpenTable(std::string_view file);

void ReadCell(DynamicPacket& packet, int& cell);
void ReadCell(DynamicPacket& packet, float& cell);
void ReadCell(DynamicPacket& packet, bool& cell);
void ReadCell(DynamicPacket& packet, std::string& cell);
void ReadCell(DynamicPacket& packet, std::vector<int>& cell);
void ReadCell(DynamicPacket& packet, std::vector<float>& cell);
void ReadCell(DynamicPacket& packet, std::vector<std::string>& cell);

/// The rows of a table file in the file's order. The file says nothing about its columns: they are the row type's
/// member list. Throws `TableError`.
template <Engine::Record Row>
std::vector<Row> ReadTable(std::string_view file) {
    DynamicPacket packet = OpenTable(file);
    std::vector<Row> rows;  // Not reserved: only reading the rows shows whether their count is true.
    for (int left = packet.PackReadInt32(); left > 0; --left) {
        Engine::ForEachField(rows.emplace_back(), [&](Engine::FieldInfo, auto& cell) { ReadCell(packet, cell); });
    }
    return rows;
}

}  // namespace Game

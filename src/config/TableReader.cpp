/*
 * Turns the bytes of a design table into typed cells: `OpenTable` cuts out the payload, and
 * `ReadTable` picks a `ReadCell` by each member's type. Each call takes the next value, so the
 * members' order must match the file's.
 */
#include "config/TableReader.h"

#include "config/SheetGenCommonFunc.h"
#include "config/TableError.h"

namespace Game {

DynamicPacket OpenTable(std::string_view file) {
    constexpr size_t lengthSize = 4;
    const int length = DynamicPacket(file.substr(0, lengthSize)).PackReadInt32();
    // As a `size_t`, -1 would be huge, and `substr` would take the whole rest.
    if (length < 0) throw TableError("negative size");
    return DynamicPacket(file.substr(lengthSize, length));
}

void ReadCell(DynamicPacket& packet, int& cell) {
    cell = packet.PackReadInt32();
}

void ReadCell(DynamicPacket& packet, float& cell) {
    cell = packet.PackReadFloat();
}

void ReadCell(DynamicPacket& packet, bool& cell) {
    cell = packet.PackReadBoolean();
}

void ReadCell(DynamicPacket& packet, std::string& cell) {
    cell = packet.PackReadString();
}

void ReadCell(DynamicPacket& packet, std::vector<int>& cell) {
    // A list is one string in the file.
    cell = SheetGenCommonFunc::GetListInt(packet.PackReadString(), ListSeparator);
}

void ReadCell(DynamicPacket& packet, std::vector<float>& cell) {
    cell = SheetGenCommonFunc::GetListFloat(packet.PackReadString(), ListSeparator);
}

void ReadCell(DynamicPacket& packet, std::vector<std::string>& cell) {
    cell = SheetGenCommonFunc::GetListString(packet.PackReadString(), ListSeparator);
}

}  // namespace Game

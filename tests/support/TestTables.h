#pragma once

#include <fmt/ranges.h>

#include <string>
#include <vector>

#include "core/defines/SysPathDefine.h"
#include "engine/assets/Asset.h"
#include "engine/assets/BundleFormat.h"
#include "engine/base/Fields.h"

namespace Game {

/// The cells of a table file, one after another.
struct TableCells {
    std::string bytes;

    template <class Number>
        requires std::is_arithmetic_v<Number>
    void Add(Number number) {
        bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
    }
    void Add(const std::string& text) {
        Add(static_cast<int>(text.size()));
        bytes += text;
    }
    template <class T>
    void Add(const std::vector<T>& list) {
        Add(fmt::format("{}", fmt::join(list, ";")));
    }
};

/// A design table of a test's own, for `TestAssets::WriteContent`.
template <class Row>
Engine::BundleEntry TableEntry(const std::string& name, const std::vector<Row>& rows) {
    TableCells payload;
    payload.Add(static_cast<int>(rows.size()));
    for (const Row& row : rows)
        Engine::ForEachField(row, [&](Engine::FieldInfo, const auto& cell) { payload.Add(cell); });

    TableCells file;
    file.Add(payload.bytes);
    return {SysPathDefine::TableConfigPath + name + ".bytes", std::string(Engine::BytesAsset::Kind),
            Engine::Blob(file.bytes)};
}

}  // namespace Game

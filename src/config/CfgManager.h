#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "config/ConfigManager.h"
#include "config/LanguageStringCfg.h"
#include "config/TableError.h"
#include "config/TableReader.h"
#include "core/defines/SysPathDefine.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"

namespace Game {

/// A table's name as a template argument.
template <size_t Size>
struct TableName {
    consteval TableName(const char (&name)[Size]) { std::copy_n(name, Size, text); }
    char text[Size]{};
};

enum class TableTexts {
    Single,
    Translated,  ///< There is an English twin with the same columns, which is read when the language is English.
};

/// One design table: its rows by id, in the order of the file. The table is read at the first `Instance()` and stays
/// for the run. A change of language replaces rows, so they are handed out as shared pointers: a row that somebody
/// holds stays valid and unchanged.
///
///     if (auto task = TaskCfgManager::Instance().GetConfigByID(id)) Show(task->taskName);
///     for (const auto& [id, avatar] : AvatarCfgManager::Instance().TableDataDict()) ...
template <Engine::Record RowType, TableName Table, TableTexts Texts = TableTexts::Single>
class CfgManager {
public:
    using Row = RowType;
    using RowMap = Engine::OrderedMap<int, std::shared_ptr<const Row>>;
    static constexpr std::string_view Name = Table.text;
    static constexpr bool IsTranslated = Texts == TableTexts::Translated;

    /// Throws `TableError` when the table cannot be read; the next call tries again.
    static CfgManager& Instance() {
        auto& instance = Engine::PerRun<Slot>()._instance;
        if (!instance) instance.reset(new CfgManager);
        return *instance;
    }

    static bool IsLoaded() { return Engine::PerRun<Slot>()._instance != nullptr; }

    /// Merges the table's file in that folder into the rows: a row replaces the one with its id, in that one's
    /// place, and no row is ever taken away. Throws `TableError`, and then has changed nothing.
    void Deserialize(const std::string& bytesFileDir) {
        std::string fileName = std::string(Name) + ".bytes";
        if constexpr (IsTranslated) fileName = LanguageStringCfg::SetLanguageString(std::move(fileName));
        const std::string path = bytesFileDir + fileName;
        try {
            for (Row& row : ReadTable<Row>(ConfigManager::LoadConfigData(path))) {
                const int id = row.id;
                _tableDataDict.insert_or_assign(id, std::make_shared<const Row>(std::move(row)));
            }
        } catch (const TableError& error) {
            throw TableError("Cannot read the table " + path + ": " + error.what());
        }
    }

    const RowMap& TableDataDict() const { return _tableDataDict; }

    /// The row with this id, or nullptr.
    std::shared_ptr<const Row> GetConfigByID(int id) const {
        const auto* row = _tableDataDict.TryGet(id);
        return row ? *row : nullptr;
    }

private:
    struct Slot {
        std::unique_ptr<CfgManager> _instance;
    };

    CfgManager() { Deserialize(SysPathDefine::TableConfigPath); }

    RowMap _tableDataDict;
};

}  // namespace Game

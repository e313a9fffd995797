/*
 * Finds the newest file of a topic, reads it and parses it into the factory's record, so that a
 * reader has one case to check: a record or none.
 */
#pragma once

#include <optional>
#include <string>
#include <utility>

#include "core/Prelude.h"
#include "engine/json/Json.h"
#include "userdata/UserDataManager.h"
#include "userdata/save/SaveWriter.h"
#include "userdata/save/UserDataFactory.h"

// What the readers of the save files share.
namespace Game::inline Module::inline UserSystem {

template <class Factory>
std::optional<typename Factory::Record> UserDataManager::DeserializeData() {
    const std::string path = folder_->LatestPathOf(Factory::SaveDataFileName);
    if (auto text = ReadSaveFile(path)) {
        auto record = Json::Read<typename Factory::Record>(*text);
        if (record) {
            // The text is given away after parsing has succeeded, and the path is kept for
            // SetAsideDamaged.
            writer_->NoteOnDisk({std::string(Factory::SaveDataFileName), std::move(*text)});
            return std::move(*record);
        }
        SetAsideDamaged(path, record.error);
    }
    // Reached for missing, unreadable and damaged files alike.
    loadChangedSave_ = true;
    return std::nullopt;
}

}  // namespace Game::inline Module::inline UserSystem

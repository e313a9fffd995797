#pragma once

#include <memory>

#include "engine/base/PerRun.h"
#include "userdata/records/WorldRecords.h"

namespace Game {

/// The characters placed in the home world, one record for each `characterID`, for the run.
class PlayerRoleAndNPCInfo {
public:
    static const RecordList<CharacterData>& CharacterDatas() { return Data().characterDatas; }
    static const RecordList<CharacterData>& GetAllCharacterDatas() { return CharacterDatas(); }
    /// Of two records with one id the later one counts.
    static void SetAllCharactersDatas(RecordList<CharacterData> characterDatas);

    static std::shared_ptr<CharacterData> GetCharacterData(int characterID);
    /// Takes the place of the record with the same id, or is appended. False for nullptr.
    static bool SetCharacterData(std::shared_ptr<CharacterData> characterData);
    /// False when there is no such character.
    static bool DeleteCharacterData(int characterID);

private:
    struct State {
        RecordList<CharacterData> characterDatas;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

/*
 * Searches, fills and trims one list of character records for the run, in which `SetCharacterData`
 * looks for the id before it appends, so that each `characterID` occurs once and a search can stop
 * at its first match.
 */
#include "userdata/PlayerRoleAndNPCInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

// A repeated id keeps the place of its first record but holds the later one; a null entry is
// skipped.
void PlayerRoleAndNPCInfo::SetAllCharactersDatas(RecordList<CharacterData> characterDatas) {
    Data().characterDatas.clear();
    for (auto& character : characterDatas) SetCharacterData(std::move(character));
}

std::shared_ptr<CharacterData> PlayerRoleAndNPCInfo::GetCharacterData(int characterID) {
    const auto found = std::ranges::find(CharacterDatas(), characterID, &CharacterData::characterID);
    return found == CharacterDatas().end() ? nullptr : *found;
}

bool PlayerRoleAndNPCInfo::SetCharacterData(std::shared_ptr<CharacterData> characterData) {
    // The searches read `characterID` through every stored pointer, so nullptr must not get into
    // the list.
    if (!characterData) return false;
    RecordList<CharacterData>& characters = Data().characterDatas;
    const auto found = std::ranges::find(characters, characterData->characterID, &CharacterData::characterID);
    if (found == characters.end()) {
        characters.push_back(std::move(characterData));
    } else {
        *found = std::move(characterData);
    }
    return true;
}

bool PlayerRoleAndNPCInfo::DeleteCharacterData(int characterID) {
    return RemoveFirstBy(Data().characterDatas, &CharacterData::characterID, characterID);
}

}  // namespace Game

/*
 * Keeps the list of character files and notes which pages have been unlocked but not read. The
 * init event rebuilds the list and drops the notes; a finished main task adds notes and turns the
 * red dots on; the panel strikes a page off once it is shown.
 */
#include "story/files/CharacterFileProxy.h"

#include <algorithm>

#include "core/ui/reddot/RedDotManager.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {

using enum RedDotType;

void CharacterFileProxy::OnRegister() {
    subscriptions_.Add(GameEventType::CharacterFile_InitCharacterFileData,
                       Bind(this, &CharacterFileProxy::OnInitCharacterFileData));
    subscriptions_.Add(GameEventType::Task_TaskMainComplete, Bind(this, &CharacterFileProxy::OnMainTaskComplete));
}

bool CharacterFileProxy::GetUnlockState(int taskId) {
    return taskId == 0 || PlayerTaskInfo::IsTaskFinished(taskId);
}

bool CharacterFileProxy::IsUnseen(int profileId, int page) const {
    // The first test also protects at(), which throws for a profile without notes.
    return HasUnseenPages(profileId) && UnlockCharacterStoryIdDic.at(profileId).contains(page);
}

void CharacterFileProxy::RefrenshUnlockDict(int profileId, int page) {
    if (const auto notes = UnlockCharacterStoryIdDic.find(profileId); notes != UnlockCharacterStoryIdDic.end()) {
        notes->second.erase(page);
        // HasUnseenPages looks only for the key, so a profile whose last page was read must leave
        // the map altogether.
        if (notes->second.empty()) UnlockCharacterStoryIdDic.erase(notes);
    }
    // This runs even if the profile had no notes. A task that unlocked only a character leaves
    // none, and its dot goes out here when a page is next shown.
    if (UnlockCharacterStoryIdDic.empty()) ClearRedDots();
}

void CharacterFileProxy::OnInitCharacterFileData() {
    UnlockCharacterStoryIdDic.clear();
    ClearRedDots();
    _configs.clear();
    for (const auto& [id, row] : CharacterFileCfgManager::Instance().TableDataDict()) _configs.emplace_back(row);
}

void CharacterFileProxy::OnMainTaskComplete(int taskId) {
    RedDotManager& redDots = RedDotManager::Instance();
    for (const auto& [id, row] : CharacterFileCfgManager::Instance().TableDataDict()) {
        if (row->fileUnlockId == taskId) redDots.SetRedDotData(User_CharacterFile_Character, true);
        // The position of the task in the list is the page number: with tasks 0, 31 and 32,
        // finishing 32 notes page 2.
        const auto page = std::ranges::find(row->storyUnlockId, taskId);
        if (page == row->storyUnlockId.end()) continue;
        redDots.SetRedDotData(User_CharacterFile_Story, true);
        UnlockCharacterStoryIdDic[id].insert(static_cast<int>(page - row->storyUnlockId.begin()));
    }
}

void CharacterFileProxy::ClearRedDots() {
    for (const RedDotType type : {User_CharacterFile_Story, User_CharacterFile_Character}) {
        RedDotManager::Instance().SetRedDotData(type, false);
    }
}

}  // namespace Game

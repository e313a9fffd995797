#pragma once

#include <map>
#include <set>
#include <vector>

#include "config/LiveRow.h"
#include "config/WorldTables.h"
#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"

namespace Game {

/// The character files, and which of their pages were unlocked in this run and have not been read yet. It keeps the
/// files' two red dots on until all of those have been.
class CharacterFileProxy final : public Proxy {
public:
    static constexpr const char* NAME = "CharacterFileProxy";

    CharacterFileProxy() : Proxy(NAME) {}

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    const std::vector<LiveRow<CharacterFileCfgManager>>& CharacterFileCfgs() const { return _configs; }
    /// Of what this task unlocks; 0 stands for what is open from the start.
    static bool GetUnlockState(int taskId);

    bool HasUnseenPages(int profileId) const { return UnlockCharacterStoryIdDic.contains(profileId); }
    bool IsUnseen(int profileId, int page) const;
    /// The page has been seen.
    void RefrenshUnlockDict(int profileId, int page);

private:
    void OnInitCharacterFileData();
    void OnMainTaskComplete(int taskId);
    static void ClearRedDots();

    std::vector<LiveRow<CharacterFileCfgManager>> _configs;
    std::map<int, std::set<int>> UnlockCharacterStoryIdDic;  // pages, from 0, by profile; none is empty
    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include <vector>

#include "engine/base/PerRun.h"
#include "userdata/records/TaskRecords.h"

namespace Game {

/// The auto-play button, and what the story that is playing has done to the world so far, for the run. If the game
/// ends in the middle of a story, loading settles those open ends.
class PlayerStoryInfo {
public:
    /// 0 never touched, 1 on, 2 off.
    static int UserAutoPlayBtnStatus() { return Data()._userAutoPlayBtnStatus; }
    static void SetUserAutoPlayBtnStatus(int status) { Data()._userAutoPlayBtnStatus = status; }

    /// The choices made in stories that have not finished.
    static const std::vector<StroyOptionData>& StroyOptionList() { return Data()._stroyOptionList; }
    /// One choice for each story: a later one replaces the earlier one.
    static void AddAUnfinishedStoryOption(const StroyOptionData& data);
    /// The story has finished: its choice stands and its price stays spent.
    static void RemoveStoryOption(int storyId);
    /// For loading: gives back the price of every saved choice and leaves none pending. Answers the style options
    /// whose price was given back, which must no longer count as bought.
    static std::vector<int> SetCatchOptionDataList(std::vector<StroyOptionData> list);

    /// The facilities that the playing story has created, by GUID.
    static const std::vector<int>& StoryCreateFacilities() { return Data()._storyCreateFacilities; }
    static void AddAFacilityGUID(int facilityGuid);
    /// Forgets the story's facilities and shows those in `guids`: the saved ones at loading, none when a story stops.
    static void SetFacilityGUIDList(std::vector<int> guids);

private:
    /// Answers the option whose price was given back, or 0.
    static int StroyOptionDataReturn(const StroyOptionData& data);

    struct State {
        int _userAutoPlayBtnStatus = 0;
        std::vector<StroyOptionData> _stroyOptionList;
        std::vector<int> _storyCreateFacilities;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

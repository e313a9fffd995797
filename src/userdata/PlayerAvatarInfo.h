#pragma once

#include <utility>

#include "engine/base/PerRun.h"
#include "userdata/records/PlayerRecords.h"

namespace Game {

/// The profile's avatar and frame, and which of them are unlocked, for the run.
class PlayerAvatarInfo {
public:
    /// A new player's list, from the table, and its first entry as the current one. An empty table throws.
    static void InitAvatars();
    static void InitAvatarFrames();

    static int AvatarId() { return Data().avatarId; }
    /// Raises `User_SetUserAvaterBack`.
    static void SetAvatarId(int aid);
    static int AvatarFrameId() { return Data().avatarFrameId; }
    /// Raises `User_SetUserAvaterFrameBack`.
    static void SetAvatarFrameId(int afId);

    static const RecordList<AvatarData>& UserAvatarDatas() { return Data()._userAvatarDatas; }
    static void SetAvataDatas(RecordList<AvatarData> datas) { Data()._userAvatarDatas = std::move(datas); }
    static const RecordList<AvatarData>& UserAvatarFrameDatas() { return Data()._avatarFrameDatas; }
    static void SetAvataFrameDatas(RecordList<AvatarData> datas) { Data()._avatarFrameDatas = std::move(datas); }

    static void AddOrUnlockAnAvatarFrame(int id);
    /// Listed and unlocked.
    static bool HadAAvatarFrame(int id);

private:
    struct State {
        int avatarId = 0;
        int avatarFrameId = 0;
        RecordList<AvatarData> _userAvatarDatas;
        RecordList<AvatarData> _avatarFrameDatas;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

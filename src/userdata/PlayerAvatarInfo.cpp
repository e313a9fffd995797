#include "userdata/PlayerAvatarInfo.h"

#include "core/events/EventCenter.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void PlayerAvatarInfo::SetAvatarId(int aid) {
    Data().avatarId = aid;
    Raise(GameEventType::User_SetUserAvaterBack);
}

void PlayerAvatarInfo::SetAvatarFrameId(int afId) {
    Data().avatarFrameId = afId;
    Raise(GameEventType::User_SetUserAvaterFrameBack);
}

void PlayerAvatarInfo::AddOrUnlockAnAvatarFrame(int id) {
    RecordList<AvatarData>& frames = Data()._avatarFrameDatas;
    if (!FindBy(frames, &AvatarData::Id, id)) frames.push_back(std::make_shared<AvatarData>(AvatarData{.Id = id}));
    for (const auto& frame : frames) {
        if (frame->Id == id) frame->Unlocked = true;
    }
}

bool PlayerAvatarInfo::HadAAvatarFrame(int id) {
    return std::ranges::any_of(UserAvatarFrameDatas(),
                               [id](const auto& frame) { return frame->Id == id && frame->Unlocked; });
}

}  // namespace Game

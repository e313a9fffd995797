/*
 * Builds a new player's avatar and frame lists from the config tables and changes the current
 * choice, raising an event on each change. Both Init methods share AvatarsOf and differ only in
 * table and setter.
 */
#include "userdata/PlayerAvatarInfo.h"

#include <stdexcept>

#include <fmt/format.h>

#include "config/WardrobeTables.h"
#include "core/events/EventCenter.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

namespace {

template <class Table>
RecordList<AvatarData> AvatarsOf() {
    RecordList<AvatarData> avatars;
    for (const auto& [id, row] : Table::Instance().TableDataDict()) {
        // Each table row gets a record, and only a status of 1 starts unlocked.
        avatars.push_back(std::make_shared<AvatarData>(AvatarData{.Id = id, .Unlocked = row->status == 1}));
    }
    // The callers take the front entry of this list, which an empty one does not have.
    if (avatars.empty()) throw std::runtime_error(fmt::format("The {} table is empty", Table::Name));
    return avatars;
}

}  // namespace

void PlayerAvatarInfo::InitAvatars() {
    // The list has to be stored before the next line reads its front entry.
    SetAvataDatas(AvatarsOf<AvatarCfgManager>());
    SetAvatarId(UserAvatarDatas().front()->Id);
}

void PlayerAvatarInfo::InitAvatarFrames() {
    SetAvataFrameDatas(AvatarsOf<AvatarFrameCfgManager>());
    SetAvatarFrameId(UserAvatarFrameDatas().front()->Id);
}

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
    // A frame added just above is unlocked here too, as is every record that shares the id.
    for (const auto& frame : frames) {
        if (frame->Id == id) frame->Unlocked = true;
    }
}

bool PlayerAvatarInfo::HadAAvatarFrame(int id) {
    return std::ranges::any_of(UserAvatarFrameDatas(),
                               [id](const auto& frame) { return frame->Id == id && frame->Unlocked; });
}

}  // namespace Game

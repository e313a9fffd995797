/*
 * Starts four other modules when the base data is to be set up, sees that the avatar and frame
 * lists are filled, and passes the player's choices on to `PlayerAvatarInfo`.
 */
#include "wardrobe/profile/UserProxy.h"

#include "core/events/RaiseGuarded.h"
#include "userdata/PlayerAvatarInfo.h"

namespace Game {

using Event = GameEventType;

void UserProxy::OnRegister() {
    subscriptions_.Add(Event::User_InitUserBaseData, Bind(this, &UserProxy::OnInitUserBaseData));
    subscriptions_.Add(Event::User_SetUserAvatar, Bind(this, &UserProxy::OnSetUserAvatar));
    subscriptions_.Add(Event::User_SetUserAvatarFrame, Bind(this, &UserProxy::OnSetUserAvatarFrame));
}

void UserProxy::OnInitUserBaseData() {
    for (const auto start : {Event::Backpack_InitUserBackpackData, Event::CharacterFile_InitCharacterFileData,
                             Event::Memories_InitMemoriesData, Event::Mail_InitMailData}) {
        RaiseGuarded(start);
    }
    // Each list is checked by itself and filled only while it is empty, so a repeated event leaves
    // a list that has entries as it is.
    if (PlayerAvatarInfo::UserAvatarDatas().empty()) PlayerAvatarInfo::InitAvatars();
    if (PlayerAvatarInfo::UserAvatarFrameDatas().empty()) PlayerAvatarInfo::InitAvatarFrames();
}

void UserProxy::OnSetUserAvatar(int id) {
    PlayerAvatarInfo::SetAvatarId(id);
}

void UserProxy::OnSetUserAvatarFrame(int id) {
    PlayerAvatarInfo::SetAvatarFrameId(id);
}

}  // namespace Game

#include "wardrobe/profile/UserProxy.h"

#include "engine/base/Guard.h"
#include "userdata/PlayerAvatarInfo.h"

namespace Game {

using Event = GameEventType;

void UserProxy::OnRegister() {
    subscriptions_.Add(Event::User_InitUserBaseData, Bind(this, &UserProxy::OnInitUserBaseData));
    subscriptions_.Add(Event::User_SetUserAvatar, Bind(this, [](int id) { PlayerAvatarInfo::SetAvatarId(id); }));
    subscriptions_.Add(Event::User_SetUserAvatarFrame,
                       Bind(this, [](int id) { PlayerAvatarInfo::SetAvatarFrameId(id); }));
}

void UserProxy::OnInitUserBaseData() {
    for (const auto start : {Event::Backpack_InitUserBackpackData, Event::CharacterFile_InitCharacterFileData,
                             Event::Memories_InitMemoriesData, Event::Mail_InitMailData}) {
        Guard([&] { Raise(start); });
    }
    if (PlayerAvatarInfo::UserAvatarDatas().empty()) PlayerAvatarInfo::InitAvatars();
    if (PlayerAvatarInfo::UserAvatarFrameDatas().empty()) PlayerAvatarInfo::InitAvatarFrames();
}

}  // namespace Game

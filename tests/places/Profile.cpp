/*
 * Opens the profile and the naming window over a restored garden. OpenProfile writes the player's
 * id, name and bought frame before it presses the head, so the window opens with them, and
 * OpenRename continues from there.
 */
#include "core/Prelude.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {
namespace {

// An empty id makes the player one who has never reached a server, as offline needs.
void OpenProfile(const char* userId = "20481907") {
    Garden::Enter(Garden::YardRestored);
    PlayerBaseInfo::SetUserID(userId);
    PlayerBaseInfo::SetRoleName(Garden::Gardener, Play::IsEnglish() ? "Breezy Honeybell" : "追风的蜜铃兰");
    // The frames place presses this same id in the list, so the two must agree.
    PlayerAvatarInfo::AddOrUnlockAnAvatarFrame(5040003);
    Play::Wait(2);  // until the login's tip has gone
    Play::Press("m_head");
    Play::Wait(0.5);
}

void OpenRename() {
    OpenProfile();
    Play::Press("btn_rename");
    Play::Wait(1.2);
}

const Place profile("profile", "the profile with its avatars", [] { OpenProfile(); });

const Place offline("profile-offline", "the profile of a player who has never reached a server",
                    [] { OpenProfile(""); });

const Place frames("profile-frames", "the profile with its frames, one of them bought", [] {
    OpenProfile();
    Play::Press("btn_frameswitch");
    Play::Press("m_frameList/5040003");
});

const Place rename("rename", "the naming window with a name that it has suggested", [] {
    OpenRename();
    Play::Press("randomButton");
});

// Nothing is typed and no suggestion is asked for, so confirming meets an empty field.
const Place blank("rename-blank", "the naming window refuses an empty name", [] {
    OpenRename();
    Play::Press("confirmButton");
});

}  // namespace
}  // namespace Game

#pragma once

#include <string>

#include "core/ui/FairyBase.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/ui/Window.h"
#include "wardrobe/profile/AvatarChoice.h"

namespace Game {

class NamedWindow;

/// The profile: the player's id and name, and the avatars and frames to choose from. `UserMediator` owns it; it owns
/// the naming window, and is out of sight while that is open.
class UserAvatarWindow final : public UI::Window {
public:
    static constexpr const char* NAME = ClosedWindows::Avatar;

    explicit UserAvatarWindow(const std::string& packageName);

    /// Fills it from the stores; with the flag it also takes the resource bar.
    void InitComplete(bool setTopFixedCom);
    void OnDestory();

private:
    void OnInit() override;
    void DoHideAnimation() override;

    void OnRenameClick();
    void ShowNamedWindow();
    void OnNamedWindowClosed();
    void DestroyNamedWindow();

    Own<AvatarChoice> _avatars, _frames;
    Own<PanelCommonBase> _panelBase;
    Own<FairyBase> _tempFB;  ///< never registered: the resource bar is lent only to panels
    Ref<NamedWindow> _namedWindow;
};

}  // namespace Game

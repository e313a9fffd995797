#pragma once

#include "core/Singleton.h"

namespace Game {

/// The game's bridge to the help desk. It lasts for the run; without the setting "helpdesk.key" nothing is installed.
class HelpShiftTools : public Singleton<HelpShiftTools> {
public:
    void Init();
    /// Opens the conversation with the help desk.
    void ShowTalkAblout();
};

}  // namespace Game

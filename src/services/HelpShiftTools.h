#pragma once

#include <string>

#include "core/Singleton.h"
#include "engine/base/Operation.h"

namespace Game {

/// The game's bridge to the help desk. It lasts for the run.
class HelpShiftTools : public Singleton<HelpShiftTools> {
public:
    /// Installs it with the settings "helpdesk.key", "helpdesk.domain" and "helpdesk.platform".
    void Init();
    /// Opens the conversation with the help desk.
    void ShowTalkAblout();
    /// Answers whether the help desk has taken the text.
    Operation<bool> HandIn(const std::string& text);
};

}  // namespace Game

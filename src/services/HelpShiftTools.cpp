/*
 * Passes the game's calls on to the installed help desk service and keeps no state of its own.
 */
#include "services/HelpShiftTools.h"

#include "engine/io/Settings.h"
#include "engine/services/PlatformServices.h"

namespace Game {

void HelpShiftTools::Init() {
    const HelpDesk::Options options{
        .key = Settings::Get("helpdesk.key"),
        .domain = Settings::Get("helpdesk.domain"),
        .platformId = Settings::Get("helpdesk.platform"),
        .language = "en",
    };
    Service<HelpDesk>().Install(options);
}

void HelpShiftTools::ShowTalkAblout() {
    Service<HelpDesk>().ShowConversation();
}

// The text goes on as it is, so trimming it and refusing an empty one is up to the caller.
Operation<bool> HelpShiftTools::HandIn(const std::string& text) {
    return Service<HelpDesk>().HandIn(text);
}

}  // namespace Game

/*
 * Turns ids and table rows into texts for the UI, and places scene objects in UI graphs. Lookups
 * that find no row answer with an empty string or with the text they were given.
 */
#include "core/ui/CommonMethods.h"

#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "config/WorldTables.h"
#include "core/events/EventCenter.h"
#include "engine/text/Format.h"
#include "engine/text/ParseInteger.h"

namespace Game {

std::string CommonMethods::ClientString(int id) {
    const auto row = ClientStringCfgManager::Instance().GetConfigByID(id);
    return row ? WithLineBreaks(row->clientText) : "";
}

std::string CommonMethods::WithLineBreaks(std::string text) {
    // The search resumes at the inserted line break, which cannot match again. Each pair of
    // backslash and n shrinks to one character, so the four characters a\nb become three.
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos;) text.replace(at, 2, "\n");
    return text;
}

void CommonMethods::ShowMiddleTips(int id) {
    const std::string text = ClientString(id);
    if (!text.empty()) Raise(GameEventType::UICommon_ShowMiddleAlertTip, text);
}

std::string CommonMethods::UnlockTip(int taskId) {
    constexpr int TipText = 7010215;
    const auto task = TaskCfgManager::Instance().GetConfigByID(taskId);
    return task ? Format(ClientString(TipText), task->chapterId, task->taskName) : "";
}

std::string CommonMethods::GetStoryConfigDialogContent(const std::string& originContent) {
    // Plain text yields no number and becomes 0, as does a literal 0; both come back unchanged.
    const int id = ParseInteger(originContent).value_or(0);
    if (id == 0) return originContent;
    const auto row = StoryDialogCfgManager::Instance().GetConfigByID(id);
    return row ? row->dialogText : originContent;
}

Ref<UI::Wrapper> CommonMethods::SetNativeObjectForUI(const Ref<SceneObject>& nobj, const Ref<UI::Graph>& uiCom) {
    if (!nobj || !uiCom) return {};
    nobj->SetLocalPosition({});
    return uiCom->Host(nobj);
}

}  // namespace Game

/*
 * Small helpers shared by the level's panels: they turn table ids into icon addresses, word the
 * unlock hint, find a widget on the screen, and show effects from templates. Missing rows, widgets
 * and effects give empty results instead of failing, so callers can pass them on without a test.
 */
#include "match/level/screen/ScreenParts.h"

#include "config/EconomyTables.h"
#include "config/MatchTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "engine/text/Format.h"
#include "engine/ui/Root.h"
#include "match/level/LevelTuning.h"

namespace Game::ScreenParts {
namespace {

constexpr int LevelSuffixTextId = 7010053;
constexpr int UnlocksTextId = 7010190;

// The tables differ only in type, so one lookup by id serves all three kinds of icon.
template <class Table>
std::string IconOf(int id) {
    const auto row = Table::Instance().GetConfigByID(id);
    return row ? IconRootPath + row->icon : "";
}

}  // namespace

std::string ElementIcon(int id) {
    return IconOf<ElementCfgManager>(id);
}

std::string ItemIcon(int id) {
    return IconOf<ItemsCfgManager>(id);
}

std::string ResourceIcon(int id) {
    return IconOf<UserResourceCfgManager>(id);
}

std::string UnlockHint(int unlockInstanceID) {
    // The base is taken off again to get the number that players see: the base plus 20 reads as
    // 20, followed by the two texts.
    return std::to_string(unlockInstanceID - SysConfigDefine::MATCH_INSTANCE_ID_BASE) +
           CommonMethods::ClientString(LevelSuffixTextId) + CommonMethods::ClientString(UnlocksTextId);
}

Vec3 ScreenPosition(const Ref<UI::Widget>& widget) {
    if (!widget) return {};
    // The pivot is a fraction of the size, so a widget of 100 by 40 with its pivot at one half
    // gives the local point 50, 20.
    const Vec2 pivot{widget->Width() * widget->Pivot().x, widget->Height() * widget->Pivot().y};
    const Vec2 screen = UI::GlobalToScreen(widget->LocalToGlobal(pivot));
    return {screen.x, screen.y, 0};
}

std::string EffectPath(std::string_view name) {
    return Format(SysPathDefine::MATCH_UI_TEMPLATE_PATH, name);
}

Ref<SceneObject> ShowEffect(std::string_view name, const Ref<UI::Graph>& holder) {
    const Ref<UI::Wrapper> wrapper = ShowLentEffect(EffectPath(name), holder, /*destoryCache=*/true);
    // Callers get the effect itself and not the wrapper that holds it in the panel.
    return wrapper ? wrapper->Content() : nullptr;
}

void SetActive(const Ref<SceneObject>& effect, bool active) {
    if (effect) effect->SetActive(active);
}

}  // namespace Game::ScreenParts

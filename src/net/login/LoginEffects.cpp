/*
 * Turns effect names into scene objects hosted in graphs of the panel, either later by priority or
 * at once. Both ways end in the same step, which records the object and its wrapper in two lists.
 * Releasing ends the pending loads first and then empties both lists, so nothing can arrive in
 * between.
 */
#include "net/login/LoginEffects.h"

#include "core/defines/SysPathDefine.h"
#include "core/resources/ObjectManager.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/text/Format.h"

namespace Game::inline Module::inline User {
namespace {

std::string PathOf(const char* name) {
    return Format(SysPathDefine::LOGIN_UI_TEMPLATE_PATH, name);
}

}  // namespace

void LoginEffects::Load(const Effect& effect, const Ref<UI::Graph>& holder) {
    // The effect is copied into the callback, but its name is only a pointer, so the characters
    // must outlive the load, as string literals do.
    const auto show = [this, effect, holder](const Ref<SceneObject>& object) {
        Show(object, effect.name, effect.scale, holder);
    };
    ObjectManager::Instance().InstantiateObjectAsync(PathOf(effect.name), effect.priority, Bind(loads_, show));
}

Ref<SceneObject> LoginEffects::LoadNow(const char* name, const Ref<UI::Graph>& holder) {
    const Ref<SceneObject> object = ObjectManager::Instance().InstantiateObject(PathOf(name));
    Show(object, name, 0, holder);
    return object;
}

void LoginEffects::Show(const Ref<SceneObject>& object, const char* name, float scale, const Ref<UI::Graph>& holder) {
    if (!object) return;
    _animaObjs.push_back(object);
    // A scale of 70 sets 70 on all three axes.
    if (scale != 0) object->SetLocalScale({scale, scale, scale});
    const Ref<UI::Wrapper> wrapper = holder->Host(object);
    wrapper->SetName(name);
    _animaGoWrappers.push_back(wrapper);
}

void LoginEffects::ReleaseAll() {
    loads_.End();
    // Parked, they would keep their pictures in memory for a panel that most runs never show again.
    for (const auto& object : std::exchange(_animaObjs, {})) {
        ObjectManager::Instance().ReleaseObject(object, /*destoryCache=*/true, /*bImmediate=*/true);
    }
    for (const auto& wrapper : std::exchange(_animaGoWrappers, {})) {
        if (wrapper) wrapper->Dispose();
    }
}

void LoginEffects::Wave(const Ref<UI::Graph>& holder) {
    // A figure whose load has not finished is not below the node yet and is passed over.
    for (const Ref<SkeletonPlayer>& figure : holder->Node()->FindAllBelow<SkeletonPlayer>()) {
        if (!figure->HasAnimation("wave")) continue;
        const auto rest = [figure] { figure->Play(0, "idle", /*loop=*/true); };
        // The wave plays once, and its completion starts the looping idle.
        figure->Play(0, "wave", /*loop=*/false)->OnComplete().Add(Bind(figure, rest));
    }
}

}  // namespace Game::inline Module::inline User

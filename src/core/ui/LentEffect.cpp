#include "core/ui/LentEffect.h"

#include "core/resources/ObjectManager.h"
#include "core/ui/CommonMethods.h"

namespace Game {

Ref<UI::Wrapper> ShowLentEffect(std::string_view path, const Ref<UI::Graph>& graph, bool destoryCache) {
    if (!graph) return {};
    ObjectManager& objects = ObjectManager::Instance();
    const Ref<SceneObject> effect = objects.InstantiateObject(path, true);
    if (!effect) return {};

    // The UI outlasts scene loads, so this may be parked just before one.
    effect->SetSurvives();
    const Ref<UI::Wrapper> wrapper = CommonMethods::SetNativeObjectForUI(effect, graph);
    wrapper->HandBackTo(Bind(&objects, [&objects, destoryCache](const Ref<SceneObject>& lent) {
        objects.ReleaseObject(lent, destoryCache);
    }));
    return wrapper;
}

}  // namespace Game

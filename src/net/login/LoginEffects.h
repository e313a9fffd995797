#pragma once

#include <vector>

#include "core/resources/AssetRequests.h"
#include "engine/ui/Graph.h"

namespace Game::inline Module::inline User {

/// The animations and effects of the login panel: borrows them from the object manager, shows them in their holders
/// and gives them all back. Part of the panel's mediator.
class LoginEffects {
public:
    struct Effect {
        const char* name;
        AsyncPriority priority;
        float scale = 0;  ///< 0 = as authored
    };

    void Load(const Effect& effect, const Ref<UI::Graph>& holder);
    /// None when it cannot be loaded.
    Ref<SceneObject> LoadNow(const char* name, const Ref<UI::Graph>& holder);
    /// Loads that are still under way come to nothing.
    void ReleaseAll();

    /// The figures in a holder wave once.
    static void Wave(const Ref<UI::Graph>& holder);

private:
    void Show(const Ref<SceneObject>& object, const char* name, float scale, const Ref<UI::Graph>& holder);

    std::vector<Ref<SceneObject>> _animaObjs;
    std::vector<Ref<UI::Wrapper>> _animaGoWrappers;
    Scope loads_;
};

}  // namespace Game::inline Module::inline User

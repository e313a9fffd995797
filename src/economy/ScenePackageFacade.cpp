/*
 * Opens and closes the view of the special buildings on its two events, and keeps their proxy
 * registered for as long as the module is. OnRemove first ends the subscriptions and then removes
 * the proxy.
 */
#include "economy/ScenePackageFacade.h"

#include "economy/collection/ScenePackageMediator.h"
#include "economy/collection/ScenePackegeProxy.h"

namespace Game::inline Module::inline ScenePackage {

void ScenePackageFacade::OnRegister() {
    using Self = ScenePackageFacade;
    subscriptions_.Add(GameEventType::UI_ShowScenePackageView, Bind(this, &Self::ShowScenePackage));
    subscriptions_.Add(GameEventType::UI_CloseScenePackageView, Bind(this, &Self::Close<ScenePackageMediator>));
    RegisterProxy(MakeOwn<ScenePackegeProxy>());
}

void ScenePackageFacade::OnRemove() {
    subscriptions_.RemoveAll();
    RemoveProxy(ScenePackegeProxy::NAME);
}

void ScenePackageFacade::ShowScenePackage() {
    Open<ScenePackageMediator>();
}

}  // namespace Game::inline Module::inline ScenePackage

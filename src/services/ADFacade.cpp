/*
 * Registers the ad proxy and the makers of two popups, and takes them back on removal.
 */
#include "services/ADFacade.h"

#include "core/ui/MakeWindow.h"
#include "core/ui/PopupManager.h"
#include "services/ADProxy.h"
#include "services/popups/BindPhoneWindow.h"
#include "services/popups/ContactServiceWindow.h"

namespace Game {

void ADFacade::OnRegister() {
    RegisterProxy(MakeOwn<ADProxy>());
    PopupManager::Instance().SetMaker(Popups::ContactService, [] {
        const auto window = MakeWindow<ContactServiceWindow>();
        return Popup{.window = window, .teardown = Bind(window, &FormWindow::OnDestory)};
    });
    PopupManager::Instance().SetMaker(Popups::BindPhone, [] {
        const auto window = MakeWindow<BindPhoneWindow>();
        // Unlike the contact window, this one has a step that fills it with data, between its
        // making and its teardown.
        return Popup{window, Bind(window, &BindPhoneWindow::SetData), Bind(window, &FormWindow::OnDestory)};
    });
}

void ADFacade::OnRemove() {
    // An empty maker replaces the lambda, so the popup is no longer built by this module once it
    // has gone.
    PopupManager::Instance().SetMaker(Popups::ContactService, {});
    PopupManager::Instance().SetMaker(Popups::BindPhone, {});
    RemoveProxy(ADProxy::NAME);
}

}  // namespace Game

#include "services/ADFacade.h"

#include "services/ADProxy.h"

namespace Game {

void ADFacade::OnRegister() {
    RegisterProxy(MakeOwn<ADProxy>());
}

void ADFacade::OnRemove() {
    RemoveProxy(ADProxy::NAME);
}

}  // namespace Game

/*
 * Connects the character file events to its panel: a build event opens the panel, shows it and
 * fills it, and a close event closes it. The proxy lives from registration to removal.
 */
#include "story/CharacterFileFacade.h"

#include "story/files/CharacterFileMediator.h"
#include "story/files/CharacterFileProxy.h"

namespace Game {

void CharacterFileFacade::OnRegister() {
    subscriptions_.Add(GameEventType::CharacterFile_BuildCharacterFileMediator,
                       Bind(this, &CharacterFileFacade::BuildCharacterFileMediator));
    subscriptions_.Add(GameEventType::CharacterFile_CloseCharacterFileMediator,
                       Bind(this, &CharacterFileFacade::Close<CharacterFileMediator>));
    RegisterProxy(MakeOwn<CharacterFileProxy>());
}

void CharacterFileFacade::OnRemove() {
    // Unsubscribes first, so that no event can open the panel once its proxy is gone.
    subscriptions_.RemoveAll();
    RemoveProxy(CharacterFileProxy::NAME);
}

void CharacterFileFacade::BuildCharacterFileMediator() {
    const auto mediator = Open<CharacterFileMediator>();
    mediator->ChangeVisible(true);
    mediator->SetData();
}

}  // namespace Game

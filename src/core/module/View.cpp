/*
 * Registers and removes mediators, and runs the hooks of those they cover or uncover on the back
 * stack.
 */
#include "core/module/View.h"

#include "engine/base/Guard.h"

namespace Game {

void View::RegisterMediator(Own<Mediator> mediator) {
    if (!mediator || HasMediator(mediator->MediatorName())) return;
    if (mediator->ReverseChange()) {
        // The covered one is taken down before the new one is built.
        if (const Ref<Mediator> covered = Top()) Guard([&] { covered->OnRemove(); });
        ReverseChangeStack.push_back(mediator);
    }
    const std::string& name = mediator->MediatorName();
    m_mediatorMap.Put(name, std::move(mediator))->OnRegister();
}

Own<Mediator> View::RemoveMediator(std::string_view name) {
    const Ref<Mediator> leaving = RetrieveMediator(name);
    if (!leaving) return nullptr;
    // Asked before the erase, which changes the top. Removing a mediator from further down
    // uncovers nothing.
    const bool wasTop = Top() == leaving;
    std::erase(ReverseChangeStack, leaving);
    if (const Ref<Mediator> uncovered = Top(); wasTop && uncovered) Guard([&] { uncovered->OnRegister(); });

    // The uncovered one's hook may have removed it already.
    Own<Mediator> mediator = leaving ? m_mediatorMap.Take(name) : nullptr;
    if (mediator) mediator->OnRemove();
    return mediator;
}

}  // namespace Game

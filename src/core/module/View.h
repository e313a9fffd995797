#pragma once

#include <vector>

#include "core/module/Mediator.h"
#include "core/module/Registry.h"

namespace Game {

/// The facade's half that owns the mediators and keeps the back stack: a `ReverseChange` mediator takes down the one
/// beneath it, which stays registered and is built again when it is uncovered.
class View {
public:
    /// A second mediator of a name is dropped without any hook.
    void RegisterMediator(Own<Mediator> mediator);
    Ref<Mediator> RetrieveMediator(std::string_view name) const { return m_mediatorMap.Find(name); }
    bool HasMediator(std::string_view name) const { return static_cast<bool>(RetrieveMediator(name)); }
    /// The mediator ends unless the caller keeps the answer.
    Own<Mediator> RemoveMediator(std::string_view name);

protected:
    Registry<Mediator> m_mediatorMap;

private:
    Ref<Mediator> Top() const { return ReverseChangeStack.empty() ? nullptr : ReverseChangeStack.back(); }

    std::vector<Ref<Mediator>> ReverseChangeStack;
};

}  // namespace Game

#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/base/Ref.h"

namespace Game {

/// Drives one panel, found by name. The facade's view owns it from its module's build event to the close event.
class Mediator : public Object {
public:
    static constexpr const char* NAME = "Mediator";

    explicit Mediator(std::string mediatorName = {})
        : m_mediatorName(mediatorName.empty() ? NAME : std::move(mediatorName)) {}

    /// On the back stack both run again whenever another mediator covers or uncovers this one.
    virtual void OnRegister() {}
    virtual void OnRemove() {}

    const std::string& MediatorName() const { return m_mediatorName; }

    /// Whether it takes part in the back stack; set before it is registered.
    bool ReverseChange() const { return reverseChange_; }
    void SetReverseChange(bool reverseChange) { reverseChange_ = reverseChange; }

private:
    std::string m_mediatorName;
    bool reverseChange_ = false;
};

}  // namespace Game

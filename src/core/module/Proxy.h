#pragma once

#include <any>
#include <string>

#include "core/Prelude.h"
#include "engine/base/Object.h"

namespace Game {

/// The data and rules of one module, found by name. The facade's model owns it from its registration to its removal.
class Proxy : public Object {
public:
    static constexpr const char* NAME = "Proxy";

    explicit Proxy(std::string proxyName = {}, std::any data = {})
        : m_proxyName(proxyName.empty() ? NAME : std::move(proxyName)), m_data(std::move(data)) {}

    /// Where a proxy subscribes to its events, and unsubscribes.
    virtual void OnRegister() {}
    virtual void OnRemove() {}

    const std::string& ProxyName() const { return m_proxyName; }
    const std::any& Data() const { return m_data; }
    void SetData(std::any data) { m_data = std::move(data); }

private:
    std::string m_proxyName;
    std::any m_data;
};

}  // namespace Game

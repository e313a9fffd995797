#pragma once

#include "core/module/Proxy.h"
#include "core/module/Registry.h"

namespace Game {

/// The facade's half that owns the proxies.
class Model {
public:
    /// Replaces a proxy of the same name, which gets no `OnRemove`.
    void RegisterProxy(Own<Proxy> proxy);
    Ref<Proxy> RetrieveProxy(std::string_view name) const { return m_proxyMap.Find(name); }
    bool HasProxy(std::string_view name) const { return static_cast<bool>(RetrieveProxy(name)); }
    /// The proxy ends unless the caller keeps the answer.
    Own<Proxy> RemoveProxy(std::string_view name);

protected:
    Registry<Proxy> m_proxyMap;
};

}  // namespace Game

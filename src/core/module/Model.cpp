/*
 * Stores a proxy before its `OnRegister` runs and takes it out before its `OnRemove`, so lookups
 * inside the hooks agree.
 */
#include "core/module/Model.h"

namespace Game {

void Model::RegisterProxy(Own<Proxy> proxy) {
    if (!proxy) return;
    const std::string& name = proxy->ProxyName();
    m_proxyMap.Put(name, std::move(proxy))->OnRegister();
}

Own<Proxy> Model::RemoveProxy(std::string_view name) {
    Own<Proxy> proxy = m_proxyMap.Take(name);
    if (proxy) proxy->OnRemove();
    return proxy;
}

}  // namespace Game

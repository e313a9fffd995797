#pragma once

#include <stdexcept>

#include "core/Singleton.h"
#include "core/module/Model.h"
#include "core/module/View.h"

namespace Game {

/// The one registry of all proxies and mediators, through which modules find each other by name. It lasts for the run,
/// also after the modules have been removed.
class Facade : public Singleton<Facade>, public Model, public View {
private:
    void OnDestroying() override {
        m_mediatorMap.Clear();
        m_proxyMap.Clear();
    }
};

/// A proxy or mediator as an interface of `core/types/` that it derives from; none when it is not registered.
template <class Interface>
Interface* ProxyAs(std::string_view name) {
    return dynamic_cast<Interface*>(Facade::Instance().RetrieveProxy(name).Get());
}
template <class Interface>
Interface* MediatorAs(std::string_view name) {
    return dynamic_cast<Interface*>(Facade::Instance().RetrieveMediator(name).Get());
}

struct MediatorFacadeHelper {
    /// None when no proxy has the name; throws when it is of another class.
    template <class T>
    static Ref<T> GetProxy(std::string_view proxyName) {
        const Ref<Proxy> proxy = Facade::Instance().RetrieveProxy(proxyName);
        if (proxy && !proxy.As<T>()) throw std::logic_error("Proxy of another class: " + std::string(proxyName));
        return proxy.As<T>();
    }
};

}  // namespace Game

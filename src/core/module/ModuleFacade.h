#pragma once

#include <string>

#include "core/module/Facade.h"

namespace Game {

/// The base of a feature. `OnRegister` registers its proxy and listens for the events that build and close its panels;
/// `OnRemove` undoes that, and must work without a UI, which goes first at quit. `ModuleManager` owns it.
class ModuleFacade : public Object {
public:
    explicit ModuleFacade(std::string name) : moduleName(std::move(name)) {}

    virtual void OnRegister() {}
    virtual void OnRemove() {}

    const std::string& ModuleName() const { return moduleName; }
    void OnDestroy() { moduleName.clear(); }

protected:
    static Facade& facade() { return Facade::Instance(); }

    static void RegisterProxy(Own<Proxy> proxy) { facade().RegisterProxy(std::move(proxy)); }
    static Ref<Proxy> RetrieveProxy(std::string_view name) { return facade().RetrieveProxy(name); }
    static Own<Proxy> RemoveProxy(std::string_view name) { return facade().RemoveProxy(name); }
    static bool HasProxy(std::string_view name) { return facade().HasProxy(name); }
    static void RegisterMediator(Own<Mediator> mediator) { facade().RegisterMediator(std::move(mediator)); }
    static Ref<Mediator> RetrieveMediator(std::string_view name) { return facade().RetrieveMediator(name); }
    static Own<Mediator> RemoveMediator(std::string_view name) { return facade().RemoveMediator(name); }
    static bool HasMediator(std::string_view name) { return facade().HasMediator(name); }

    /// Registers the panel's mediator unless it is registered.
    template <class Panel>
    static Ref<Panel> Open() {
        if (!HasMediator(Panel::NAME)) RegisterMediator(MakeOwn<Panel>());
        return RetrieveMediator(Panel::NAME).template As<Panel>();
    }
    /// No static member, so that it can be bound to an event.
    template <class Panel>
    void Close() {
        RemoveMediator(Panel::NAME);
    }

private:
    std::string moduleName;
};

}  // namespace Game

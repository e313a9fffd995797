/*
 * Checks the order in which modules, proxies and mediators get their OnRegister and OnRemove
 * hooks, above all on the back stack, where opening one mediator covers another. Noting stands in
 * for the three kinds and writes "+name" or "-name" into a trace shared through the fixture. The
 * tests register and remove by name through the facade or ModuleManager, then compare the whole
 * trace.
 */
#include <gmock/gmock.h>

#include "core/module/ModuleManager.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

using testing::ElementsAre;
using Trace = std::vector<std::string>;

/// A module, proxy or mediator that notes its hooks.
template <class Base>
struct Noting : Base {
    Noting(std::string given, Trace& notes) : Base(given), name(given), trace(notes) {}
    void OnRegister() override { trace.push_back("+" + name); }
    void OnRemove() override { trace.push_back("-" + name); }
    std::string name;
    Trace& trace;
};

class ModuleTest : public EngineTest {
protected:
    void Open(const std::string& name, bool onBackStack) {
        auto mediator = MakeOwn<Noting<Mediator>>(name, trace_);
        // Must be set before registering, which already covers the mediator beneath and takes
        // ownership.
        mediator->SetReverseChange(onBackStack);
        facade_.RegisterMediator(std::move(mediator));
    }
    Facade& facade_ = Facade::Instance();
    Trace trace_;
};

TEST_F(ModuleTest, ClosingTheTopOfTheBackStackRebuildsTheOneBeneathFirst) {
    Open("a", true);
    Open("plain", false);
    Open("b", true);
    Open("b", true);
    EXPECT_TRUE(facade_.HasMediator("a"));
    const Ref<Mediator> top = facade_.RetrieveMediator("b");
    // "a" got its OnRemove when "b" covered it but stayed registered. It is rebuilt before "b"
    // leaves, hence "+a" ahead of "-b".
    facade_.RemoveMediator("b");
    EXPECT_FALSE(top);
    EXPECT_THAT(trace_, ElementsAre("+a", "+plain", "-a", "+b", "+a", "-b"));
}

TEST_F(ModuleTest, ACoveredMediatorLeavesWithoutTouchingTheTop) {
    Open("a", true);
    Open("b", true);
    trace_.clear();
    // "a" gets a second OnRemove here, after the one for being covered, so that hook must bear
    // running twice. Removing "a" again does nothing.
    for (const char* name : {"a", "a", "b"}) facade_.RemoveMediator(name);
    EXPECT_THAT(trace_, ElementsAre("-a", "-b"));
}

TEST_F(ModuleTest, AProxyIsReplacedByItsNameAndAModuleIsNot) {
    for (int i = 0; i < 2; ++i) {
        facade_.RegisterProxy(MakeOwn<Noting<Proxy>>("proxy", trace_));
        ModuleManager::RegisterModule(MakeOwn<Noting<ModuleFacade>>("module", trace_));
    }
    struct Other : Proxy {};
    EXPECT_TRUE(MediatorFacadeHelper::GetProxy<Noting<Proxy>>("proxy"));
    // A proxy of another type throws, while a missing name gives null, as the check after the
    // removals shows.
    EXPECT_THROW(MediatorFacadeHelper::GetProxy<Other>("proxy"), std::logic_error);
    for (int i = 0; i < 2; ++i) {
        facade_.RemoveProxy("proxy");
        ModuleManager::RemoveModule("module");
    }
    EXPECT_FALSE(MediatorFacadeHelper::GetProxy<Other>("proxy"));
    EXPECT_THAT(trace_, ElementsAre("+proxy", "+module", "+proxy", "-proxy", "-module"));
}

TEST_F(ModuleTest, AHookThatThrowsWhileUncoveredStrandsNobody) {
    struct Careless : Mediator {
        Careless() : Mediator("a") { SetReverseChange(true); }
        void OnRegister() override {
            // The first registration passes; the second call, made when "b" uncovers this
            // mediator, throws. The error is reported and "b" still leaves.
            if (std::exchange(wasRegistered, true)) throw std::runtime_error("broken on purpose");
        }
        bool wasRegistered = false;
    };
    facade_.RegisterMediator(MakeOwn<Careless>());
    Open("b", true);
    facade_.RemoveMediator("b");
    EXPECT_EQ(TakeMessages("broken on purpose"), 1);
    EXPECT_THAT(trace_, ElementsAre("+b", "-b"));
    EXPECT_FALSE(facade_.HasMediator("b"));
}

}  // namespace
}  // namespace Game

#pragma once

#include "core/resources/AssetBundleManager.h"
#include "net/WebNetManager.h"
#include "support/EngineTest.h"
#include "support/ServerStub.h"

namespace Game {

/// A run whose server client is set up and talks to the local stub.
class NetTest : public EngineTest {
protected:
    using Manner = ServerStub::Manner;

    NetTest() {
        AssetBundleManager::Instance().InitAssetBundleManager();
        TalkTo(server);
    }

    void TalkTo(const ServerStub& stub) {
        stub.Use();
        WebNetManager::Instance().InitManager(&host);
    }

    ServerStub server;
    Object host;
};

}  // namespace Game

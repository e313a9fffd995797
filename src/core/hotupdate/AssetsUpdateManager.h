#pragma once

#include <string>

#include "core/Singleton.h"
#include "engine/base/Task.h"

namespace Game::inline Core::inline HotUpdate {

/// Brings the bundles up to date with a server, in the background and for the next start (see `UpdateFolder`). It is
/// off unless the setting "update.address" names the server's folder. It lasts for the run.
class AssetsUpdateManager : public Singleton<AssetsUpdateManager> {
public:
    /// Reads the settings and starts an update. Called once start-up is over.
    void InitAssetsUpdateManager();
    /// Does nothing without an address, or while an update is running.
    void UpdateAssetsFromServer();
    bool IsUpdating() const { return task_.IsRunning(); }

private:
    Task UpdateAssetsFromServerAsync(std::string serverURL);
    Task DownloadAssetFromServerAsync(std::string downloadPath, std::string assetFilePath);

    std::string _serverURL;
    std::string _assetsSavePath;
    std::string _assetsVerifilerName;
    TaskHandle task_;
};

}  // namespace Game::inline Core::inline HotUpdate

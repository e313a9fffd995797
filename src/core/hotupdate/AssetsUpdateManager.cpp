/*
 * Fetches the server's list of files, then each listed file that can't be taken locally, and seals
 * the set once every one has passed. InitAssetsUpdateManager must run first, because it fills in
 * the address, list name and save path that the coroutines read. Files are fetched one after
 * another, with the folder's checks and the writes handed to InBackground. IsUpdating keeps a
 * second run from starting during the first.
 */
#include "core/hotupdate/AssetsUpdateManager.h"

#include <fmt/core.h>

#include "core/AsyncUtils.h"
#include "core/defines/ResSystemDefine.h"
#include "core/hotupdate/UpdateFolder.h"
#include "engine/base/Background.h"
#include "engine/base/Console.h"
#include "engine/http/Http.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"

namespace Game::inline Core::inline HotUpdate {
namespace {

/// Digests and writes take too long for a frame.
Operation<bool> InBackground(std::function<bool()> work) {
    const auto operation = Operation<bool>::Begin();
    // Shared by both callbacks, since this function has returned before they are done with it.
    const auto result = std::make_shared<bool>(false);
    RunInBackground([result, work = std::move(work)] { *result = work(); },
                    [operation, result] { operation.Finish(*result); });
    return operation;
}

/// Empty when the request succeeded.
std::string ErrorOf(const std::optional<Http::Response>& response) {
    // No response at all counts as a connection error. An empty reply counts as success, so an
    // empty file can be fetched.
    switch (response ? response->outcome : Http::Outcome::ConnectionError) {
        case Http::Outcome::Reply:
        case Http::Outcome::EmptyReply: return {};
        case Http::Outcome::ErrorStatus: return fmt::format("status {}", response->status);
        case Http::Outcome::UnusableReply: return "unusable reply";
        case Http::Outcome::ConnectionError: break;
    }
    return "no connection";
}

}  // namespace

void AssetsUpdateManager::InitAssetsUpdateManager() {
    _serverURL = Settings::Get("update.address");
    _assetsVerifilerName = ResSystemDefine::VERIFIED_FILE_NAME;
    _assetsSavePath = UpdateFolder().NextFiles();
    UpdateAssetsFromServer();
}

void AssetsUpdateManager::UpdateAssetsFromServer() {
    if (_serverURL.empty() || IsUpdating()) return;
    task_ = AsyncUtils::StartWaitingTask(UpdateAssetsFromServerAsync(_serverURL));
}

Task AssetsUpdateManager::UpdateAssetsFromServerAsync(std::string serverURL) {
    const std::optional<Http::Response> response = co_await Http::Download(serverURL + _assetsVerifilerName);
    if (const std::string error = ErrorOf(response); !error.empty()) {
        Console::Error("[CORE-HOT UPDATE] Update assets failed from remote server! error info: {}", error);
        co_return;
    }

    const Verifier list = Verifier::Parse(response->body);
    if (list.files.empty()) co_return;  // some other page: it must not undo what has been collected
    const UpdateFolder folder;
    if (co_await InBackground([=] { return folder.IsInUse(list); }) == true) {
        folder.DiscardNext();
        co_return;
    }
    if (!folder.Unseal()) co_return;

    // After a failure it goes on, so that the next attempt has less to fetch.
    bool isWhole = true;
    // If one of ten files fails, the other nine are still tried, but isWhole stays false and Seal
    // is not called.
    for (const Verifier::File& file : list.files) {
        if (co_await InBackground([=] { return folder.TakeLocal(file); }) == true) continue;
        co_await DownloadAssetFromServerAsync(serverURL + "/" + file.name, _assetsSavePath + "/" + file.name);
        // The download reports no result to its caller, so this check alone decides whether the
        // file counts.
        if (co_await InBackground([=] { return folder.Check(file); }) != true) isWhole = false;
    }
    if (isWhole) co_await InBackground([=] { return folder.Seal(list); });
}

Task AssetsUpdateManager::DownloadAssetFromServerAsync(std::string downloadPath, std::string assetFilePath) {
    std::optional<Http::Response> response = co_await Http::Download(downloadPath);
    if (const std::string error = ErrorOf(response); !error.empty()) {
        Console::Error("[CORE-HOT UPDATE] Download asset failed from remote server! error info: {}", error);
        co_return;
    }
    // The body is moved, not copied, into the job. If the folder can't be created, the write is
    // skipped.
    co_await InBackground([assetFilePath, bytes = std::move(response->body)] {
        return Files::CreateFolder(Files::FolderOf(assetFilePath)) && Files::Write(assetFilePath, bytes);
    });
}

}  // namespace Game::inline Core::inline HotUpdate

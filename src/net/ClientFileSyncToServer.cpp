#include "net/ClientFileSyncToServer.h"

#include "net/ServerCenter.h"

namespace Game::inline Core::inline Net {

ClientFileSyncToServer& ClientFileSyncToServer::Instance() {
    return PerRun<ClientFileSyncToServer>();
}

void ClientFileSyncToServer::SetBaseUserData(BaseUserData block) {
    // At every upload: the first one of a run may come before the login has brought the user id.
    DataClient& held = Held();
    held.file_id = block.UserID.value_or("");
    held.file_create_time = block.UserCreatedTime;
    held.file_update_time = block.UserUpdatedTime;
    held.base_data = std::move(block);
}

void ClientFileSyncToServer::SynchronizeLocalDataToServer() {
    if (!dataClient_) return;
    ServerCenter::Instance().SendMessage<DataResponse>(*dataClient_, Bind(this, &ClientFileSyncToServer::Save_File));
}

void ClientFileSyncToServer::Save_File(const std::optional<DataResponse>&) {
    // The save on the device is the truth: whether the server took its copy changes nothing.
}

}  // namespace Game::inline Core::inline Net

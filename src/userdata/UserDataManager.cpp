/*
 * Gathers save requests during a frame and passes them to the writer as one batch when the frame
 * ends. Requests only add file names to `askedFor_`; `OnFrameEnd` or `Flush` then has
 * `HandToWriter` serialize the topics and submit them. After `SaveForQuit` a request is flushed at
 * once. An upload is a separate flag, served at the end of the frame after the hand-over.
 */
#include "userdata/UserDataManager.h"

#include <utility>

#include "config/SystemTables.h"
#include "core/Prelude.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "engine/app/Frame.h"
#include "engine/base/Console.h"
#include "engine/io/Files.h"
#include "net/ClientFileSyncToServer.h"
#include "net/WebNetManager.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerFacilityInfo.h"
#include "userdata/save/SaveWriter.h"
#include "userdata/save/UserDataFactory.h"

namespace Game::inline Module::inline UserSystem {

// The three members build on each other, so their order of declaration in the class matters:
// directory, folder, writer.
UserDataManager::UserDataManager()
    : _userDataDirectory(Files::FolderOf(SysPathDefine::SAVE_PLAYER_DATA_PATH(BaseUserDataFactory::SaveDataFileName))),
      folder_(std::make_unique<SaveFolder>(_userDataDirectory)),
      writer_(std::make_unique<SaveWriter>(*folder_)) {
    Frame::AtEnd().Add(Bind(this, &UserDataManager::OnFrameEnd));
}

// Defaulted here because the header only forward-declares what the `unique_ptr` members delete.
UserDataManager::~UserDataManager() = default;

void UserDataManager::OnRunEnding() {
    writer_->Wait();
}

void UserDataManager::SerializeAllUserDatas(bool bSyncToServer) {
    if (!MayWrite() || PlayerFacilityInfo::FacilityModelDict().empty()) return;

    PlayerBaseInfo::SetCacheFileUpdateTime(TimeHelper::TimeStampMilli());
    // The set keeps views, not copies, so a name must stay alive until the hand-over.
    for (const SaveTopic& topic : SaveTopics()) askedFor_.insert(topic.SaveDataFileName);
    uploadAskedFor_ |= bSyncToServer;
    if (isQuitting_) Flush();
}

void UserDataManager::Save(std::string_view fileName) {
    askedFor_.insert(fileName);
    if (isQuitting_) Flush();
}

void UserDataManager::SaveNow() {
    SerializeAllUserDatas(false);
    Flush();
}

void UserDataManager::SaveForQuit() {
    SaveNow();
    // Set last, so that the flush inside `SaveNow` may still take changed topics along.
    isQuitting_ = true;
}

bool UserDataManager::Flush() {
    if (!askedFor_.empty()) HandToWriter();
    // Even with nothing newly asked for, an earlier batch may still be on its way to the disk, so
    // the wait is unconditional.
    return writer_->Wait();
}

void UserDataManager::TellPlayer(SaveTrouble trouble) {
    if (!told_.insert(trouble).second) return;
    // The text is fetched only then: while loading, the player's language is not known yet.
    const auto show = [id = static_cast<int>(trouble)] {
        const auto row = ClientStringCfgManager::Instance().GetConfigByID(id);
        if (!row) return Console::Error("The client strings have no row {}", id);
        Raise(GameEventType::UICommon_ShowMiddleAlertTip, row->clientText);
    };
    TimeHelper::AddTimer(Bind(this, show), 0.5, TimeUnit::Second, 1);
}

void UserDataManager::OnFrameEnd() {
    if (writer_->HasEverFailed()) TellPlayer(SaveTrouble::CannotWrite);
    if (!askedFor_.empty()) HandToWriter();
    // The exchange stands first so that the request is cleared whatever the other tests say:
    // without a network it is dropped, not kept for a later frame.
    if (std::exchange(uploadAskedFor_, false) && !isQuitting_ && WebNetManager::NetworkReachability()) Upload();
}

void UserDataManager::HandToWriter() {
    // Emptied before the test, so that requests which may not be written do not pile up and come
    // back at every frame's end.
    const std::set<std::string_view> askedFor = std::exchange(askedFor_, {});
    if (!MayWrite()) return;

    // Before loading the other stores are still empty, and during the tear-down they may be so again.
    const bool withChangedTopics = isLoaded_ && !isQuitting_;
    std::vector<SaveWriter::Entry> entries;
    for (const SaveTopic& topic : SaveTopics()) {
        const bool wasAskedFor = askedFor.contains(topic.SaveDataFileName);
        if (!wasAskedFor && !withChangedTopics) continue;
        // Once loaded, a request for one file serializes the other topics too; the flag tells the
        // writer which were really asked for.
        entries.push_back({{std::string(topic.SaveDataFileName), topic.SerializeData()}, wasAskedFor});
    }
    ++savesHandedOver_;
    writer_->Submit(std::move(entries));
}

void UserDataManager::Upload() {
    auto& upload = ClientFileSyncToServer::Instance();
    upload.SetBaseUserData(BaseUserDataFactory::Collect());
    upload.SetResourceUserData(ResourceUserDataFactory::Collect());
    upload.SetTaskUserData(TaskUserDataFactory::Collect());
    upload.SetMapFacilityJsonData(FacilityUserDataFactory::Collect());
    upload.SetStoryUserData(StoryUserDataFactory::Collect());
    upload.SetCharacterUserData(CharacterUserDataFactory::Collect());
    upload.SetCameraPositionUserData(CameraPositionUserDataFactory::Collect());
    upload.SetMatchUserData(MatchUserDataFactory::Collect());
    upload.SetSettingData(SettingDataFactory::Collect());
    upload.SetAvatarData(UserAvatarDataFactory::Collect());
    upload.SetPlantData(PlantUserDataFactory::Collect());
    upload.SetBuildUserData(BuildUserDataFactory::Collect());
    upload.SetUserClothesData(UserClothesDataFactory::Collect());
    upload.SynchronizeLocalDataToServer();
}

}  // namespace Game::inline Module::inline UserSystem

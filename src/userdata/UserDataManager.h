#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"

namespace Game {
class SaveFolder;
class SaveWriter;
}  // namespace Game

namespace Game::inline Module::inline UserSystem {

/// Loads the 22 save files into the stores at start-up, and writes them when asked. There is one for the run; the end
/// of the run waits for its writes.
///
/// Asking for a save costs nothing and may be done many times a frame. The files are written once, from the state at
/// the end of that frame, and every other topic that has changed goes with them, all or nothing. So change everything
/// that belongs together (a price, and what it bought) within one frame, and ask for any save. See docs/save.md.
class UserDataManager : public Singleton<UserDataManager> {
public:
    /// The format version that this client writes and accepts.
    static constexpr std::string_view LOCAL_FILE_VERSION = "2.1";

    UserDataManager();
    ~UserDataManager() override;

    /// Fills the stores from the save, or with a new player's values. Once a run, before any module is registered.
    /// It never throws: a damaged file is set aside, and any other failure is logged and sets `HasLoadFailed`.
    void DeserializeAllUserDatas();

    /// The save comes from a newer client. The player may not enter, and this run leaves the save as it is.
    bool IsClientVersionLower() const { return isClientVersionLower_; }
    /// The stores may not hold what the save holds, so this run writes no save file.
    bool HasLoadFailed() const { return hasLoadFailed_; }

    /// The whole save; with `bSyncToServer` it is also uploaded when there is a network. Nothing happens while the
    /// world has no facility, as is the case before loading.
    void SerializeAllUserDatas(bool bSyncToServer);

    // The saves of one topic each.
    void SerializeBaseUserData();
    void SerializeResourceUserData();
    void SerializeTaskUserData();
    void SerializeFacilityUserData();
    void SerializeCameraPositionUserData();
    void SerializeMatchUserData();
    void SerializeSettingData();
    void SerializeAvatarData();
    void SerializePackageData();
    void SerializeShopData();
    void SerializePlantData();
    void SerializeBuildData();
    void SerializeAdData();
    void SerializeMemoryData();
    void SerializeBeginnerTutorialData();
    void SerializeRoomStoreData();
    void SerializeFurnishData();

    /// A whole save without upload that is on the disk when the call returns: for a pause, which may be the end.
    void SaveNow();
    /// The same at quit. No frame ends after it, so saves asked for during the tear-down are written inside their call.
    void SaveForQuit();
    /// Writes what has been asked for without waiting for the frame's end, and waits for the disk. False when the last
    /// write failed.
    bool Flush();
    /// For measurements: how often the save has gone to its thread in this run.
    int SavesHandedOver() const { return savesHandedOver_; }

    /// Keep the ids on the device, outside the save, where the platform can. False where it cannot.
    bool SaveUserIDToLocal(const std::string& userID);
    bool SaveDeviceIDToLocal(const std::string& deviceID);

    void OnRunEnding();

private:
    /// Each is the client string that explains it.
    enum class SaveTrouble { Newer = 7010274, CannotLoad = 7010401, CannotWrite = 7010402, Damaged = 7010403 };

    /// Shows a tip shortly, once a run for each kind.
    void TellPlayer(SaveTrouble trouble);
    bool MayWrite() const { return !isClientVersionLower_ && !hasLoadFailed_; }
    void Save(std::string_view fileName);
    void OnFrameEnd();
    void HandToWriter();
    void Upload();

    // Loading, in save/Loading.cpp
    void LoadOrCreate();
    void LoadStep(void (UserDataManager::*step)());
    /// True when the save is older than this client's format; a newer one sets `IsClientVersionLower`.
    bool CheckFileVersion(const std::string& cachedFileVersion);
    /// None for a file that is missing or damaged: its reader then gives the topic a new player's values.
    template <class Factory>
    std::optional<typename Factory::Record> DeserializeData();
    /// None for a missing file, and for one that cannot be read, which fails the load.
    std::optional<std::string> ReadSaveFile(const std::string& path);
    void SetAsideDamaged(const std::string& path, const std::string& reason);

    // The readers, in save/*Topics.cpp. The first answers true when the save is too old to be used.
    bool DeserializeBaseUserData();
    void DeserializeResourceUserData();
    void DeserializeTaskUserData();
    void DeserializeFacilityUserData();
    void DeserializeStoryUserData();
    void DeserializeCharacterUserData();
    void DeserializeCameraPositionUserData();
    void DeserializeMatchUserData();
    void DeserialzeCloudVisibleUserData();
    void DeserializeSceneEffectUserData();
    void DeserializeSettingData();
    void DeserializeAvatarData();
    void DeserializePackageData();
    void DeserializeShopData();
    void DeserializePlantData();
    void DeserializeBuildData();
    void DeserializeAdData();
    void DeserializeMemoryData();
    void DeserializeBeginnerTutorialData();
    void DeserializeRoomStoreData();
    void DeserializeFurnishData();
    void DeserializeClothesData();

    // A new player's values, in save/FirstRun.cpp
    void InitAllLocalDataFile();
    void InitBaseUserData();
    void InitResourceUserData();
    void InitFacilityUserData();
    void InitShopData();
    void InitUserAvatarData();
    void InitClothesData();

    // In save/DeviceIds.cpp
    std::string GetUserIDFromLocal();
    std::string GetDeviceIDFromLocal();
    void ReportUserID();

    std::string _userDataDirectory;
    std::unique_ptr<SaveFolder> folder_;
    std::unique_ptr<SaveWriter> writer_;

    std::set<std::string_view> askedFor_;  ///< the files asked for in this frame
    bool uploadAskedFor_ = false;
    int savesHandedOver_ = 0;
    bool isLoaded_ = false;
    bool isQuitting_ = false;
    bool isClientVersionLower_ = false;
    bool hasLoadFailed_ = false;
    bool hasSetAside_ = false;
    std::set<SaveTrouble> told_;

    bool loadChangedSave_ = false;  ///< loading has refunded something, or given a topic a new player's values
    std::vector<int> refundedOptions_;
};

}  // namespace Game::inline Module::inline UserSystem

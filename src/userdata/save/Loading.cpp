#include "userdata/save/Loading.h"

#include <charconv>

#include "engine/base/Console.h"
#include "engine/base/Guard.h"
#include "engine/io/Files.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerBuildingInfo.h"

namespace Game::inline Module::inline UserSystem {
namespace {

/// The one member that the base file has in every format, past and future.
struct VersionStamp {
    std::string FileVersion;
    FIELDS(VersionStamp, FileVersion)
};

/// Major and minor number; whatever follows a second point does not count.
std::optional<std::pair<int, int>> ParseVersion(std::string_view text) {
    const char* const end = text.data() + text.size();
    std::pair<int, int> version;
    const auto major = std::from_chars(text.data(), end, version.first);
    if (major.ec != std::errc() || major.ptr == end || *major.ptr != '.') return std::nullopt;
    const auto minor = std::from_chars(major.ptr + 1, end, version.second);
    if (minor.ec != std::errc() || (minor.ptr != end && *minor.ptr != '.')) return std::nullopt;
    return version;
}

/// Also of a file that has been cut off: it may be a newer client's.
std::string ReadVersion(std::string_view text) {
    if (const auto stamp = Json::Read<VersionStamp>(text)) return stamp->FileVersion;
    constexpr std::string_view Member = R"("FileVersion":")";
    const std::size_t member = text.find(Member);
    if (member == text.npos) return "";
    const std::string_view value = text.substr(member + Member.size());
    const std::size_t end = value.find('"');
    return end == value.npos ? "" : std::string(value.substr(0, end));
}

}  // namespace

void UserDataManager::DeserializeAllUserDatas() {
    writer_->Wait();
    LoadStep(&UserDataManager::LoadOrCreate);
    isLoaded_ = true;

    if (hasLoadFailed_) {
        Console::Error("Loading the save has failed: nothing is saved in this run");
        TellPlayer(SaveTrouble::CannotLoad);
    } else if (hasSetAside_) {
        TellPlayer(SaveTrouble::Damaged);
    }
    if (loadChangedSave_) Guard([this] { HandToWriter(); });
}

void UserDataManager::LoadOrCreate() {
    if (Files::IsMissing(_userDataDirectory)) return InitAllLocalDataFile();
    // A folder that is out of reach looks empty, and a new player's save would replace the real one once it is back.
    if (!Files::CheckWritable(_userDataDirectory)) hasLoadFailed_ = true;

    if (DeserializeBaseUserData()) {
        const auto aside = Files::SetAside(_userDataDirectory, "old");
        if (aside) Console::Warning("The save is of an older format; it is kept as {}", *aside);
        hasLoadFailed_ |= !aside;
        hasSetAside_ = true;
        return InitAllLocalDataFile();
    }

    // Refunds of tasks and stories add to the loaded resources, and the story's go by the loaded facilities. Daily
    // tasks must find the backpack still empty, or they would count its fruit twice. The language comes first, since
    // later steps read translated tables.
    using Self = UserDataManager;
    for (const auto reader : {&Self::DeserializeSettingData,
                              &Self::DeserializeResourceUserData,
                              &Self::DeserializeTaskUserData,
                              &Self::DeserializeFacilityUserData,
                              &Self::DeserializeStoryUserData,
                              &Self::DeserializeCharacterUserData,
                              &Self::DeserializeCameraPositionUserData,
                              &Self::DeserializeMatchUserData,
                              &Self::DeserialzeCloudVisibleUserData,
                              &Self::DeserializeSceneEffectUserData,
                              &Self::DeserializeAvatarData,
                              &Self::DeserializePackageData,
                              &Self::DeserializeShopData,
                              &Self::DeserializePlantData,
                              &Self::DeserializeBuildData,
                              &Self::DeserializeAdData,
                              &Self::DeserializeMemoryData,
                              &Self::DeserializeBeginnerTutorialData,
                              &Self::DeserializeFurnishData,
                              &Self::DeserializeRoomStoreData,
                              &Self::DeserializeClothesData}) {
        LoadStep(reader);
    }
    for (const int option : std::exchange(refundedOptions_, {})) PlayerBuildingInfo::RemoveAOptionId(option);
}

void UserDataManager::LoadStep(void (UserDataManager::*step)()) {
    if (!Guard([&] { (this->*step)(); })) hasLoadFailed_ = true;
}

bool UserDataManager::DeserializeBaseUserData() {
    // The version comes before anything is touched, since a newer client's folder has to stay exactly as it is.
    const auto text = ReadSaveFile(folder_->LatestPathOf(BaseUserDataFactory::SaveDataFileName));
    if (CheckFileVersion(ReadVersion(text.value_or("")))) return true;
    if (MayWrite() && !folder_->Recover()) hasLoadFailed_ = true;

    auto record = DeserializeData<BaseUserDataFactory>();
    if (record && !ParseVersion(record->FileVersion)) {
        SetAsideDamaged(folder_->LatestPathOf(BaseUserDataFactory::SaveDataFileName), "FileVersion: it is no version");
        loadChangedSave_ = true;
        record.reset();
    }
    if (!record) {
        InitBaseUserData();
        return false;
    }

    for (const auto& role : record->NamedRoles) PlayerBaseInfo::SetRoleName(role.UID, role.UserName);
    PlayerBaseInfo::SetUserID(record->UserID.value_or(""));
    ReportUserID();
    PlayerBaseInfo::SetDeviceId(record->DeviceID.value_or(""));
    PlayerBaseInfo::BindPhone(record->BindPhoneNumber.value_or(""));
    PlayerBaseInfo::SetFileVersion(record->FileVersion);
    PlayerBaseInfo::SetClientVersion(record->ClientVersion.value_or(""));
    PlayerBaseInfo::SetCacheFileCreateTime(record->UserCreatedTime);
    PlayerBaseInfo::SetCacheFileUpdateTime(record->UserUpdatedTime);
    PlayerBaseInfo::SetEnterGameNumber(record->NumberOfGameEntered);
    PlayerBaseInfo::SetUserEvaluated(record->IsUserEvaluated);
    return false;
}

bool UserDataManager::CheckFileVersion(const std::string& cachedFileVersion) {
    const auto saved = ParseVersion(cachedFileVersion);
    if (!saved) return false;

    const auto own = *ParseVersion(LOCAL_FILE_VERSION);
    if (*saved > own) {
        isClientVersionLower_ = true;
        TellPlayer(SaveTrouble::Newer);
    }
    return *saved < own;
}

std::optional<std::string> UserDataManager::ReadSaveFile(const std::string& path) {
    auto text = Files::Read(path);
    // The error may pass, and the file be sound: a new player's values must not take its place.
    hasLoadFailed_ |= !text && !Files::IsMissing(path);
    return text;
}

void UserDataManager::SetAsideDamaged(const std::string& path, const std::string& reason) {
    if (!MayWrite()) return Console::Error("The save file {} is not used: {}", path, reason);

    const auto aside = Files::SetAside(path);
    Console::Error("The save file {} is damaged ({}); it is kept as {}", path, reason, aside.value_or(path));
    hasSetAside_ = true;
    // Where it still stands, the next save would destroy what may be left in it.
    hasLoadFailed_ |= !aside;
}

}  // namespace Game::inline Module::inline UserSystem

#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/types/LanguageType.h"
#include "userdata/records/UserData.h"

// Who the player is, what they hold and how far they have come.
namespace Game::inline Module::inline UserSystem {

/// The name that the player gave to a character.
struct UserBaseNameData {
    int UID = 0;
    std::string UserName;
    FIELDS(UserBaseNameData, UID, UserName)
};

struct BaseUserData : UserData {
    std::optional<std::string> UserID;
    std::optional<std::string> DeviceID;
    std::string FileVersion;
    std::optional<std::string> ClientVersion;
    int64_t UserCreatedTime = 0;  ///< milliseconds
    int64_t UserUpdatedTime = 0;  ///< milliseconds, of the last whole save
    std::optional<std::string> BindPhoneNumber;
    std::vector<UserBaseNameData> NamedRoles;
    int NumberOfGameEntered = 0;
    bool IsUserEvaluated = false;
    FIELDS(BaseUserData, UserID, DeviceID, REQUIRED(FileVersion), ClientVersion, UserCreatedTime, UserUpdatedTime,
           BindPhoneNumber, REQUIRED(NamedRoles), NumberOfGameEntered, IsUserEvaluated)
};

struct ResourceItem {
    int ResourceID = 0;
    int ResourceNum = 0;
    FIELDS(ResourceItem, ResourceID, ResourceNum)
};

struct ResourceUserData : UserData {
    std::vector<ResourceItem> ResourceItemList;
    int64_t UnLimitPowerStartTime = 0;
    int64_t UnLimitPowerTime = 0;
    int PowerADPlayTimes = 0;
    FIELDS(ResourceUserData, REQUIRED(ResourceItemList), UnLimitPowerStartTime, UnLimitPowerTime, PowerADPlayTimes)
};

struct MatchUserData : UserData {
    int LevelID = 0;
    int ClothRewardID = 0;
    bool IsInMatchScene = false;
    int WinTimes = 0;
    std::vector<int> EnteredInstanceIDList;
    int OwedYurbel = 0;
    int OwedGold = 0;
    FIELDS(MatchUserData, LevelID, ClothRewardID, IsInMatchScene, WinTimes, EnteredInstanceIDList, LOCAL(OwedYurbel),
           LOCAL(OwedGold))
};

struct SettingData : UserData {
    bool MusicMute = false;
    bool SoundMute = false;
    LanguageType CurrentLanguageType = LanguageType::None;
    FIELDS(SettingData, MusicMute, SoundMute, CurrentLanguageType)
};

/// An avatar or an avatar frame of the profile.
struct AvatarData {
    int Id = 0;
    bool Unlocked = false;
    FIELDS(AvatarData, Id, Unlocked)
};

struct UserAvatarData : UserData {
    int AvatarId = 0;
    int AvatarFrameId = 0;
    RecordList<AvatarData> AvatarList;
    RecordList<AvatarData> AvatarFrameList;
    int64_t PrePowerRecoveryTime = 0;  ///< belongs to the resource store, but has always been saved here
    FIELDS(UserAvatarData, AvatarId, AvatarFrameId, LOCAL(AvatarList), LOCAL(AvatarFrameList), PrePowerRecoveryTime)
};

/// The wardrobe. Unlike the other records it is not only saved: `PlayerClothesInfo` keeps one as its state.
struct UserClothesData : UserData {
    std::optional<std::vector<int>> CurWear;  ///< worn, at most one piece per slot
    std::vector<int> ClothesList;             ///< owned
    std::vector<int> TakeBrandRewarLt;        ///< brands whose collection reward was taken
    std::vector<int> SuitRedDotLt;            ///< completed suits that still show a red dot
    FIELDS(UserClothesData, PROP(CurWear), ClothesList, TakeBrandRewarLt, SuitRedDotLt)
};

struct BeginnerTutorialData : UserData {
    std::vector<std::string> FirstOpenedPanelList;
    std::vector<int> HadOpenIdList;
    FIELDS(BeginnerTutorialData, FirstOpenedPanelList, HadOpenIdList)
};

}  // namespace Game::inline Module::inline UserSystem

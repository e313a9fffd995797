/*
 * Moves the player's own topics between the stores and the save records: account, resources,
 * match, settings, avatar, clothes and tutorial. Collect gathers a record for saving, and a reader
 * spreads a loaded one over the stores. Where no record comes back, resources, avatars and clothes
 * get a new player's values, while match, settings and tutorial leave their stores as they are.
 * The avatar record also carries a time that belongs to the resource store.
 */
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/PlayerAvatarInfo.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerSettingInfo.h"
#include "userdata/save/Loading.h"

// From the stores to the records of PlayerRecords.h, and back. The base file's reader is part of Loading.cpp.
namespace Game::inline Module::inline UserSystem {
namespace {

// Lets the base record tell an absent text from a present one; its reader turns the absent one
// back into an empty text with value_or.
std::optional<std::string> NoneIfEmpty(const std::string& text) {
    if (text.empty()) return std::nullopt;
    return text;
}

}  // namespace

BaseUserData BaseUserDataFactory::Collect() {
    BaseUserData record;
    record.UserID = NoneIfEmpty(PlayerBaseInfo::UserID());
    record.DeviceID = NoneIfEmpty(PlayerBaseInfo::DeviceID());
    // This one is not passed through NoneIfEmpty, since the reader needs it: a base file whose
    // version cannot be parsed is set aside as damaged.
    record.FileVersion = PlayerBaseInfo::FileVersion();
    record.ClientVersion = NoneIfEmpty(PlayerBaseInfo::ClientVersion());
    record.UserCreatedTime = PlayerBaseInfo::CacheFileCreatedTime();
    record.UserUpdatedTime = PlayerBaseInfo::CacheFileUpdateTime();
    record.BindPhoneNumber = NoneIfEmpty(PlayerBaseInfo::BindPhoneNumber());
    for (const auto& [id, name] : PlayerBaseInfo::NamedRoles()) record.NamedRoles.push_back({id, name});
    record.NumberOfGameEntered = PlayerBaseInfo::NumberOfGameEntered();
    record.IsUserEvaluated = PlayerBaseInfo::IsUserEvaluated();
    return record;
}

ResourceUserData ResourceUserDataFactory::Collect() {
    ResourceUserData record;
    // The store's map becomes a list of id and amount pairs, which the reader turns back into a
    // map.
    for (const auto& [id, amount] : PlayerResourceInfo::PlayerResourceDict()) {
        record.ResourceItemList.push_back({id, amount});
    }
    record.UnLimitPowerStartTime = PlayerResourceInfo::UnLimitPowerStartTime();
    record.UnLimitPowerTime = PlayerResourceInfo::UnLimitPowerTime();
    record.PowerADPlayTimes = PlayerResourceInfo::PowerADPlayTimes();
    return record;
}

void UserDataManager::DeserializeResourceUserData() {
    const auto record = DeserializeData<ResourceUserDataFactory>();
    // Leaving the store alone would give the player no starting balances, so the first-run step
    // takes over.
    if (!record) return InitResourceUserData();

    PlayerResourceInfo::ResourceMap balances;
    // If an id is listed twice, the later entry wins: amounts of 10 and then 40 under one id load
    // as 40, not 50.
    for (const ResourceItem& item : record->ResourceItemList) balances[item.ResourceID] = item.ResourceNum;
    PlayerResourceInfo::SetResource(std::move(balances));
    PlayerResourceInfo::SetUnLimitPowerTime(record->UnLimitPowerTime);
    PlayerResourceInfo::SetUnLimitPowerStartTime(record->UnLimitPowerStartTime);
    PlayerResourceInfo::SetPowerADPlayTimes(record->PowerADPlayTimes);
}

MatchUserData MatchUserDataFactory::Collect() {
    return {.LevelID = PlayerMatchInfo::CurrentLevelId(),
            .ClothRewardID = PlayerMatchInfo::ClothRewardID(),
            .IsInMatchScene = PlayerMatchInfo::IsEnteredInstanceSign(),
            .WinTimes = PlayerMatchInfo::WinTimes(),
            .EnteredInstanceIDList = PlayerMatchInfo::EnteredInstanceList(),
            .OwedYurbel = PlayerMatchInfo::Owed().yurbel,
            .OwedGold = PlayerMatchInfo::Owed().gold};
}

void UserDataManager::DeserializeMatchUserData() {
    auto record = DeserializeData<MatchUserDataFactory>();
    if (!record) return;

    PlayerMatchInfo::SetInstanceLevelID(record->LevelID);
    PlayerMatchInfo::SetClothRewardID(record->ClothRewardID);
    PlayerMatchInfo::SetInstanceEnteredState(record->IsInMatchScene);
    // The list is moved out of the record, which is why the record is not const here.
    PlayerMatchInfo::SetEnteredInstanceList(std::move(record->EnteredInstanceIDList));
    PlayerMatchInfo::SetWinTimes(record->WinTimes);
    // Owed() gives access to the stored value itself, and the assignment replaces it whole. An
    // amount added to that type later would fall back to its default unless it is also named here.
    PlayerMatchInfo::Owed() = {.yurbel = record->OwedYurbel, .gold = record->OwedGold};
}

SettingData SettingDataFactory::Collect() {
    return {.MusicMute = PlayerSettingInfo::MusicMute(),
            .SoundMute = PlayerSettingInfo::SoundMute(),
            .CurrentLanguageType = PlayerSettingInfo::CurrentLanguageType()};
}

void UserDataManager::DeserializeSettingData() {
    const auto record = DeserializeData<SettingDataFactory>();
    if (!record) return;

    PlayerSettingInfo::SetMusicMute(record->MusicMute);
    PlayerSettingInfo::SetSoundMute(record->SoundMute);
    const LanguageType language = record->CurrentLanguageType;
    // The file may hold a value that is neither of the two languages, such as one written by
    // another client. It is stored as None, so that later code does not meet an unknown language.
    const bool isKnown = language == LanguageType::Chinese || language == LanguageType::English;
    PlayerSettingInfo::SetLanguageType(isKnown ? language : LanguageType::None);
}

UserAvatarData UserAvatarDataFactory::Collect() {
    return {.AvatarId = PlayerAvatarInfo::AvatarId(),
            .AvatarFrameId = PlayerAvatarInfo::AvatarFrameId(),
            .AvatarList = PlayerAvatarInfo::UserAvatarDatas(),
            .AvatarFrameList = PlayerAvatarInfo::UserAvatarFrameDatas(),
            .PrePowerRecoveryTime = PlayerResourceInfo::PrePowerRecoveryTime()};
}

void UserDataManager::DeserializeAvatarData() {
    auto record = DeserializeData<UserAvatarDataFactory>();
    // Returns before the recovery time is set, so losing the avatar file loses that time too.
    if (!record) return InitUserAvatarData();

    PlayerAvatarInfo::SetAvatarId(record->AvatarId);
    PlayerAvatarInfo::SetAvatarFrameId(record->AvatarFrameId);
    PlayerAvatarInfo::SetAvataDatas(std::move(record->AvatarList));
    PlayerAvatarInfo::SetAvataFrameDatas(std::move(record->AvatarFrameList));
    PlayerResourceInfo::SetPrePowerRecoveryTime(record->PrePowerRecoveryTime);
}

UserClothesData UserClothesDataFactory::Collect() {
    const auto& wardrobe = PlayerClothesInfo::ClothesData();
    // The store may hold no wardrobe yet; an empty record is then saved in its place. Otherwise
    // the record is copied, and the store keeps its own.
    return wardrobe ? *wardrobe : UserClothesData();
}

void UserDataManager::DeserializeClothesData() {
    auto record = DeserializeData<UserClothesDataFactory>();
    if (!record) return InitClothesData();

    // The store takes a shared pointer, so the loaded record is moved into a new shared object
    // instead of being copied.
    PlayerClothesInfo::SetUserDressData(std::make_shared<UserClothesData>(std::move(*record)));
}

BeginnerTutorialData BeginnerTutorialDataFactory::Collect() {
    return {.FirstOpenedPanelList = BeginnerTutorialDataInfo::FirstOpenedList(),
            .HadOpenIdList = BeginnerTutorialDataInfo::HadOpenIdList()};
}

void UserDataManager::DeserializeBeginnerTutorialData() {
    const auto record = DeserializeData<BeginnerTutorialDataFactory>();
    if (!record) return;

    // Entries are added one at a time to what the store already holds; nothing is cleared first.
    for (const std::string& panel : record->FirstOpenedPanelList) BeginnerTutorialDataInfo::Add2OpenedList(panel);
    for (const int id : record->HadOpenIdList) BeginnerTutorialDataInfo::AddIdToHadOpenList(id);
}

}  // namespace Game::inline Module::inline UserSystem

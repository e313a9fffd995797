#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"

namespace Game {

/// Who the player is, and the bookkeeping of the save. An empty text means "none". Like every store it lasts for the
/// run and never saves itself: whoever changes it asks `UserDataManager` for a save.
class PlayerBaseInfo {
public:
    /// Given by the server; empty until this device has logged in.
    static const std::string& UserID() { return Data().userID; }
    static bool HasAccount() { return !UserID().empty(); }
    static const std::string& DeviceID() { return Data().deviceID; }
    /// The format version that the save was made with.
    static const std::string& FileVersion() { return Data().fileVersion; }
    /// The latest client version that the version check has reported.
    static const std::string& ClientVersion() { return Data().clientVersion; }
    static int64_t CacheFileCreatedTime() { return Data().createdTime; }
    static int64_t CacheFileUpdateTime() { return Data().updateTime; }

    // These ignore an empty text and a time that is not above 0.
    static void SetUserID(const std::string& userID);
    static void SetDeviceId(const std::string& deviceID);
    static void SetFileVersion(const std::string& version);
    static void SetClientVersion(const std::string& version);
    static void SetCacheFileCreateTime(int64_t createTime);
    static void SetCacheFileUpdateTime(int64_t updateTime);

    /// The names that the player gave to characters, by role id.
    static const Engine::OrderedMap<int, std::string>& NamedRoles() { return Data().namedRoles; }
    static std::optional<std::string> GetRoleName(int uid);
    static void SetRoleName(int uId, const std::string& uName) { Data().namedRoles[uId] = uName; }

    static const std::string& BindPhoneNumber() { return Data().phoneNumber; }
    static bool HadBindPhone() { return !BindPhoneNumber().empty(); }
    static void BindPhone(const std::string& phoneNumber) { Data().phoneNumber = phoneNumber; }

    /// How often the game has been entered from the login panel.
    static int NumberOfGameEntered() { return Data().numberOfGameEntered; }
    static void SetEnterGameNumber(int enterGameTimes) { Data().numberOfGameEntered = enterGameTimes; }

    /// The player has acted on the request to rate the game.
    static bool IsUserEvaluated() { return Data().isUserEvaluated; }
    static void SetUserEvaluated(bool bEvaluated) { Data().isUserEvaluated = bEvaluated; }

private:
    struct State {
        std::string userID;
        std::string deviceID;
        std::string fileVersion;
        std::string clientVersion;
        std::string phoneNumber;
        int64_t createdTime = 0;
        int64_t updateTime = 0;
        Engine::OrderedMap<int, std::string> namedRoles;
        int numberOfGameEntered = 0;
        bool isUserEvaluated = false;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game

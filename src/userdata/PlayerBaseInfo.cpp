/*
 * Guards the identity and bookkeeping fields against missing values: an empty text or a time of 0
 * or less leaves the earlier value in place, so these setters cannot clear a field.
 */
#include "userdata/PlayerBaseInfo.h"

namespace Game {

void PlayerBaseInfo::SetUserID(const std::string& userID) {
    if (!userID.empty()) Data().userID = userID;
}

void PlayerBaseInfo::SetDeviceId(const std::string& deviceID) {
    if (!deviceID.empty()) Data().deviceID = deviceID;
}

void PlayerBaseInfo::SetFileVersion(const std::string& version) {
    if (!version.empty()) Data().fileVersion = version;
}

void PlayerBaseInfo::SetClientVersion(const std::string& version) {
    if (!version.empty()) Data().clientVersion = version;
}

void PlayerBaseInfo::SetCacheFileCreateTime(int64_t createTime) {
    if (createTime > 0) Data().createdTime = createTime;
}

void PlayerBaseInfo::SetCacheFileUpdateTime(int64_t updateTime) {
    if (updateTime > 0) Data().updateTime = updateTime;
}

// Returns a copy of the name, so later renames do not affect it. An id without an entry gives
// nullopt, whereas a stored empty name comes back as an empty string.
std::optional<std::string> PlayerBaseInfo::GetRoleName(int uid) {
    if (const std::string* name = Data().namedRoles.TryGet(uid)) return *name;
    return std::nullopt;
}

}  // namespace Game

/*
 * Chooses by platform which device helper reads or stores the user id and the device id. A
 * platform without a case reads as an empty text and writes as false, so callers need no platform
 * check. InitBaseUserData takes both ids from here for a new player, and ReportUserID then passes
 * the stored user id on to Firebase.
 */
#include "core/Prelude.h"
#include "core/services/FirebasePoint.h"
#include "engine/io/Device.h"
#include "net/DeviceID.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/UserDataManager.h"

// The ids that are kept outside the save folder, so that a new save finds the old account.
namespace Game::inline Module::inline UserSystem {

std::string UserDataManager::GetUserIDFromLocal() {
    switch (Device::GetPlatform()) {
        case Platform::Linux:
        case Platform::Windows: return DeviceUserID::GetWindowsLocalSavedUserID();
        default: return "";
    }
}

std::string UserDataManager::GetDeviceIDFromLocal() {
    switch (Device::GetPlatform()) {
        case Platform::Linux:
        case Platform::Windows: return DeviceID::GetWindowsLocalSavedDeviceID();
        case Platform::IPhone: return DeviceID::GetiOSLocalSavedDeviceID();
        case Platform::Android: return DeviceID::GetAndroidLocalSavedDeviceID();
        default: return "";
    }
}

bool UserDataManager::SaveUserIDToLocal(const std::string& userID) {
    switch (Device::GetPlatform()) {
        case Platform::Linux:
        case Platform::Windows: return DeviceUserID::SaveUserIDToWindowsDevice(userID);
        case Platform::IPhone: return DeviceUserID::SaveUserIDToiOSDevice(userID);
        default: return false;
    }
}

bool UserDataManager::SaveDeviceIDToLocal(const std::string& deviceID) {
    // The helper runs on Android alone; elsewhere the result is false without a write.
    return Device::GetPlatform() == Platform::Android && DeviceID::SaveDeviceIDToAndroidDevice(deviceID);
}

void UserDataManager::ReportUserID() {
    // A new player may have no id yet, and an empty one is not reported.
    if (!PlayerBaseInfo::UserID().empty()) FirebasePoint::PlayerSetUserID(PlayerBaseInfo::UserID());
}

}  // namespace Game::inline Module::inline UserSystem

/*
 * Sends the device's login and applies the reply. The login event chooses the user and device ids
 * and posts them; success and failure both come back to one handler, which checks the reply and
 * takes over the user only if the id is usable. A first login also writes the ids to the save and
 * reports a sign-up. One flag keeps a second request from going out while the first is unanswered.
 */
#include "net/login/LoginViewPorxy.h"

#include "core/audio/AudioManager.h"
#include "core/scenes/SceneController.h"
#include "core/services/FirebasePoint.h"
#include "core/services/PlayInstallReferrer.h"
#include "core/ui/CommonMethods.h"
#include "engine/base/Console.h"
#include "engine/services/Reporting.h"
#include "net/DeviceID.h"
#include "net/LoginRequest.h"
#include "net/ServerCenter.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/UserDataManager.h"

namespace Game::inline Module::inline User {
namespace {

constexpr int NoReplyTextId = 7010181;
constexpr int RefusedTextId = 7010182;
/// The id goes into the save, and into every request and report.
constexpr std::size_t LongestUserId = 256;

}  // namespace

void LoginViewPorxy::OnRegister() {
    subscriptions_.Add(GameEventType::LoginView_VisitorLoginGame, Bind(this, &LoginViewPorxy::OnVisitorLoginGame));
}

void LoginViewPorxy::OnVisitorLoginGame() {
    hasEntered_ = false;
    // Both stop before a new device id is made, for that replaces the one kept on the device, which belongs to the
    // account of the newer save or to the one that the server is about to answer with.
    if (UserDataManager::Instance().IsClientVersionLower() || awaitsReply_) return;

    // An empty user id in the save means that no login has succeeded yet; otherwise the stored
    // device id is sent again.
    _isNewUser = PlayerBaseInfo::UserID().empty();
    _deviceID = _isNewUser ? DeviceID::GetNewDeviceID() : PlayerBaseInfo::DeviceID();
    // Set before sending, so that a lost or refused login does not keep the player out.
    canEnterGame_ = true;
    awaitsReply_ = true;
    // One handler serves both outcomes; a failure reaches it as an empty optional.
    const RequestServerCallback<UserResponse> login = Bind(this, &LoginViewPorxy::Login);
    ServerCenter::Instance().SendMessage<UserResponse>(MakeLoginRequest(PlayerBaseInfo::UserID(), _deviceID), login,
                                                       login);
}

void LoginViewPorxy::Login(const std::optional<UserResponse>& response) {
    // Cleared first and for every outcome, so that the next login event can send again.
    awaitsReply_ = false;
    AudioManager::Instance().SetAudioProperty();
    if (!hasEntered_) AudioManager::Instance().Play(AudioRes::LoginBGM, /*loop=*/true);

    // A tip is shown for a missing reply only if there is a server to reply. An id of 256
    // characters is accepted, one of 257 is logged and dropped, and an empty one is passed over.
    if (!response) {
        if (WebNetManager::Instance().HasServer()) CommonMethods::ShowMiddleTips(NoReplyTextId);
    } else if (!response->IsSuccess()) {
        CommonMethods::ShowMiddleTips(RefusedTextId);
    } else if (response->data && response->data->user.user_id.size() > LongestUserId) {
        Console::Error("Login: the server's user id has {} characters", response->data->user.user_id.size());
    } else if (response->data && !response->data->user.user_id.empty()) {
        Accept(response->data->user);
    }
    // Reached by all branches, so a failed login counts as finished too.
    SceneController::Instance()->SetUserLoginFinished();
}

void LoginViewPorxy::Accept(const Protocol::User& user) {
    _userID = user.user_id;
    _accessToken = user.access_token;
    PlayerBaseInfo::SetUserID(_userID);
    PlayerBaseInfo::SetDeviceId(_deviceID);
    FirebasePoint::PlayerSetUserID(_userID);
    // The flag is cleared as it is read, so one new user signs up once.
    if (std::exchange(_isNewUser, false)) SignUp();
}

void LoginViewPorxy::SignUp() {
    UserDataManager& save = UserDataManager::Instance();
    // Both ids are saved together: the next run reads them back and sends the same pair.
    save.SaveUserIDToLocal(_userID);
    save.SaveDeviceIDToLocal(_deviceID);
    save.SerializeBaseUserData();

    const std::string method = DeviceID::GetDeviceType();
    FirebasePoint::UserSignUp(method);
    PlayInstallReferrer::Instance().GetPlayInstallReferrer();
    Service<Social>().LogEvent("sign_up", std::nullopt, {{"refer", method}});
    Service<Social>().LogEvent(Social::FirstLaunchEvent, std::nullopt, {});
}

}  // namespace Game::inline Module::inline User

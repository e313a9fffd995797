/*
 * Describes the login exchange. UserClient carries the account id, the sign-in tokens and the
 * device's description to the server; the reply is a UserResponse, whose LoginData wraps a User
 * with the id and the access token.
 */
#pragma once

#include "net/protocol/Response.h"

namespace Game::inline Protocol {

struct credential {
    std::string device_id;
    std::string facebook_token;
    std::string apple_identity_token;
    FIELDS(credential, device_id, facebook_token, apple_identity_token)
};

struct device_info {
    std::string aaid;
    std::string idfa;
    std::string device_type;
    std::string device_country;
    std::string device_model;
    std::string os_version;
    FIELDS(device_info, aaid, idfa, device_type, device_country, device_model, os_version)
};

struct UserClient {
    std::string project_id;
    std::string user_id;  ///< empty for a new user
    std::string type;
    // The qualifier is needed here and below because the member has its type's name, which would
    // otherwise change meaning within the struct.
    Protocol::credential credential;
    Protocol::device_info device_info;
    std::string client_version;
    FIELDS(UserClient, project_id, user_id, type, credential, device_info, client_version)
};

struct User {
    std::string user_id;
    std::string access_token;
    FIELDS(User, user_id, access_token)
};

struct LoginData {
    User user;
    FIELDS(LoginData, user)
};

struct UserResponse : Response<LoginData> {
    using Data = LoginData;
    static constexpr const char* GroupName = "user";
    static constexpr const char* MethodName = "login";
};

}  // namespace Game::inline Protocol

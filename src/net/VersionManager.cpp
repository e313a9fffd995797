/*
 * Works out which version this build is, reports it to the server and takes in the reply.
 * SynchronousVersion reads the publish record, falls back on the product's own version without
 * one, sends the request and lets the login go on; SynVersionCallBack later stores what the server
 * answered. A reply that is absent, refused or unusable is logged and ends there, before the
 * client version and the download links are touched.
 */
#include "net/VersionManager.h"

#include <algorithm>
#include <cctype>
#include <tuple>

#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/resources/ResourceManager.h"
#include "engine/app/Product.h"
#include "engine/base/Console.h"
#include "engine/text/ParseInteger.h"
#include "net/ServerCenter.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game::inline Core::inline Net {
namespace {

/// The text is shown, saved and sent back.
constexpr std::size_t LongestVersion = 64;

std::optional<PublishInfo> LoadPublishInfo() {
    const std::string path = std::string(SysPathDefine::PUBLISH_DATA_PATH) + SysPathDefine::PUBLISH_DATA_NAME;
    const auto file = ResourceManager::Instance().LoadResource<BytesAsset>(path);
    if (!file) return std::nullopt;
    auto info = Json::Read<PublishInfo>(file->Bytes());
    // The record is parsed before this release, because its bytes belong to the loaded file.
    ResourceManager::Instance().ReleaseResource(file, true);
    if (!info) Console::Error("Cannot read {}: {}", path, info.error);
    return std::move(info.value);
}

std::string LowerCase(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

}  // namespace

VersionInfo::VersionInfo(std::string_view versionStr) {
    for (int* number : {&MainVersion, &ViceVersion, &StageVersion}) {
        const std::string_view part = versionStr.substr(0, versionStr.find('.'));
        *number = ParseInteger(part).value_or(0);
        // "1.12" gives 1, then 12, then an empty part that counts as 0. The minimum keeps the cut
        // inside the text when no dot follows, since remove_prefix must not go past the end.
        versionStr.remove_prefix(std::min(part.size() + 1, versionStr.size()));
    }
}

int VersionInfo::CompareTo(const VersionInfo& other) const {
    // The earlier part decides, so 2.0.1 is greater than 1.9.9.
    const auto order = std::tie(MainVersion, ViceVersion, StageVersion) <=>
                       std::tie(other.MainVersion, other.ViceVersion, other.StageVersion);
    return (order > 0) - (order < 0);
}

VersionManager& VersionManager::Instance() {
    return PerRun<VersionManager>();
}

void VersionManager::SynchronousVersion() {
    _publishInfo = LoadPublishInfo();
    _clientVerion = _publishInfo ? _publishInfo->Version : Product::Version();
    _clientVInfo = VersionInfo(_clientVerion);
    // An empty version in the record is replaced in the request alone; _clientVerion stays empty.
    _versionClient = {
        .language = _publishInfo ? LowerCase(_publishInfo->LanguageType) : "tc",
        .device_version = _clientVerion.empty() ? Product::Version() : _clientVerion,
        .device_type = "ANDROID",
    };
    ServerCenter::Instance().SendMessage<VersionResponse>(_versionClient,
                                                          Bind(this, &VersionManager::SynVersionCallBack));
    Raise(GameEventType::LoginView_CheckClientVersionComplete, true);
}

void VersionManager::SynVersionCallBack(const std::optional<VersionResponse>& response) {
    if (!response) return Console::Error("返回版本信息为空");
    if (!response->IsSuccess()) return Console::Error("获取版本信息失败");
    _versionData = response->data;
    // Dropping the stored copy sends an overlong version out by the same exit as a reply without
    // data.
    if (_versionData && _versionData->latest_version.size() > LongestVersion) _versionData.reset();
    if (!_versionData) return Console::Error("获取版本信息错误");

    const VersionData& data = *response->data;
    _serverVInfo = VersionInfo(data.latest_version);
    if (data.is_need_update) Raise(GameEventType::LoginView_ShowNewVersionTips, data.latest_version);
    // Login requests made after this carry the server's latest version; an empty one is ignored by
    // the setter.
    WebNetManager::Instance().SetClientVersion(data.latest_version);
    PlayerBaseInfo::SetClientVersion(data.latest_version);
    if (!data.ios_url.empty()) _iosDownLoadUrl = data.ios_url;
    if (!data.googleplay_url.empty()) _androidDownLoadUrl = data.googleplay_url;
}

}  // namespace Game::inline Core::inline Net

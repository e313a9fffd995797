#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/base/Object.h"
#include "net/protocol/VersionMessages.h"

namespace Game::inline Core::inline Net {

/// The record in the game's content that says which build this is.
struct PublishInfo {
    std::string ProductName;
    std::string Version;
    std::string PublishType;
    std::string LanguageType;
    std::string GenerateTime;
    FIELDS(PublishInfo, ProductName, Version, PublishType, LanguageType, GenerateTime)
};

/// A version as three numbers.
struct VersionInfo {
    VersionInfo() = default;
    /// A part that is absent or no decimal integer counts as 0; parts after the third are ignored.
    explicit VersionInfo(std::string_view versionStr);

    /// 1 when this version is the greater, -1 when it is the smaller, else 0.
    int CompareTo(const VersionInfo& other) const;

    int MainVersion = 0;
    int ViceVersion = 0;
    int StageVersion = 0;
};

/// Tells the server which build this is and learns whether it must be updated; the server alone decides that. The check
/// never holds up the login. It lasts for the run, and a failed check leaves what it knew before.
class VersionManager : public Object {
public:
    static VersionManager& Instance();

    /// Sends the check and raises `LoginView_CheckClientVersionComplete` at once. `LoginView_ShowNewVersionTips`
    /// follows whenever a reply asks for an update.
    void SynchronousVersion();
    void SynVersionCallBack(const std::optional<VersionResponse>& response);

    /// This build's version; empty before the first check.
    const std::string& ClientVersion() const { return _clientVerion; }
    /// Texts from the server, unchecked.
    const std::string& IOSDownLoadUrl() const { return _iosDownLoadUrl; }
    const std::string& AndroidDownLoadUrl() const { return _androidDownLoadUrl; }

private:
    VersionClient _versionClient;
    std::optional<VersionData> _versionData;
    std::string _clientVerion;
    std::optional<PublishInfo> _publishInfo;
    VersionInfo _clientVInfo;
    VersionInfo _serverVInfo;
    std::string _iosDownLoadUrl;
    std::string _androidDownLoadUrl;
};

}  // namespace Game::inline Core::inline Net

#pragma once

#include <memory>
#include <string>

#include "core/Singleton.h"
#include "engine/assets/Atlas.h"

namespace Game::inline Utils {

/// Answers the engine's requests for sprite atlases from the asset cache, where it is in use while its sprites are. It
/// listens from start-up to the quit.
class SpriteHelp : public Singleton<SpriteHelp> {
public:
    void AddAtlasRequestListener();
    void RemoverAtlasRequestListener();

    void OnRequestAtlas(const std::string& tag, const Atlas::Answer& callBack);
    std::shared_ptr<Atlas> GetAtlas(const std::string& AtlasName);
};

}  // namespace Game::inline Utils

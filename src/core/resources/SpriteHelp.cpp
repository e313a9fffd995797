/*
 * Serves the engine's atlas requests: the registered handler turns a tag into a path, borrows the
 * atlas through `ResourceManager` and passes it to the engine's callback, even when it is null.
 */
#include "core/resources/SpriteHelp.h"

#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"

namespace Game::inline Utils {

void SpriteHelp::AddAtlasRequestListener() {
    Atlas::SetRequestHandler(Bind(this, &SpriteHelp::OnRequestAtlas));
}

void SpriteHelp::RemoverAtlasRequestListener() {
    Atlas::SetRequestHandler(nullptr);
}

void SpriteHelp::OnRequestAtlas(const std::string& tag, const Atlas::Answer& callBack) {
    callBack(GetAtlas(tag));
}

std::shared_ptr<Atlas> SpriteHelp::GetAtlas(const std::string& AtlasName) {
    // The name is both folder and file: "Icons" gives "Icons/Icons.spriteatlas" below
    // `ATLAS_PATH`.
    const std::string path = fmt::format("{0}/{1}/{1}.spriteatlas", SysPathDefine::ATLAS_PATH, AtlasName);
    std::shared_ptr<Atlas> atlas = ResourceManager::Instance().BorrowResource<Atlas>(path);
    if (!atlas) Console::Error("未能找到图集-{}-请重新构建图集", AtlasName);
    return atlas;
}

}  // namespace Game::inline Utils

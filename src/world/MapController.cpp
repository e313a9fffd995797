/*
 * Builds the ground as a grid of sprite objects below one tagged root. Init finds and scales the
 * root, adds a tile for each column and row, and then raises the completion event. Pictures are
 * loaded at once and cached by file name, so a later Init makes new tiles from the same pictures.
 * OnDestroy removes the tiles and gives the pictures back.
 */
#include "world/MapController.h"

#include <fmt/core.h>

#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Console.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"

namespace Game {
namespace {

using Config = SysConfigDefine;

// In the root's own units.
constexpr float BLOCK_WIDTH = Config::MAP_PIECE_WIDTH / PixelsPerUnit;
constexpr float BLOCK_HEIGHT = Config::MAP_PIECE_HEIGHT / PixelsPerUnit;
// Divided by the scale because Init scales the root by the same factor, which multiplies local
// positions up again.
constexpr Vec3 MapStart = Vec3{Config::MAP_START_POS_X, Config::MAP_START_POS_Y, 0} / Config::MAP_SCALE;

}  // namespace

void MapController::Init(MapType /*mapType*/) {
    mapRoot = Scenes::FindByTag("WorldMap");
    // Without a root no tile is laid and the completion event is not raised.
    if (!mapRoot) return Console::Error("The scene has no object tagged WorldMap to lay the ground on");
    mapRoot->SetLocalScale(Vec3{1, 1, 1} * Config::MAP_SCALE);
    // The one constant counts the columns, the other names the last row.
    for (int row = 0; row <= Config::MAP_PIECE_ROWS; ++row) {
        for (int col = 0; col < Config::MAP_PIECE_COLS; ++col) AddAMapBlock(col, row);
    }
    Raise(GameEventType::SwitchScene_LoadMapBlockComplete);
}

void MapController::AddAMapBlock(int col, int row) {
    const Ref<SceneObject> block = SceneObject::Create(fmt::format("block_{0}_{1}", col, row), mapRoot);
    block->SetLocalPosition(MapStart +
                            Vec3{static_cast<float>(col) * BLOCK_WIDTH, static_cast<float>(row) * BLOCK_HEIGHT, 0});
    block->Add<SpriteRenderer>(LoadSpriteSync(fmt::format("{}_{}.png", col, row)))
        ->SetSortingLayer(SortingLayer::GrassLand);
}

std::shared_ptr<Sprite> MapController::LoadSpriteSync(const std::string& name) {
    // A reference to the slot in the map, so the load below fills the cache itself. A null result
    // stays null there and is tried again at the next request.
    std::shared_ptr<Sprite>& sprite = _mapSpriteCache[name];
    if (!sprite) sprite = ResourceManager::Instance().LoadResource<Sprite>(SysPathDefine::MAP_PIECES_PATH + name);
    return sprite;
}

void MapController::OnDestroy() {
    // The root may have gone with its scene. The tiles are destroyed now, not later, so that none
    // still shows a picture released below.
    if (const auto root = std::exchange(mapRoot, nullptr)) root->DestroyChildren(When::Now);
    for (const auto& [name, sprite] : std::exchange(_mapSpriteCache, {})) {
        if (sprite) ResourceManager::Instance().ReleaseResource(sprite);
    }
}

}  // namespace Game

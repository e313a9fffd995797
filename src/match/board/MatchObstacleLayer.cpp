/*
 * Makes a cover for each entry of the level data that isn't Empty and lays it on the piece of that
 * cell. The pieces must therefore be on the board before InitLayer runs.
 */
#include "match/board/MatchObstacleLayer.h"

#include "engine/base/Console.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game {

void MatchObstacleLayer::InitLayer(std::span<const int> layerDatas, const Ref<SceneObject>& mount) {
    mount_ = mount;
    for (std::size_t index = 0; index < layerDatas.size(); ++index) {
        const auto type = static_cast<ObstacleType>(layerDatas[index]);
        if (type == ObstacleType::Empty) continue;
        const Cell cell = AllCells[index];
        const Piece piece = MatchContext::Instance().ElementContext(cell);
        if (!piece) {
            // A missing piece ends the build: covers already laid stay, later ones aren't made.
            return Console::Error(
                "The element is null in row & col, cannot set the obstacle ice correctly! ROW: {}, COL: {}", cell.row,
                cell.col);
        }
        const auto cover = CreateSquare<ObstacleComponent>(MatchPathDefine::MATCH_OBSTACLE_TEMPLATE_PATH, cell, mount);
        if (!cover) return;
        // The type has to be set before LayOn, which decides by it whether the cover is attached
        // to the piece.
        cover->ResetObstacleProperty(type);
        cover->LayOn(piece);
        _obstacleComponents.push_back(cover);
    }
}

void MatchObstacleLayer::DestroyLayer() {
    // Walks over a copy without null entries, so the list itself may change meanwhile.
    for (const auto& cover : Covers()) MatchController::ReturnSceneObject(cover->GetObject());
    _obstacleComponents.clear();
}

std::vector<Ref<ObstacleComponent>> MatchObstacleLayer::Covers() const {
    std::vector<Ref<ObstacleComponent>> covers = _obstacleComponents;
    std::erase(covers, nullptr);
    return covers;
}

}  // namespace Game

#include "match/board/ChessboardCreator.h"

#include <algorithm>

#include "match/MatchUtils.h"
#include "match/board/MatchController.h"
#include "match/board/MatchGridLayer.h"

namespace Game::ChessboardCreator {
namespace {

// The four cells round a corner point, as steps from the first:  A B
//                                                                C D
constexpr Cell A{0, 0}, B{0, 1}, C{1, 0}, D{1, 1};

/// A part stands at the centre of one of the four cells; its template carries the way from there to the point.
struct BorderPart {
    std::string_view name;
    Cell anchor;
};
/// By the cells that are playable: 8 for A, 4 for B, 2 for C and 1 for D.
constexpr BorderPart BorderParts[16] = {
    {"", A},        {"Corner1", D},   {"Corner2", C},   {"Line1", C},  //
    {"Corner4", B}, {"Line3", B},     {"Diagonal2", C}, {"Lack4", C},  //
    {"Corner3", A}, {"Diagonal1", A}, {"Line4", A},     {"Lack1", A},  //
    {"Line2", A},   {"Lack3", A},     {"Lack2", A},     {"Square", A},
};

void InstantiateChessboardPart(const char* folder, std::string_view name, Cell cell, const Ref<SceneObject>& node) {
    const Ref<SceneObject> object = MatchController::GetSceneObject(MatchPath(folder, name), node);
    if (object) object->SetPosition(MatchUtils::CentreOf(cell) + Vec3{0, 0, object->Position().z});
}

}  // namespace

void CreateChessboard(const MatchGridLayer& grids, const Ref<SceneObject>& intersectNode,
                      const Ref<SceneObject>& chessboardNode) {
    const auto isFilled = [&](Cell cell) { return grids.TypeAt(cell) != GridType::EmptyGrid; };

    for (int row = -1; row < MAX_ROW; ++row) {
        for (int col = -1; col < MAX_COL; ++col) {
            const Cell point{row, col};
            int filled = 0;
            for (const Cell step : {A, B, C, D}) filled = filled * 2 + isFilled(point + step);
            if (filled == 0) continue;
            const BorderPart& part = BorderParts[filled];
            InstantiateChessboardPart(MatchPathDefine::MATCH_CHESSBOARD_TEMPLATE_PATH, part.name, point + part.anchor,
                                      chessboardNode);
        }
    }

    for (const Cell cell : AllCells) {
        if (isFilled(cell)) {
            if ((cell.row + cell.col) % 2 == 0) continue;
            InstantiateChessboardPart(MatchPathDefine::MATCH_ROOT_TEMPLATE_PATH, "DeepColorGrid", cell, intersectNode);
        } else if (std::ranges::all_of(FourSides, [&](Cell side) { return isFilled(cell + side); })) {
            InstantiateChessboardPart(MatchPathDefine::MATCH_ROOT_TEMPLATE_PATH, "HollowOutGrid", cell, intersectNode);
        }
    }
}

}  // namespace Game::ChessboardCreator

/*
 * Sets up the board of a level from the layout that the proxy holds, keeps track of which piece is
 * in which cell, and takes it all down again. Building goes from kinds and weights through grid
 * and grass to the pieces and then the obstacles, and ends with a fade-in. During play the cell
 * map is the shared state: UpdateElementPosition moves a piece within it and RemoveFromBoard
 * clears one out. Sprites are loaded on first use, kept by name and given back at the end.
 */
#include "match/board/MatchContext.h"

#include <algorithm>

#include "config/MatchTables.h"
#include "core/resources/ResourceManager.h"
#include "engine/app/Dissolve.h"
#include "engine/app/Screen.h"
#include "engine/scene/SpriteRenderer.h"
#include "match/MatchInput.h"
#include "match/MatchProxy.h"
#include "match/board/MatchController.h"
#include "match/board/MatchDropController.h"

// Building, keeping and showing the board. New pieces are in MatchContextFill.cpp, questions in
// MatchContextQueries.cpp.
namespace Game {
namespace {

constexpr int DefaultWeight = 9;

void SetLayerBelow(const Ref<SceneObject>& object, int layer) {
    if (object->EngineLayer() == Layer::UI) return;  // on its way to a target's icon
    object->SetEngineLayer(layer);
    for (const auto& child : object->OwnedChildren()) SetLayerBelow(child, layer);
}

}  // namespace

void MatchContext::InitMatchContext(const Ref<SceneObject>& matchNode) {
    _matchProxy = MatchProxy::Find();
    if (!matchNode || !_matchProxy || _matchProxy->MatchInstanceGridDatas().empty()) {
        return Console::Error("There is no level to build a board from");
    }
    MatchRootNode = matchNode;
    BackgroundNode = matchNode->Child("BgLayer");
    GridNode = matchNode->Child("GridLayer");
    GrassNode = matchNode->Child("GrassLayer");
    ElementNode = matchNode->Child("ElementLayer");
    ObstacleNode = matchNode->Child("ObstacleLayer");
    SparkNode = matchNode->Child("SparkLayer");
    EffectNode = matchNode->Child("EffectLayer");
    FitBackground();
    Screen::OnResize().Add(Bind(this, &MatchContext::FitBackground));
    // Must come before the pieces: the random fill draws from these weights, and CreatePiece looks
    // up config ids in the name table.
    ReadKinds();
    FindViewBox();

    _matchGridLayer.InitLayer(_matchProxy->MatchInstanceGridDatas(), GridNode);
    _matchGrassLayer.InitLayer(_matchProxy->MatchInstanceGrassDatas(), GrassNode);
    _rawEditElementDatas = _matchProxy->MatchInstanceElementDatas();
    InitMatchElements();
    _matchObstacleLayer.InitLayer(_matchProxy->MatchInstanceObstacleDatas(), ObstacleNode);
    FadeIn();
}

// A narrow window shows more sky and ground than the backdrop has.
void MatchContext::FitBackground() const {
    const Ref<SceneObject> backdrop = BackgroundNode ? BackgroundNode->ChildAt(0) : nullptr;
    const Vec2 size = Screen::Size();
    // Compares the two aspect ratios by cross-multiplying. For a window of 1000 by 2000 that
    // counts as narrow, the scale is 2 * 2000 / 1000 = 4. Otherwise it returns to 1, since this
    // runs again after a resize.
    const bool isNarrow = size.x * Screen::DesignSize.y < size.y * Screen::DesignSize.x;
    const float scale = isNarrow ? 2 * size.y / size.x : 1;
    if (backdrop) backdrop->SetLocalScale({scale, scale, 1});
}

// Names that parse to no kind are skipped. If that leaves nothing, the colours get one equal
// weight, counting up from 1 to the first value that is no colour, so the colours must stay
// consecutive in the enum.
void MatchContext::ReadKinds() {
    for (const auto& [name, weight] : _matchProxy->ElementRandomWeightDict()) {
        if (const auto type = ParseElementType(name)) _fillElementWeightDict.emplace_back(*type, weight);
    }
    if (_fillElementWeightDict.empty()) {
        for (int colour = 1; IsColour(static_cast<ElementType>(colour)); ++colour) {
            _fillElementWeightDict.emplace_back(static_cast<ElementType>(colour), DefaultWeight);
        }
    }
    for (const auto& [id, row] : ElementCfgManager::Instance().TableDataDict()) {
        _tileAllNameConfigDict.try_emplace(row->icon, id);
    }
}

// The box starts inside out, at 999 and -1, so the first playable cell sets all four sides.
void MatchContext::FindViewBox() {
    for (const Cell cell : AllCells) {
        if (_matchProxy->MatchInstanceGridDatas()[cell.Index()] == static_cast<int>(GridType::EmptyGrid)) continue;
        ViewMinRow = std::min(ViewMinRow, cell.row);
        ViewMaxRow = std::max(ViewMaxRow, cell.row);
        ViewMinCol = std::min(ViewMinCol, cell.col);
        ViewMaxCol = std::max(ViewMaxCol, cell.col);
    }
    const Ref<MatchInput> input = MatchInput::Instance();
    // An odd difference means an even number of rows, with none in the middle: rows 1 to 8 differ
    // by 7 and are eight rows.
    if (input && (ViewMaxRow - ViewMinRow) % 2 != 0) input->AddCameraOffsetToTop();
}

// The sprites are gathered once, so the pieces must exist by now. Each keeps its own final alpha:
// at a share of 0.5 a HollowOutGrid sprite stands at 0.25 and the others at 0.5.
void MatchContext::FadeIn() const {
    std::vector<std::pair<Ref<SpriteRenderer>, float>> sprites;
    for (const auto& node : {GridNode->Child("Chessboard"), GridNode->Child("Intersect"), ElementNode}) {
        if (!node) continue;
        for (const auto& sprite : node->FindAllBelow<SpriteRenderer>()) {
            sprites.emplace_back(sprite, sprite->Owner().Name().find("HollowOutGrid") == std::string::npos ? 1 : 0.5f);
        }
    }
    const Delegate<float> show = Bind(this, [sprites = std::move(sprites)](float share) {
        for (const auto& [sprite, alpha] : sprites) {
            if (sprite) sprite->SetAlpha(alpha * share);
        }
    });
    show(0);
    TweenNumber(this, 0, 1, 1, show);
}

// The layers go in the reverse order of building, and the cached sprites last, after the pieces
// that show them.
void MatchContext::DestroyMatchContext() {
    _matchObstacleLayer.DestroyLayer();
    if (ElementNode) {  // those in a portal and above a birth cell are in no cell
        for (const Piece& piece : ElementNode->FindAllBelow<ElementComponent>()) {
            MatchController::ReturnSceneObject(piece->GetObject());
        }
    }
    _matchGrassLayer.DestroyLayer();
    _matchGridLayer.DestroyLayer();
    for (const auto& [name, sprite] : std::exchange(sprites_, {})) {
        if (sprite) ResourceManager::Instance().ReleaseResource(sprite);
    }
}

std::vector<Piece> MatchContext::Pieces() const {
    std::vector<Piece> pieces;
    pieces.reserve(CELL_COUNT);
    std::ranges::copy_if(ElementComponents, std::back_inserter(pieces), [](const Piece& it) { return !!it; });
    return pieces;
}

// The position in the cell map becomes a cell through AllCells, so both must run in the same
// order. A null piece would match the first empty cell, hence the test.
std::optional<Cell> MatchContext::FindCellOf(const Piece& piece) const {
    const auto found = std::ranges::find(ElementComponents, piece);
    if (!piece || found == ElementComponents.end()) return std::nullopt;
    return AllCells[found - ElementComponents.begin()];
}

// The old cell is searched for, because the piece already names the new one. It is emptied before
// the new one is written, so a piece that has not moved stays put. In a swap, the first call
// overwrites the other piece's entry, and the second puts that piece into the cell just emptied.
void MatchContext::UpdateElementPosition(const Piece& piece) {
    if (!piece) return;
    if (const auto held = FindCellOf(piece)) ElementComponents.Set(*held, nullptr);
    ElementComponents.Set(piece->GetCell(), piece);
}

// The piece must not be null. This loops because UpdateChessboardElementsData can write a piece
// into a second cell without clearing the first; each pass empties one.
void MatchContext::RemoveFromBoard(const Piece& piece) {
    while (const auto held = FindCellOf(piece)) ElementComponents.Set(*held, nullptr);
    piece->ReleaseReservation();
    if (const Ref<ObstacleComponent> cover = piece->Cover()) cover->Release();
    std::erase(lanterns_, piece);
    MatchDropController::Instance().CheckRemoveFromMoveElementList(piece);
}

void MatchContext::CheckCollectGrass(int grassConfigId) const {
    if (_matchProxy->CheckIsCollectionElement(grassConfigId)) _matchProxy->OnAddCollectionItem(grassConfigId, 1);
}

Ref<ObstacleComponent> MatchContext::ObstacleContext(int row, int col) const {
    const Piece piece = ElementContext(row, col);
    return piece ? piece->Cover() : nullptr;
}

bool MatchContext::DestroyObstacleOnElement(const Piece& piece) const {
    const Ref<ObstacleComponent> cover = piece ? piece->Cover() : nullptr;
    if (!cover) {
        Console::Error("Cannot destory obstacles because the obstacle component is null!");
        return false;
    }
    cover->DestroyObstacle();
    // The hit may already have ended the cover, so it is tested again; one with levels left is let
    // go here.
    if (cover) cover->Release();
    return true;
}

int MatchContext::GetConfigIdByElementTypeName(std::string_view elementTypeName) const {
    const auto found = _tileAllNameConfigDict.find(elementTypeName);
    return found == _tileAllNameConfigDict.end() ? 0 : found->second;
}

std::shared_ptr<Sprite> MatchContext::GetSpriteByTileType(BrushType brushType, std::string_view typeName) {
    const char* folder = brushType == BrushType::Element     ? MatchPathDefine::MATCH_ELEMENT_PATH
                         : brushType == BrushType::Grassland ? MatchPathDefine::MATCH_GRASS_PATH
                         : brushType == BrushType::Obstacle  ? MatchPathDefine::MATCH_OBSTACLE_PATH
                                                             : nullptr;
    if (!folder || typeName == "Empty" || typeName == "Random") return {};
    // This is a reference into the map, so the load below fills the cache. If a load gives
    // nothing, the entry stays null and the next call tries again.
    std::shared_ptr<Sprite>& sprite = sprites_[std::string(typeName)];
    if (!sprite) sprite = ResourceManager::Instance().LoadResource<Sprite>(fmt::format("{}{}.png", folder, typeName));
    return sprite;
}

void MatchContext::HideAllNodeExceptBackground() {
    if (!MatchRootNode) return;
    Dissolve::Ask();
    ElementNode->SetActive(false);
    EffectNode->SetActive(false);
    _matchGridLayer.SetLayerActiveState(false);
    _matchGrassLayer.SetLayerActiveState(false);
    _matchObstacleLayer.SetLayerActiveState(false);
}

// With nine children, those at indexes 1 to 7 change layer, along with what hangs below them.
void MatchContext::SetLayersToTopExceptBackground(bool bSet) const {
    if (!MatchRootNode) return;
    // The first child is the backdrop and the last the pool.
    for (int index = 1; index < MatchRootNode->ChildCount() - 1; ++index) {
        SetLayerBelow(MatchRootNode->ChildAt(index), bSet ? Layer::Effect : Layer::Default);
    }
}

}  // namespace Game

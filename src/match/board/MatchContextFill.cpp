/*
 * Makes the pieces of the board, both for the layout and during play. The layout pass walks the
 * cells in order and either draws a random kind that completes no match with the pieces before it,
 * or keeps the designer's colour and changes an earlier piece instead. Later pieces come in above
 * the birth cells, or as specials that take over a cell. CreatePiece and OnCreateCombineElement
 * only build a piece; putting it into a cell is a separate step, left to their callers.
 */
#include <algorithm>

#include "core/audio/AudioManager.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"
#include "match/board/MatchDestroyController.h"

// Where new pieces come from: the layout, the random fill, and matches and boosters that make specials.
namespace Game {
namespace {

// The cells with which a new piece would make a match. The fill runs from the top left, so nothing else is there yet.
// The nearest comes first, which is also the order in which a layout's colour looks for one to change.
constexpr Cell TwoAbove[] = {{-1, 0}, {-2, 0}};
constexpr Cell TwoToTheLeft[] = {{0, -1}, {0, -2}};
// Together with the new piece these form a two by two square: for (3, 3) they are (3, 2), (2, 3)
// and (2, 2).
constexpr Cell RestOfSquare[] = {{0, -1}, {-1, 0}, {-1, -1}};
using Shape = std::span<const Cell>;

}  // namespace

// Cells that hold a piece are passed over, so the same pass serves the first build and the refill
// after a rewash.
void MatchContext::InitMatchElements() {
    for (const Cell cell : AllCells) {
        if (ElementContext(cell)) continue;
        const auto type = static_cast<ElementType>(_rawEditElementDatas[cell.Index()]);
        ElementComponents.Set(cell, OnInitElementComponent(cell, type));
    }
}

Piece MatchContext::OnInitElementComponent(Cell cell, ElementType type) {
    if (type == ElementType::Vacancy) return {};
    if (type == ElementType::Random) return CreatePiece(cell, GetRandomElementType(cell, ElementType::Random));
    // Runs before the piece is made, as it changes only neighbours that are already in their
    // cells.
    if (IsColour(type)) OnInitNormalElementEditByDesigner(cell, type);
    return CreatePiece(cell, type);
}

Piece MatchContext::CreatePiece(Cell cell, ElementType type) {
    if (IsSpecial(type)) {
        const Piece special = OnCreateCombineElement(cell, type);
        if (special) special->PlayBomberBirthAnimation();
        return special;
    }
    const Piece piece = CreateSquare<ElementComponent>(MatchPathDefine::MATCH_ELEMENT_TEMPLATE_PATH, cell, ElementNode);
    if (!piece) return {};
    piece->Owner().SetLocalScale({ELEMENT_ORIGINAL_SCALE, ELEMENT_ORIGINAL_SCALE, 1});
    const std::string_view name = NameOf(type);
    piece->InitElement(cell.row, cell.col, type, GetSpriteByTileType(BrushType::Element, name),
                       GetConfigIdByElementTypeName(name));
    if (type == ElementType::Pond) MatchController::GetSceneObject(ElementParticlePath("PondFish"), piece->GetObject());
    if (piece->IsLanternElement) lanterns_.push_back(piece);
    return piece;
}

Piece MatchContext::OnCreateCombineElement(Cell cell, ElementType elementType) {
    const std::string_view name = NameOf(elementType);
    const std::string path = MatchPath(MatchPathDefine::MATCH_BOMBER_TEMPLATE_PATH, name);
    const Piece special = CreateSquare<ElementComponent>(path, cell, ElementNode);
    if (special) special->InitCombineElement(cell.row, cell.col, elementType, GetConfigIdByElementTypeName(name));
    return special;
}

// Needs at least one step. An empty cell or one beside the board means no common kind, so shapes
// that reach over the edge drop out by themselves.
std::optional<ElementType> MatchContext::CommonKind(Cell cell, std::span<const Cell> steps) const {
    const Piece first = ElementContext(cell + steps.front());
    const auto isAlike = [&](Cell step) {
        const Piece other = ElementContext(cell + step);
        return other && other->ElementType == first->ElementType;
    };
    if (!first || !std::ranges::all_of(steps, isAlike)) return std::nullopt;
    return first->ElementType;
}

// Works on a copy of the weights from which kinds are only removed, so a later draw cannot bring
// back one ruled out earlier. With two reds above and two blues to the left, the last draw is made
// without either. The square shares its nearest cells with both lines, so the shapes rule out two
// kinds at most, besides the avoided one.
ElementType MatchContext::GetRandomElementType(Cell cell, ElementType avoidElementType) const {
    FillWeights weights = _fillElementWeightDict;
    const auto drawWithout = [&](ElementType avoided) {
        std::erase_if(weights, [&](const auto& entry) { return entry.first == avoided; });
        return MatchUtils::GetRandomElementTypeByWeight(weights);
    };
    ElementType type = drawWithout(avoidElementType);
    for (const Shape shape : {Shape(TwoAbove), Shape(TwoToTheLeft), Shape(RestOfSquare)}) {
        if (const auto kind = CommonKind(cell, shape)) type = drawWithout(*kind);
    }
    return type;
}

// The shapes are checked one after the other on the current board, so a change made for the square
// may already have broken a line. For a red at (4, 4) with reds at (4, 3) and (4, 2), the piece at
// (4, 3) changes if the layout has Random there, otherwise the one at (4, 2). The search stops
// short of the last step, which makes that one the fallback.
void MatchContext::OnInitNormalElementEditByDesigner(Cell cell, ElementType colour) {
    const auto isRandom = [&](Cell step) {
        return _rawEditElementDatas[(cell + step).Index()] == static_cast<int>(ElementType::Random);
    };
    for (const Shape shape : {Shape(RestOfSquare), Shape(TwoToTheLeft), Shape(TwoAbove)}) {
        if (CommonKind(cell, shape) != colour) continue;
        // The first that the designer has left to chance, else the farthest.
        const Cell other = cell + *std::find_if(shape.begin(), shape.end() - 1, isRandom);
        RedefineElement(ElementContext(other), NameOf(GetRandomElementType(other, colour)));
    }
}

Piece MatchContext::CreateNewElementOnTop(const Ref<GridComponent>& bornedGrid) {
    if (!bornedGrid) return {};
    // The finale sets off every special that it finds, and would never end if each blast brought new ones.
    if (_matchProxy->IsPassCurrentInstance()) {
        // This changes the stored weights, so specials stay out of the fill for the rest of the
        // level.
        std::erase_if(_fillElementWeightDict, [](const auto& entry) { return IsSpecial(entry.first); });
    }
    // For a birth cell at (0, 3) the piece starts at (-1, 3).
    const Piece piece = CreatePiece(bornedGrid->GetCell() + Cell{-1, 0},
                                    MatchUtils::GetRandomElementTypeByWeight(_fillElementWeightDict));
    bornedGrid->IsBornedElement = static_cast<bool>(piece);
    return piece;
}

// The cell is taken only once the special exists, so if none could be made the former piece stays
// and `duration` is 0.
Piece MatchContext::InitBombInPosition(int bombRow, int bombCol, ElementType bombType, float* duration) {
    AudioManager::Instance().PlayMatchCombine(bombType);
    const Piece special = OnCreateCombineElement({bombRow, bombCol}, bombType);
    const float birth = special ? special->PlayBomberBirthAnimation() : 0;
    if (duration) *duration = birth;
    if (special) TakeCell(special);
    return special;
}

void MatchContext::TakeCell(const Piece& piece) {
    // One that is being destroyed finishes its show without a cell.
    if (const Piece former = ElementContext(piece->GetCell()); former && !former->IsDestroying) {
        // The cover has to move first, because RemoveFromBoard releases whatever cover a piece
        // still has.
        if (const Ref<ObstacleComponent> cover = former->Cover()) cover->LayOn(piece);
        former->DestroyElementByForce();
    }
    // This may overwrite a piece that is still being destroyed. RemoveFromBoard looks for the
    // piece itself, so that one's removal leaves the new entry alone.
    ElementComponents.Set(piece->GetCell(), piece);
}

void MatchContext::RedefineElement(const Piece& piece, std::string_view elementShowName) {
    const std::optional<ElementType> type = ParseElementType(elementShowName);
    if (!piece || !type) return;
    // The piece is replaced here rather than changed, so a caller's reference still points to the
    // old one.
    if (IsSpecial(*type)) {  // they have templates of their own
        const Cell cell = piece->BoardCell();
        InitBombInPosition(cell.row, cell.col, *type);
        return;
    }
    piece->ResetElementProperty(*type);
    // CreatePiece lists only pieces that begin as lanterns, so one that becomes a lantern is added
    // here.
    if (piece->IsLanternElement) lanterns_.push_back(piece);
}

// Pieces that cannot fall keep their cells, and the fill passes over them. Colours set in the
// layout come back, while its Random cells are drawn anew.
void MatchContext::ResetChessboardByRewashing() {
    for (const Piece& piece : Pieces()) {
        if (piece->CanDropDown) MatchDestroyController::Instance().DestroyElementByForce(piece, /*bRewash=*/true);
    }
    InitMatchElements();
}

}  // namespace Game

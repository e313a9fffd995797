/*
 * Answers the questions that the rules put to the board, mostly by filtering a copy of its pieces,
 * and plays the turns of the snails. Used moves add to a count of turns due; ChangeSnailState
 * takes one off when no snail is still turning, and TurnSnail then changes each snail and protects
 * it until its animation is over. The end of that animation asks for another progress check.
 */
#include <algorithm>

#include "core/defines/SysConfigDefine.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"

// What the rules ask of the board, and the turn of the snails.
namespace Game {
namespace {

// Takes the list by value, so the caller's own is left as it was. Null entries are dropped before
// the test runs, so `isWanted` may dereference its piece.
std::vector<Piece> Matching(std::vector<Piece> pieces, const auto& isWanted) {
    std::erase_if(pieces, [&](const Piece& piece) { return !piece || !isWanted(piece); });
    return pieces;
}

/// A pond stays where it is, however busy.
bool IsOpenToFlights(const Piece& piece) {
    return piece->ElementConfigId == SysConfigDefine::ELEMENT_POND_ID || MatchUtils::IsFree(piece);
}

/// A stand-in plays the turn while the snail itself is unseen and out of reach.
void TurnSnail(const Piece& snail) {
    const bool comesOut = snail->ElementType == ElementType::Snail2;
    // The kind changes at once, so the rules already see the new one while the animation plays.
    snail->ResetElementProperty(comesOut ? ElementType::Snail1 : ElementType::Snail2);
    snail->IsInProtectedTime = true;
    if (snail->GetRenderer()) snail->GetRenderer()->SetShown(false);

    const Ref<SceneObject> object = snail->GetObject();
    MatchController::PlayParticleOnce(ElementParticlePath(comesOut ? "SnailHeadGlowOut" : "SnailHeadGlowIn"), {},
                                      object);
    MatchController::PlaySkeletonAnimation(
        ElementParticlePath("SnailSubstitude"), comesOut ? "shengzhang" : "xiaoshi", {}, object, Bind(snail, [snail] {
            if (snail->GetRenderer()) snail->GetRenderer()->SetShown(true);
            snail->IsInProtectedTime = false;
            // Queued after the protection is lifted, so the check does not find this snail still
            // turning.
            LevelScope::After(0, [] { MatchOperationController::Instance().OnCallCheckGameProgress(); });
        }));
}

}  // namespace

std::vector<Piece> MatchContext::CheckImplicated(const Piece& elementItem) const {
    std::vector<Piece> neighbours;
    if (!elementItem) return neighbours;
    for (const Cell side : FourSides) {
        const Piece neighbour = ElementContext(elementItem->GetCell() + side);
        if (neighbour && neighbour->CanImplicated) neighbours.push_back(neighbour);
    }
    return neighbours;
}

// A row of three at (2, 2) to (2, 4) has up to eight neighbours around it: three above, three
// below and one at each end. A neighbour shared by two pieces is added once. The pieces of the
// list are not left out, so one with CanImplicated set can be in the result too.
std::vector<Piece> MatchContext::CheckImplicated(const std::vector<Piece>& elementList) const {
    std::vector<Piece> all;
    for (const Piece& piece : elementList) {
        for (const Piece& neighbour : CheckImplicated(piece)) {
            if (neighbour->IsLockedByColorBomb || neighbour->IsLeaving()) continue;
            if (std::ranges::find(all, neighbour) == all.end()) all.push_back(neighbour);
        }
    }
    return all;
}

std::vector<Piece> MatchContext::GetSmartedElementsByID(int elementConfigId) const {
    std::vector<Piece> pieces =
        Matching(Pieces(), [&](const Piece& it) { return it->ElementConfigId == elementConfigId && !it->IsCovered; });
    if (elementConfigId != SysConfigDefine::ELEMENT_DOLL_ID) return Matching(std::move(pieces), IsOpenToFlights);
    // Nothing harms a doll: it is helped on its way down.
    for (Piece& piece : pieces) piece = ElementContext(piece->BoardCell() + Cell{1, 0});
    return Matching(std::move(pieces), MatchUtils::IsFree);
}

std::vector<Piece> MatchContext::GetSmartedElementsByIDWithCovered(int elementConfigId) const {
    return Matching(Pieces(), [&](const Piece& it) {
        return it->ElementConfigId == elementConfigId && it->IsCovered && IsOpenToFlights(it);
    });
}

std::vector<Piece> MatchContext::UncoveredColourPieces() const {
    return Matching(Pieces(),
                    [](const Piece& it) { return it->IsNormalElement && !it->IsCovered && MatchUtils::IsFree(it); });
}

std::vector<Piece> MatchContext::GetLanternsByElementConfigId(int id) const {
    return Matching(lanterns_, [&](const Piece& it) { return it->ElementConfigId == id; });
}

bool MatchContext::CheckIfElementsSwapping() const {
    return std::ranges::any_of(ElementComponents, [](const Piece& it) { return it && it->IsSwapping; });
}

// This walks the cells and not Pieces(), so IsIdle is also given the empty ones.
bool MatchContext::AreAllElementsIdle() const {
    return std::ranges::all_of(ElementComponents, MatchUtils::IsIdle);
}

bool MatchContext::ChangeSnailState() {
    const std::vector<Piece> snails = Matching(Pieces(), [](const Piece& it) {
        return (it->ElementType == ElementType::Snail1 || it->ElementType == ElementType::Snail2) && !it->IsLeaving();
    });
    // Without snails the debt is dropped, so it is not held against any that appear later.
    if (snails.empty()) snailTurnsDue_ = 0;
    // One that is still turning, or in a portal, would miss this turn.
    if (snailTurnsDue_ == 0 || std::ranges::any_of(snails, &ElementComponent::IsInProtectedTime)) return false;
    // One turn covers all snails. After two quick moves the first call leaves one turn due, and
    // further calls return false until the snails have finished turning.
    --snailTurnsDue_;
    std::ranges::for_each(snails, TurnSnail);
    return true;
}

}  // namespace Game

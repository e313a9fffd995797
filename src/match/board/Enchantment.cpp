/*
 * Turns colour pieces into specials in timed steps: the input is locked, pieces are drawn at
 * random from one shared list, an effect flies to each, and on arrival the piece is released and a
 * special put in its cell. The board keeps moving meanwhile, so a piece is tested when it is drawn
 * and again when the magic lands. A drawn piece leaves the list, which keeps two specials from
 * getting the same target.
 */
#include "match/board/Enchantment.h"

#include <algorithm>

#include "config/EconomyTables.h"
#include "config/MatchTables.h"
#include "core/events/EventCenter.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/level/MatchMediator.h"

namespace Game {
namespace {

// Order and repeats are kept, so an element listed twice yields two specials. Unknown ids and
// elements that are not specials are skipped.
std::vector<ElementType> SpecialsOf(const std::vector<int>& itemIds) {
    std::vector<ElementType> specials;
    for (const int itemId : itemIds) {
        const auto item = ItemsCfgManager::Instance().GetConfigByID(itemId);
        if (!item) continue;
        for (const int elementId : item->itemParams) {
            const auto row = ElementCfgManager::Instance().GetConfigByID(elementId);
            const auto type = row ? ParseElementType(row->icon) : std::nullopt;
            if (type && IsSpecial(*type)) specials.push_back(*type);
        }
    }
    return specials;
}

/// A target is worth more to the player as it is.
std::vector<Piece> ColoursThatAreNoTarget() {
    const MatchContext& board = MatchContext::Instance();
    std::vector<Piece> pieces = board.UncoveredColourPieces();
    std::erase_if(pieces,
                  [&](const Piece& it) { return board.Level()->CheckIsCollectionElement(it->ElementConfigId); });
    return pieces;
}

void Enchant(const Piece& piece, ElementType special) {
    // The cell is copied first, because the piece is released before the special is placed there.
    const Cell cell = piece->GetCell();
    MatchController::PlayParticleOnce(ElementParticlePath("NewBombPropBoredParticle"), MatchUtils::CentreOf(cell));
    MatchDestroyController::Instance().ReleaseElement(piece, /*bDirectly=*/true);
    MatchContext::Instance().InitBombInPosition(cell.row, cell.col, special);
}

}  // namespace

bool CanBeEnchanted(const Piece& piece) {
    // The test for a piece must stay, since `IsIdle` is also true for none.
    return piece && piece->IsNormalElement && !piece->IsCovered && MatchUtils::IsIdle(piece);
}

Piece DrawToEnchant(std::vector<Piece>& candidates) {
    std::vector<Piece> free;
    std::ranges::copy_if(candidates, std::back_inserter(free), CanBeEnchanted);
    const Piece* drawn = Random::Rules().Pick(free);
    if (!drawn) return {};
    // Only the drawn piece leaves the list. Those that are busy now stay in it and may qualify at
    // a later draw.
    std::erase(candidates, *drawn);
    return *drawn;
}

// The target must exist when the flight starts. The arguments are taken by value because the task
// outlives the call.
Task FlyToPiece(std::string effectName, Vec3 screenPoint, Piece target, double seconds) {
    const Vec3 from = MatchOperationController::Instance().TopCamera->ScreenToWorld(screenPoint.XY());
    const Ref<SceneObject> effect =
        MatchController::PlayParticleLoop(ElementParticlePath(effectName), from, MatchContext::Instance().EffectNode);
    if (effect) effect->SetEngineLayerWithChildren(Layer::Effect);  // it starts over the interface

    Vec3 to = target->Position();
    const auto frames = static_cast<float>(Clock::FramesIn(seconds));
    for (float frame = 1; frame <= frames; ++frame) {
        co_await NextFrame();
        // A target that is gone or leaving no longer steers the flight, which ends at its last
        // known place.
        if (target && !target->IsLeaving()) to = target->Position();
        if (effect) effect->SetPosition(Lerp(from, to, Eased(DefaultEase, frame / frames)));
    }
    MatchController::ReturnParticleLoop(effect);
}

Task ChangeElementWithBombProp(std::vector<int> itemIds) {
    constexpr double WindUp = 1, Flight = 0.7, Admiration = 0.8;
    MatchOperationController& flow = MatchOperationController::Instance();
    const Hold::Token lock = flow.LockPlayerInput();
    MatchController::PlayAudioOnce("match_prop");
    Raise(GameEventType::Match_ShowImmortalMagicParticle);
    Raise(GameEventType::Match_PlayYurbelImmortalAnim, ImmortalAnimState::Hint);
    co_await Seconds{WindUp};

    const Ref<MatchMediator> screen = MatchMediator::Find();
    const Vec3 mascot = screen ? screen->GetImmortalMagicHolderPosition() : Vec3{};
    std::vector<Piece> candidates = ColoursThatAreNoTarget();
    std::vector<std::pair<Piece, ElementType>> chosen;
    for (const ElementType special : SpecialsOf(itemIds)) {
        const Piece piece = DrawToEnchant(candidates);
        // With fewer suitable pieces than specials, the surplus specials are dropped.
        if (!piece) continue;
        chosen.emplace_back(piece, special);
        LevelScope::Start(FlyToPiece("NewBombPropChangeTrail", mascot, piece, Flight));
    }

    if (!chosen.empty()) {
        co_await Seconds{Flight};
        flow.StopChessboardHinting();
        for (auto [piece, special] : chosen) {
            // A target may have been matched or covered during the flight. Its replacement comes
            // from the same list, so it cannot be one chosen for another special; it changes at
            // once, without a flight of its own.
            if (!CanBeEnchanted(piece)) piece = DrawToEnchant(candidates);
            if (piece) Enchant(piece, special);
        }
        co_await Seconds{Admiration};
    }
    // Ended by hand so that the lock is off before the progress check, and not only when the
    // task's scope closes.
    lock.End();
    flow.OnCallCheckGameProgress();
}

}  // namespace Game

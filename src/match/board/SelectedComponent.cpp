/*
 * Lays one reusable frame object over the selected piece and pulses it with a number tween. Each
 * step of the tween also checks the piece, so the same tween moves the frame and notices when the
 * selection has to end. Both that check and the tween's completion end it through
 * ReleaseSelectedElement.
 */
#include "match/board/SelectedComponent.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/tween/Tween.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"

namespace Game {
namespace {

constexpr int Pulses = 3;

}  // namespace

SelectedComponent::SelectedComponent()
    : _selectedShowObject(MatchController::GetSceneObject(MatchPathDefine::MATCH_SELECTED_SHOW_PATH,
                                                          MatchContext::Instance().ElementNode)) {
    if (_selectedShowObject) _spriteRenderer = _selectedShowObject->FindBelow<Renderer>();
    Hide();
}

void SelectedComponent::ShowOn(const Piece& piece) {
    // Kills the tween of an earlier selection, whose completion would otherwise release the new
    // one.
    Hide();
    if (_selectedShowObject) _selectedShowObject->SetActive(true);
    Follow(piece, 1);
    const float _doubleClickThreshold = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE5).config9;
    // Three pulses are six loops, one out and one back for each. With a config9 of 1.5 a loop gets
    // 0.5 seconds.
    TweenNumber(this, 1, 0.2f, _doubleClickThreshold / Pulses,
                Bind(this, [this, piece](float alpha) { Follow(piece, alpha); }))
        .WithLoops(2 * Pulses, LoopKind::ThereAndBack)
        .OnComplete(Bind(&MatchOperationController::Instance(), &MatchOperationController::ReleaseSelectedElement));
}

void SelectedComponent::Follow(const Piece& piece, float alpha) const {
    // Comes before the renderer check, so a selection also ends when there is no frame to show.
    if (!MatchUtils::StaysSelected(piece)) {
        return MatchOperationController::Instance().ReleaseSelectedElement();
    }
    if (!_spriteRenderer) return;
    _selectedShowObject->SetPosition({piece->Position().x, piece->Position().y, 0});
    _spriteRenderer->SetAlpha(alpha);
}

void SelectedComponent::Hide() const {
    KillTweens(this);
    if (_selectedShowObject) _selectedShowObject->SetActive(false);
}

void SelectedComponent::OnDestroying() {
    // The object hangs below the board's piece node, so it has to be destroyed explicitly.
    if (_selectedShowObject) _selectedShowObject->DestroyNow();
}

}  // namespace Game

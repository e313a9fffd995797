#include "match/board/SelectedComponent.h"

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/tween/SceneTweens.h"
#include "match/MatchInput.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game {

SelectedComponent::SelectedComponent()
    : _selectedShowObject(MatchController::GetSceneObject(MatchPathDefine::MATCH_SELECTED_SHOW_PATH,
                                                          MatchContext::Instance().ElementNode)) {
    if (_selectedShowObject) _spriteRenderer = _selectedShowObject->FindBelow<Renderer>();
    HideSelectedShowObject();
}

void SelectedComponent::SetSelectedShowObjectPosition(Cell cell) {
    if (!_spriteRenderer) return;
    HideSelectedShowObject();
    _selectedShowObject->SetPosition(MatchUtils::CentreOf(cell));
    _selectedShowObject->SetActive(true);
    _spriteRenderer->SetAlpha(1);
    const float _doubleClickThreshold = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE5).config9;
    TweenAlpha(_spriteRenderer, 0.2f, _doubleClickThreshold)
        .WithLoops(2, LoopKind::ThereAndBack)
        .OnComplete(Bind(this, [this] {
            if (const auto input = MatchInput::Instance()) input->SetMatchState(ChessboardState::ElementIdle);
            HideSelectedShowObject();
        }));
}

void SelectedComponent::HideSelectedShowObject() const {
    if (!_spriteRenderer) return;
    KillTweens(_spriteRenderer);
    _selectedShowObject->SetActive(false);
}

void SelectedComponent::OnDestroying() {
    if (_selectedShowObject) _selectedShowObject->DestroyNow();
}

}  // namespace Game

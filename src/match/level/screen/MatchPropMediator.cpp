/*
 * Fills the popup with the booster's icon, name and description, places a copy of its button where
 * the bar's button was, and passes taps on the background to the board's input. Outside the
 * tutorial it also lifts the board above the dark mask, by drawing the board's camera from a
 * widget inside the panel. Closing the view has to undo this, so the lift and its reversal depend
 * on the same stored tutorial flag.
 */
#include "match/level/screen/MatchPropMediator.h"

#include "config/EconomyTables.h"
#include "core/types/TutorialSource.h"
#include "engine/ui/Ui.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/level/screen/ScreenParts.h"
#include "match/specials/hints/MatchHintController.h"

namespace Game {
namespace {

/// The place of the lifted board among the panels: over the dark, and below tips and windows.
class LiftedBoard final : public UI::Widget {
    // The camera is drawn when the panel paints this widget, so the board takes the widget's place
    // in the panel's order.
    void Paint(const UI::Painting& painting) const override {
        if (const Ref<Camera>& camera = MatchOperationController::Instance().TopCamera) camera->Draw(painting.batch);
    }
};

/// Draws the board over the screen's dimmed panels, or at its usual place again.
void LiftBoard(bool lifted) {
    const MatchOperationController& flow = MatchOperationController::Instance();
    // The background layer is left out, so it stays under the dark while the pieces rise above it.
    flow.SetLayersToTopExceptBackground(lifted);
    if (flow.TopCamera) flow.TopCamera->SetEnabled(!lifted);  // by itself it draws over all panels
}

}  // namespace

void MatchPropMediator::SetData(int helpfulPropID, Vec2 propItemPosition) {
    _currentHelpfulPropID = helpfulPropID;
    _helpfulPropItemPosition = propItemPosition;
    SetDataComplete();
}

void MatchPropMediator::GetMediatorData() {
    // The answer is kept for the life of the view. If it were asked again on closing, an overlay
    // that came or went meanwhile could leave the board lifted, or lower one that never was.
    _isShowingBeginnerTutorial = TutorialOverlay::Find() != nullptr;
    Raise(GameEventType::Match_ShowMediatorLeftPin, false);
}

std::string MatchPropMediator::SetPackageName() const {
    return ScreenParts::Package;
}

void MatchPropMediator::GetUIElement() {
    Child("m_clickResponseBg")->OnClick().Set(Bind(this, &MatchPropMediator::OnClickBackgroundMask));
    Child("putAway")->OnClick().Set(Bind(this, [] {
        // Putting the booster away makes no move on the board, so the search for a hint is started
        // again here.
        Raise(GameEventType::Match_CloseMatchPropMediator);
        MatchHintController::Instance().StartCheckPotentialMatches();
    }));
    _matchHelpfulPropItem = MakeOwn<MatchHelpfulPropItem>();
    _matchHelpfulPropItem->SetComponent(Child<UI::Component>("m_helpfulPropItem"));
}

void MatchPropMediator::InitComplete() {
    // Without a row for the item, the icon and texts stay as the view has them.
    if (const auto item = ItemsCfgManager::Instance().GetConfigByID(_currentHelpfulPropID)) {
        Child<UI::Loader>("m_helpfulPropLoader")->SetAddress(ScreenParts::ItemIcon(item->id));
        Child<UI::Text>("m_helpfulPropTitleTxt")->SetText(item->itemName);
        Child<UI::Text>("m_helpfulPropDescTxt")->SetText(item->itemContent);
    }
    // The copy gets the position of the bar's button, so the booster seems to stay in its place
    // while the real button is hidden.
    _matchHelpfulPropItem->SetData(_currentHelpfulPropID, _helpfulPropItemPosition);
    Child("m_maskBg")->SetVisible(!_isShowingBeginnerTutorial);
    if (_isShowingBeginnerTutorial) return;
    const auto board = UI::Make<LiftedBoard>();
    PanelView->AddChild(board);
    // The board goes directly above the mask: with the mask at index 2 it gets index 3, and what
    // was above the mask stays above the board.
    PanelView->SetChildIndex(board, PanelView->ChildIndex(Child("m_maskBg")) + 1);
    LiftBoard(true);
}

void MatchPropMediator::OnDestoryView() {
    // In a tutorial the board was never lifted, so there is nothing to put back.
    if (!_isShowingBeginnerTutorial) LiftBoard(false);
    Raise(GameEventType::Match_ShowMediatorLeftPin, true);
    _matchHelpfulPropItem->OnDestoryComponent();
}

void MatchPropMediator::OnClickBackgroundMask() {
    // Something that was still in flight may have passed the level since the popup opened.
    if (MatchProxy::Find()->IsPassCurrentInstance()) {
        // The popup closes without using up the booster on a level that is already won.
        return Raise(GameEventType::Match_CloseMatchPropMediator);
    }
    MatchInput::Instance()->ClickElementInHelpfulPropMediator(_currentHelpfulPropID);
}

}  // namespace Game

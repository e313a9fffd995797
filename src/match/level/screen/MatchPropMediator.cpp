#include "match/level/screen/MatchPropMediator.h"

#include "config/EconomyTables.h"
#include "core/types/TutorialSource.h"
#include "engine/ui/Ui.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/level/screen/ScreenParts.h"

namespace Game {

void MatchPropMediator::SetData(int helpfulPropID, Vec2 propItemPosition) {
    _currentHelpfulPropID = helpfulPropID;
    _helpfulPropItemPosition = propItemPosition;
    SetDataComplete();
}

void MatchPropMediator::GetMediatorData() {
    _isShowingBeginnerTutorial = TutorialOverlay::Find() != nullptr;
    Raise(GameEventType::Match_ShowMediatorLeftPin, false);
}

std::string MatchPropMediator::SetPackageName() const {
    return ScreenParts::Package;
}

void MatchPropMediator::GetUIElement() {
    Child("m_clickResponseBg")->OnClick().Set(Bind(this, &MatchPropMediator::OnClickBackgroundMask));
    _matchHelpfulPropItem = MakeOwn<MatchHelpfulPropItem>();
    _matchHelpfulPropItem->SetComponent(Child<UI::Component>("m_helpfulPropItem"));
}

void MatchPropMediator::InitComplete() {
    if (const auto item = ItemsCfgManager::Instance().GetConfigByID(_currentHelpfulPropID)) {
        Child<UI::Loader>("m_helpfulPropLoader")->SetAddress(ScreenParts::ItemIcon(item->id));
        Child<UI::Text>("m_helpfulPropTitleTxt")->SetText(item->itemName);
        Child<UI::Text>("m_helpfulPropDescTxt")->SetText(item->itemContent);
    }
    _matchHelpfulPropItem->SetData(_currentHelpfulPropID, _helpfulPropItemPosition);
    Child("m_maskBg")->SetVisible(!_isShowingBeginnerTutorial);
    if (!_isShowingBeginnerTutorial) MatchOperationController::Instance().SetLayersToTopExceptBackground(true);
}

void MatchPropMediator::OnDestoryView() {
    if (!_isShowingBeginnerTutorial) MatchOperationController::Instance().SetLayersToTopExceptBackground(false);
    Raise(GameEventType::Match_ShowMediatorLeftPin, true);
    _matchHelpfulPropItem->OnDestoryComponent();
}

void MatchPropMediator::OnClickBackgroundMask() {
    // Something that was still in flight may have passed the level since the popup opened.
    if (MatchProxy::Find()->IsPassCurrentInstance()) {
        return Raise(GameEventType::Match_CloseMatchPropMediator);
    }
    MatchInput::Instance()->ClickElementInHelpfulPropMediator(_currentHelpfulPropID);
}

}  // namespace Game

/*
 * Shows what giving up a level costs and holds the player back once. ShowStakes fills the open
 * targets and the texts; ConfirmGivingUp then answers the exit buttons, first with a warning and
 * false, after that with true. HideWarning takes the warning back, so that the next press warns
 * again. When the view goes, the target rows and the clothes' package go with it.
 */
#include "match/level/popups/GiveUpPopup.h"

#include "core/ui/CommonMethods.h"
#include "engine/ui/List.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

constexpr int TargetsLeftTextId = 7010225;
constexpr int LostClothesTextId = 7010275;

}  // namespace

void GiveUpPopup::ShowStakes(int lostPowerTextId, std::initializer_list<const char*> lostPowerMarks) {
    const auto stakes = Stakes();
    const auto say = [&](const char* text, int id) {
        RequireChild<UI::Text>(stakes, text)->SetText(CommonMethods::ClientString(id));
    };
    targets_.Show(RequireChild<UI::List>(stakes, "m_targetList"), _matchProxy->CurrentCollectionDict(),
                  /*bShowTickImg=*/false);
    say("m_targetLeftDescTxt", TargetsLeftTextId);
    say("m_lostClothTxt", LostClothesTextId);
    SetCaption("m_clothRewardExitBtn", ExitTextId);
    SetCaption("m_clothRewardcancelBtn", CancelTextId);

    const bool costsPower = PlayerResourceInfo::UnLimitPowerTime() <= 0;
    say("m_lostPowerTxt", costsPower ? lostPowerTextId : StartOverTextId);
    for (const char* mark : lostPowerMarks) Child(mark)->SetVisible(costsPower);
}

bool GiveUpPopup::ConfirmGivingUp(ClothesPictures::Size clothesSize) {
    // A level that has been passed can no longer be given up: the press neither warns nor
    // confirms.
    if (_matchProxy->IsPassCurrentInstance()) return false;
    // Reads and sets in one go: the first press finds false and goes on to the warning, the next
    // one returns here.
    if (std::exchange(_isDetainmentPoped, true)) return true;

    UI::Play(PanelView->GetTransition("m_showTipsTrans"));
    UI::Play(Stakes()->GetTransition("warn"));
    if (_matchProxy->Rewards().IsShowClothReward()) {
        RequireChild<UI::Loader>(Stakes(), "m_lostClothLoader")
            ->SetAddress(clothes_.AddressOf(_matchProxy->Rewards().GetShowClothRewardID(), clothesSize));
        ShowPage("ShowClothReward");
    } else {
        ShowPage("ShowTips");
    }
    return false;
}

void GiveUpPopup::HideWarning() {
    _isDetainmentPoped = false;
    ShowPage("Normal");
}

// The panel and its stakes have a controller each, and both must know the page by the same name.
void GiveUpPopup::ShowPage(std::string_view page) const {
    PanelView->GetController("m_lostPowerTipsCtrl")->SetPage(page);
    Stakes()->GetController("shows")->SetPage(page);
}

void GiveUpPopup::OnDestoryView() {
    targets_.Clear();
    clothes_.Release();
}

}  // namespace Game

#pragma once

#include <initializer_list>

#include "match/level/popups/ClothesPictures.h"
#include "match/level/popups/LevelPopup.h"
#include "match/level/popups/TargetRows.h"

namespace Game {

/// The base of the two popups in which a level can be given up. They list the targets that are still open and ask
/// twice: the first press only shows what would be lost, a power or the level's clothes.
class GiveUpPopup : public LevelPopup {
public:
    void GetMediatorData() override { SetDataComplete(); }
    void OnDestoryView() override;

protected:
    static constexpr int ExitTextId = 7010001;
    static constexpr int CancelTextId = 7010007;
    static constexpr int StartOverTextId = 7010228;

    explicit GiveUpPopup(std::string name) : LevelPopup(std::move(name)) {}

    /// Fills the targets and the warnings. Unlimited power hides the marks of the loss, and changes its text.
    void ShowStakes(int lostPowerTextId, std::initializer_list<const char*> lostPowerMarks);
    /// False at the first call, which only shows the warning. What confirms it is `final` in the panel, so that no
    /// second click of a double click does.
    bool ConfirmGivingUp(ClothesPictures::Size clothesSize);
    void HideWarning();

private:
    Ref<UI::Component> Stakes() const { return Child<UI::Component>("stakes"); }
    void ShowPage(std::string_view page) const;

    bool _isDetainmentPoped = false;
    TargetRows targets_;
    ClothesPictures clothes_;
};

}  // namespace Game

#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "match/level/popups/ClothesPictures.h"
#include "match/level/popups/LevelPopup.h"
#include "match/level/popups/MatchBombPropItem.h"
#include "match/level/popups/TargetRows.h"
#include "services/AdOffer.h"

namespace Engine {
class Skeleton;
}

namespace Game {

/// The popup before a level, and before its replay: targets, helpers, the first-pass reward with the win streak, and
/// an ad for a helper. The first accepted start, finished ad or close decides; it then hides, and the match module
/// removes it.
class MatchInfoMediator final : public LevelPopup {
public:
    static constexpr const char* NAME = "MatchInfoMediator";

    MatchInfoMediator() : LevelPopup(NAME) {}

    /// False, and a tip, when the player has passed the last level.
    static bool CheckHighestLevel();

    /// Also clears the choice of helpers.
    void SetData(MatchInfoType type);
    /// Hides it and calls back; only the first call counts.
    void OnDestroyViewSelf(Delegate<> callback);

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;
    /// "PropItem_1" is the second helper.
    Ref<UI::Widget> GetUIWidgetByName(std::string_view widgetName) const override;

private:
    // MatchInfoMediator.cpp
    void ReadAdOffer();
    void OnShown();
    bool StartTutorial() const;
    void WireButtons();
    void OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName);
    void EndHighlight();
    void OnUseBombPropItem(int selectedItemID, bool bUsed, bool bGuideUsed);
    bool IsChosen(int bombId) const;
    bool CheckPower() const;
    void OnWindowPanelClose(const std::string& windowName);
    void OnClickStartBtn();
    void OnClickAdBtn();
    void OnADPlayComplete(ADType type, int param);
    void OnEnterMatch();
    void ResetForReplay() const;
    void LogFirebaseOnMatchStart(const std::string& startType) const;
    void OnClickBgMask();

    // MatchInfoMediatorView.cpp
    void ShowStartTitle() const;
    void FillLists();
    void ShowFirstPassReward();
    void ShowWinStreakInfo(bool hard) const;
    void ShowAdInfo() const;

    MatchInfoType _curShowType = MatchInfoType::Normal;
    /// In the order in which they were chosen.
    std::vector<int> _selectedBombPropItems;
    bool _isGuideUsed = false;
    AdOffer _adItem;
    bool isDecided_ = false;
    bool _isClosing = false;
    bool _bShowingBeginnerTutorial = false;

    Ref<UI::Widget> _bgMask;
    std::shared_ptr<Skeleton> prizeGlow_;
    TargetRows targets_;
    std::vector<Own<MatchBombPropItem>> _matchBombPropItems;
    ClothesPictures clothes_;
    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include <vector>

#include "core/ui/popups/ClosedWindows.h"
#include "economy/reward/RewardItemView.h"
#include "engine/ui/Graph.h"
#include "engine/ui/Window.h"

namespace Game {

/// Celebrates rewards that have been granted already; it grants nothing itself. A chapter's rewards come out of their
/// box first. `PopupManager` opens one at a time, and disposes it when a tap has closed it.
class RewardWindow final : public UI::Window {
public:
    static constexpr const char* PACKAGE_NAME = "Pop_Reward";
    static constexpr const char* NAME = ClosedWindows::Reward;

    explicit RewardWindow(RewardShowType showType);

    /// `boxAnimStartPos` is a screen point. `onClose` runs in the teardown.
    void SetData(std::vector<RewardItem> items, Vec3 boxAnimStartPos, Delegate<> onClose);
    void OnDestroy();

private:
    void OnInit() override;
    void DoShowAnimation() override;
    void OnShown() override;
    void DoHideAnimation() override;

    void FlyBoxIn();
    void OpenBox();
    void ShowList();
    void OfferJump(int title, Delegate<> jump);
    /// False while it is still opening, or closing already.
    bool Close();
    void OnClosed();

    const RewardShowType _currentShowType;
    std::vector<RewardItem> _rewardData;
    std::vector<Own<RewardItemView>> _rewardViewList;
    Vec3 _boxAnimStartPos;
    Delegate<> _onClose;
    bool _canClickClose = false;
    std::string _assetPkgName;
    Ref<UI::Wrapper> box_;
};

}  // namespace Game

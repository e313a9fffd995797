#pragma once

#include <memory>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/ProgressBar.h"

namespace Game {

class Room;

/// The bar that slides in after each piece, fills and slides out again; the last time, it hands out the room's reward.
/// The room's panel owns it and binds it to its own view.
class FurnishProgressBarView final : public FairyItemBase {
public:
    static constexpr const char* NAME = "FurnishProgressBarView";

    void SetData(std::shared_ptr<Room> room);
    /// From a placement until the bar has hidden again.
    bool Resulting() const { return resulting_; }
    /// Grants and shows the room's reward, if that is due.
    static void GetReward(Room& room);

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestory() override;

private:
    using Step = void (FurnishProgressBarView::*)();

    void ShowCurrentRoomRewardInfo();
    void OnPlaceFurnitureComplete(int roomId, int furnitureId, int resId);
    /// A step of this round: a later placement begins the next one, and silences what is left of this.
    Delegate<> Then(Step step);
    void After(double seconds, Step step);
    void Show();
    void Fill();
    int Placed() const;
    void Linger();
    void Hide();
    void OnHidden();
    bool BeAddationFurnish(int furnishId) const;

    std::shared_ptr<Room> _curRoomData;
    int _currentFurnitureId = 0;
    int _hideTimer = 0;
    int round_ = 0;
    bool resulting_ = false;

    Ref<UI::ProgressBar> m_probar;
    Ref<UI::Widget> m_proBarMask;
    Subscriptions subscriptions_;
};

}  // namespace Game

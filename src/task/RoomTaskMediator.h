#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"

namespace Game {

class RoomTaskItem;

/// The panel of today's room tasks, over a room. The furnishing module opens and closes it.
class RoomTaskMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "RoomTaskMediator";

    RoomTaskMediator();
    ~RoomTaskMediator() override;

    int ConfigId() const override { return 8010005; }
    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void Refresh();
    void RenderRow(int item, Ref<UI::Component> row);
    void ShowRestTime();
    void OnClickClose();

    Ref<UI::Component> view_;
    std::vector<Own<RoomTaskItem>> rows_;
    int minuteTimer_ = 0;
    bool closing_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Game

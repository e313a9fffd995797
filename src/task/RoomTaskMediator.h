#pragma once

#include <map>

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

private:
    void Refresh();
    void RenderRow(int item, Ref<UI::Component> row);
    void ShowRestTime();
    void OnClickClose();

    Ref<UI::Component> view_;
    std::map<const UI::Widget*, Own<RoomTaskItem>> rows_;  ///< by the list's row, which may show any task
    Subscriptions subscriptions_;
};

}  // namespace Game

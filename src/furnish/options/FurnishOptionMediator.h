#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "furnish/FurnishPackage.h"
#include "furnish/options/FurnishOptionItemView.h"

namespace Game {

struct RoomFurnitureConfig;

/// Lists the looks of one piece. The room previews the selected one; submitting places it, or opens the purchase window
/// while the player does not own it. Only a restyling can be cancelled. It lies over the whole room, among the windows.
class FurnishOptionMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "FurnishOptionMediator";

    FurnishOptionMediator() : FairyBase(NAME) {}

    /// An open panel starts over with this piece.
    void SetData(int roomId, int furnishId, FurnishOpType opType);

    std::string SetPackageName() const override { return FurnishPackage; }
    std::string GetViewComponentName() const override { return NAME; }
    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void RenderOption(int index, const UI::List::Row& row);
    void OnOpened();
    void ShowCancelButton();
    void OnOptionClick(const UI::List::Row& row);
    void ShowPrice();
    void OnSubmitClick();
    void OnCancelClick();
    void OnFurnishBuyComplete(int id);

    int _roomId = 0;
    int _furnishId = 0;
    std::shared_ptr<const RoomFurnitureConfig> _config;
    FurnishOpType _curOPType = FurnishOpType::Create;
    std::vector<Own<FurnishOptionItemView>> _opViewList;
    Ref<FurnishOptionItemView> _currentItem;
    int _showTimer = 0;

    Ref<UI::List> m_optionList;
    Ref<UI::Button> m_btnSubmit, m_btnCancel;
    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include <memory>

#include "core/ui/FairyItemBase.h"

namespace Game {

class Room;
struct RoomFurnitureConfig;

/// The column `costType` of a piece.
enum class FurnitrueUnlockType { None = 0, Diamond = 1, AD = 2, Match = 3 };

/// The marker of a piece that can be placed: a frame round its spot, and a brush that opens the card with which it is
/// bought. `FurnishMarkers` owns it, until the piece is placed or the panel closes.
class FurnishItem final : public FairyItemBase {
public:
    void SetData(int roomId, std::shared_ptr<const Room> roomData, int furnitureId);
    int FurnitureId() const { return _curFurnitureId; }
    Ref<UI::Component> View() const { return _viewItem; }

    /// The piece's middle. Brush and card keep clear of the screen's edges; the frame stays on the piece.
    void SetPosition(float x, float y);
    /// Where the ticket trail is aimed from.
    Vec2 GetPosition() const;
    void HideFurnishInfo();
    /// Whether the card has only just come up.
    bool IsInfoNew() const;

    void GetUIElement() override;
    void InitComplete() override;
    /// Disposes the view too.
    void OnDestory() override;

private:
    void ShowFurnishInfo();
    void ShowGeneralRectFrame();
    void ShowSpecialFrame();
    void OnFurnishBtnClick(const UI::TouchContext& click);
    void OnInfoHidden();
    void OnInfoTouchBegin(const UI::TouchContext& touch);

    void OnFurnishExecute();
    bool IsLevelReached() const;
    void FurnishByFinishMatch();
    void FurnishByDiamond();
    void PlaceAfter(double seconds);
    void Start2PalaceFurniture();
    void NormalFurnish();

    int _roomId = 0;
    std::shared_ptr<const Room> _roomData;
    int _curFurnitureId = 0;
    std::shared_ptr<const RoomFurnitureConfig> _config;
    FurnitrueUnlockType _curType = FurnitrueUnlockType::None;
    bool _bfurnishExecute = false;  // paid, and waiting for the trail or for a free room
    bool _infoVisible = false;
    double infoShownAt_ = 0;
    int _timer = 0;
};

}  // namespace Game

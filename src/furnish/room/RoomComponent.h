#pragma once

#include <map>
#include <memory>

#include "core/events/Subscriptions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/Widget.h"

namespace Game {

class Room;
struct FurnitureChooseConfig;

/// How a piece appears when it is placed. A look's `EffectShow` comes before what its piece says.
enum class FurnitureShowType { AlwaysShow = 0, FadeIn = 1, FallDown = 2, EffectShow = 3 };

/// Runs the furniture of a room's scene object, on which the panel puts it: it shows the placed pieces in their looks,
/// lets new ones appear, previews styles and answers a long press. A piece is a child of "FurnitureRoot" that is named
/// by its id; its own children are its shadows.
class RoomComponent final : public Component {
public:
    static constexpr double LONG_PRESS_TIME = 1.5;
    static constexpr double TWINKLE_DURING = 0.5;
    static constexpr double TWINKLE_STEP = 0.4;

    /// Once. A long press counts only where nothing lies over `touchArea`.
    void InitRoom(int roomId, std::shared_ptr<const Room> roomData, const Ref<UI::Widget>& touchArea);
    void Switch2FurnishModel(bool beFurnishModel) { _beFurnishModle = beFurnishModel; }
    /// Where the piece rests, in the room's units; zero for one that the room lacks.
    Vec3 FurnitruePos(int furnitrueId) const;

private:
    struct Piece {
        int id = 0;
        Ref<SceneObject> object;
        Ref<SpriteRenderer> renderer;
        Vec3 place;
        /// The look's picture, of which it holds one use; none while it shows the authored one.
        std::shared_ptr<Sprite> loaded;
        Ref<SceneObject> effect;
        int _effFunitureTimer = 0;
    };

    void OnFrame() override;
    void OnDestroyed() override;

    void InitAllFurniture();
    Piece* FindPiece(int furnitureId);
    Ref<SceneObject> GetFurnituresRootNode() const;
    /// With its shadows and its box.
    static void SetPresent(const Piece& piece, bool present);
    void ShowAsSaved(Piece& piece);
    void LoadFurnitureRes(Piece& piece, int id);

    void PlaceFurnitureCompleteHandle(int roomId, int furnitureId, int furnitureResId);
    void ShowFurnitureAnima(const Piece& piece);
    void FurnitureFaceIn(const Piece& piece);
    void FurnitrueFallDown(const Piece& piece);
    void OnLanded(int furnitureId);
    void ShowArrival(const Piece& piece);
    void AnnounceAppearance();
    void LoadPrefebFurnitureRes(Piece& piece, const FurnitureChooseConfig& look);
    void OnEffectFurnitureShowComplete(int furnitureId);
    static void EndEffect(Piece& piece);

    void OnShowFurnishOption(int furnitureId, FurnishOpType type);
    void OnSwitchFurnishOptionView(int roomId, int furnitureId, int resId);
    void OnCancelOptionFurniture(int furnitureId);
    void OnCloseFurnishOptionMediator();
    void Twinkle();
    void ClearTwinkleTween();

    void OnLongPress();

    int RoomId = 0;
    std::shared_ptr<const Room> _room;
    std::map<int, Piece> _funitrueDict;
    Ref<UI::Widget> touchArea_;
    bool _beFurnishModle = false;
    int _curFurnitureId = 0;    // placed last
    int _currentOPtionFId = 0;  // previewed
    int _twinkleTimer = 0;
    double _timer = 0;               // seconds of the press
    bool _isInLongPressSign = true;  // the press has acted, or began before furnishing did
    Subscriptions subscriptions_;
};

}  // namespace Game

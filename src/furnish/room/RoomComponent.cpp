/*
 * Keeps the room's sprites in line with the save, and lets placements and previews depart from it
 * for a while. InitRoom indexes the pieces by id, and event handlers and timers find them there. A
 * placement loads the look, then either shows the piece at once with its animation or hides it
 * until an effect has played. A preview borrows one piece at a time, held in _currentOPtionFId; it
 * ends in a placement or in a return through ShowAsSaved. OnFrame separately turns a long press
 * into a request to change a piece.
 */
#include "furnish/room/RoomComponent.h"

#include "config/FurnishTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/resources/ObjectManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/TimeHelper.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/input/Input.h"
#include "engine/scene/Box.h"
#include "engine/scene/CameraStack.h"
#include "engine/text/ParseInteger.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Root.h"
#include "furnish/Room.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = RoomComponent;

constexpr Color _targetColor{0.8f, 0.8f, 0.8f, 1};
constexpr double FadeSeconds = 1;
/// The size of the piece that the flash of an arrival is drawn for.
constexpr float ArrivalSize = 2.5f;

}  // namespace

void RoomComponent::InitRoom(int roomId, std::shared_ptr<const Room> roomData, const Ref<UI::Widget>& touchArea) {
    RoomId = roomId;
    _room = std::move(roomData);
    touchArea_ = touchArea;
    // Needs _room, which ShowAsSaved reads. The subscriptions follow, so that no event meets an
    // unfilled dictionary.
    InitAllFurniture();
    subscriptions_.Add(Event::Furnish_PlaceFurnitureComplete, Bind(this, &Self::PlaceFurnitureCompleteHandle));
    subscriptions_.Add(Event::Furnish_SwitchFurnishOptionShow, Bind(this, &Self::OnSwitchFurnishOptionView));
    subscriptions_.Add(Event::Furnish_BuildFurnishOptionMediator, Bind(this, &Self::OnShowFurnishOption));
    subscriptions_.Add(Event::Furnish_CloseFurnishOptionMediator, Bind(this, &Self::OnCloseFurnishOptionMediator));
    subscriptions_.Add(Event::Furnish_CancelOptionFurniture, Bind(this, &Self::OnCancelOptionFurniture));
}

void RoomComponent::OnDestroyed() {
    subscriptions_.RemoveAll();
    TimeHelper::CancelTimer(_twinkleTimer);
    for (auto& [id, piece] : _funitrueDict) {
        EndEffect(piece);
        // Only pictures loaded here are given back; a piece that still shows its authored one has
        // none to release.
        if (piece.loaded) ResourceManager::Instance().ReleaseResource(piece.loaded, /*bDestroy=*/true);
    }
    _funitrueDict.clear();
}

// The pieces.

void RoomComponent::InitAllFurniture() {
    const Ref<SceneObject> root = GetFurnituresRootNode();
    if (!root) return Console::Error("The room {} has no FurnitureRoot", RoomId);
    for (const auto& object : root->Children()) {
        // A child named "1010004" becomes that piece, while a name that is no number gives 0 and
        // is skipped. So 0 is never a key, and can stand for "no piece" elsewhere.
        const int id = ParseInteger(object->Name()).value_or(0);
        const auto renderer = object->Find<SpriteRenderer>();
        if (id == 0 || !renderer) continue;
        ShowAsSaved(
            _funitrueDict[id] = {.id = id, .object = object, .renderer = renderer, .place = object->LocalPosition()});
    }
}

Ref<SceneObject> RoomComponent::GetFurnituresRootNode() const {
    return Owner().Descendant("FurnitureRoot");
}

RoomComponent::Piece* RoomComponent::FindPiece(int furnitureId) {
    const auto found = _funitrueDict.find(furnitureId);
    return found == _funitrueDict.end() ? nullptr : &found->second;
}

Vec3 RoomComponent::FurnitruePos(int furnitrueId) const {
    const auto found = _funitrueDict.find(furnitrueId);
    return found == _funitrueDict.end() ? Vec3() : found->second.place;
}

void RoomComponent::SetPresent(const Piece& piece, bool present) {
    piece.renderer->SetShown(present);
    for (const auto& shadow : piece.object->Children()) shadow->SetActive(present);
    if (const auto box = piece.object->Find<Box>()) box->SetEnabled(present);
}

void RoomComponent::ShowAsSaved(Piece& piece) {
    // Without a saved option the picture stays as it was loaded last. For a piece that is not
    // placed this does not show, since SetPresent hides it.
    if (const auto option = _room->OptionOf(piece.id)) LoadFurnitureRes(piece, option->ResId);
    SetPresent(piece, _room->HadPalaceFurniture(piece.id));
}

void RoomComponent::LoadFurnitureRes(Piece& piece, int id) {
    const auto look = FurnitureChooseCfgManager::Instance().GetConfigByID(id);
    if (!look) return;
    ResourceManager& resources = ResourceManager::Instance();
    const auto sprite = resources.LoadResource<Sprite>(
        fmt::format("{}{}/{}.png", SysPathDefine::FURNISH_SPRES_ROOT_PATH, _room->RoomCfg->roomRes, look->picRes));
    if (!sprite) return;
    piece.renderer->SetSprite(sprite);
    // The earlier picture goes only after the renderer has its new one. If both are the same
    // resource, its new use is taken before the old is returned. A failed lookup or load returns
    // above and leaves the present picture in place.
    if (const auto earlier = std::exchange(piece.loaded, sprite)) resources.ReleaseResource(earlier, /*bDestroy=*/true);
}

// Placing.

void RoomComponent::PlaceFurnitureCompleteHandle(int roomId, int furnitureId, int furnitureResId) {
    Piece* piece = roomId == RoomId ? FindPiece(furnitureId) : nullptr;
    if (!piece) return;
    _curFurnitureId = furnitureId;
    // Placing the previewed piece ends the preview without restoring the saved look. It also
    // zeroes _currentOPtionFId, so closing the options afterwards finds nothing to undo.
    if (_currentOPtionFId == furnitureId) ClearTwinkleTween();
    // An effect left from an earlier placement of this piece would otherwise reveal it on the old
    // timer.
    EndEffect(*piece);
    LoadFurnitureRes(*piece, furnitureResId);

    const auto look = FurnitureChooseCfgManager::Instance().GetConfigByID(furnitureResId);
    if (look && static_cast<FurnitureShowType>(look->showType) == FurnitureShowType::EffectShow) {
        return LoadPrefebFurnitureRes(*piece, *look);
    }
    SetPresent(*piece, true);
    ShowFurnitureAnima(*piece);
}

void RoomComponent::ShowFurnitureAnima(const Piece& piece) {
    const auto row = RoomFurnitureCfgManager::Instance().GetConfigByID(piece.id);
    const auto type = row ? static_cast<FurnitureShowType>(row->showType) : FurnitureShowType::AlwaysShow;
    // A falling piece gets its flash and sound from OnLanded, so it leaves early; the other kinds
    // get them at once. Only fading and falling pieces raise Furnish_ShowFurnitureAnimaComplete.
    if (type == FurnitureShowType::FallDown) return FurnitrueFallDown(piece);
    if (type == FurnitureShowType::FadeIn) FurnitureFaceIn(piece);
    ShowArrival(piece);
}

void RoomComponent::FurnitureFaceIn(const Piece& piece) {
    // SetPresent has already shown the piece, so it has to turn transparent before the fade
    // begins.
    piece.renderer->SetAlpha(0);
    TweenAlpha(piece.renderer, 1, FadeSeconds).OnComplete(Bind(this, &Self::AnnounceAppearance));
}

void RoomComponent::FurnitrueFallDown(const Piece& piece) {
    const auto moveTo = [&](float height, double seconds) {
        return TweenPosition(piece.object, Axis::Y, piece.place.y + height, seconds, TweenSpace::Local);
    };
    // An earlier fall must not pull at the piece as well. Heights count from the resting place,
    // not from where the piece is now: at rest height 1 it starts at 1.3, drops to 0.95, rises to
    // 1.02 and settles at 1, all in 0.6 seconds. OnLanded runs after the first 0.3, at the lowest
    // point.
    KillTweens(PlacementOf(piece.object));
    piece.object->SetLocalPosition(piece.place + Vec3(0, 0.3f, 0));
    Sequence(PlacementOf(piece.object))
        .Append(moveTo(-0.05f, 0.3).OnComplete(Bind(this, &Self::OnLanded, piece.id)))
        .Append(moveTo(0.02f, 0.15))
        .Append(moveTo(0, 0.15));
}

void RoomComponent::OnLanded(int furnitureId) {
    // The lookup throws on an unknown id, but the id comes from an indexed piece, and pieces leave
    // the dictionary only on destruction.
    ShowArrival(_funitrueDict.at(furnitureId));
    AnnounceAppearance();
}

void RoomComponent::ShowArrival(const Piece& piece) {
    AudioManager::Instance().Effect().Play("furniture_arrive");
    const Ref<SceneObject> flash = Owner().Descendant("Arrival");
    const auto box = piece.object->Find<Box>();
    if (!flash || !box) return;
    // The mean of the box's sides sets the scale: a box of 6 by 4 gives 5 / 2.5 = 2. A piece
    // without a box gets the sound but no flash.
    const float scale = (box->Size().x + box->Size().y) / 2 / ArrivalSize;
    flash->SetLocalPosition(piece.place);
    flash->SetLocalScale({scale, scale, 1});
    flash->Find<ParticleEmitter>()->Play();
}

void RoomComponent::AnnounceAppearance() {
    Raise(Event::Furnish_ShowFurnitureAnimaComplete, _curFurnitureId);
}

void RoomComponent::LoadPrefebFurnitureRes(Piece& piece, const FurnitureChooseConfig& look) {
    piece.effect = ObjectManager::Instance().InstantiateObject(
        fmt::format(SysPathDefine::FURNITURE_TEMPLETE_PATH, _room->RoomCfg->roomRes, look.placeEff));
    // While the effect plays, the piece is hidden; if the effect could not be created, the piece
    // appears right away, without sound or flash.
    SetPresent(piece, !piece.effect);
    if (!piece.effect) return;

    AudioManager::Instance().Effect().Play("furniture_gather");
    piece.effect->SetParent(GetFurnituresRootNode(), Keep::Local);
    piece.effect->SetLocalPosition({});
    float seconds = 0;
    for (const auto& emitter : piece.effect->FindAllBelow<ParticleEmitter>()) {
        // Adding the piece's order keeps the emitters' order among themselves: 2 on a piece at 30
        // becomes 32.
        emitter->SetSortingOrder(emitter->SortingOrder() + piece.renderer->SortingOrder());
        // The longest emitter decides when the piece appears: 0.8 and 1.2 give 1.2 seconds.
        seconds = std::max(seconds, emitter->Duration());
    }
    piece._effFunitureTimer =
        TimeHelper::AddTimer(Bind(this, &Self::OnEffectFurnitureShowComplete, piece.id), seconds, TimeUnit::Second, 1);
}

void RoomComponent::OnEffectFurnitureShowComplete(int furnitureId) {
    Piece& piece = _funitrueDict.at(furnitureId);
    EndEffect(piece);
    SetPresent(piece, true);
    ShowArrival(piece);
}

void RoomComponent::EndEffect(Piece& piece) {
    // Both handles are emptied as they are read, so a second call cannot release the effect twice.
    TimeHelper::CancelTimer(std::exchange(piece._effFunitureTimer, 0));
    if (const auto effect = std::exchange(piece.effect, nullptr)) {
        ObjectManager::Instance().ReleaseObject(effect, /*destoryCache=*/true);
    }
}

// Previews. However one ends without placing, the piece goes back to what the save says.

void RoomComponent::OnShowFurnishOption(int /*furnitureId*/, FurnishOpType /*type*/) {
    OnCancelOptionFurniture(_currentOPtionFId);
}

void RoomComponent::OnCloseFurnishOptionMediator() {
    OnCancelOptionFurniture(_currentOPtionFId);
}

void RoomComponent::OnCancelOptionFurniture(int furnitureId) {
    // Zero means that nothing is previewed, and a cancel for another piece is ignored. The id
    // arrives by value, so it survives ClearTwinkleTween, which zeroes the member.
    if (furnitureId == 0 || furnitureId != _currentOPtionFId) return;
    ClearTwinkleTween();
    ShowAsSaved(_funitrueDict.at(furnitureId));
}

void RoomComponent::OnSwitchFurnishOptionView(int roomId, int furnitureId, int resId) {
    Piece* piece = roomId == RoomId && resId != 0 ? FindPiece(furnitureId) : nullptr;
    if (!piece) return;
    // Another style of the same piece only stops the twinkle, as its picture is replaced just
    // below; a different piece first gets its saved look back.
    furnitureId == _currentOPtionFId ? ClearTwinkleTween() : OnCancelOptionFurniture(_currentOPtionFId);
    _currentOPtionFId = furnitureId;
    LoadFurnitureRes(*piece, resId);
    SetPresent(*piece, true);
    Twinkle();
    // The period is 2 * 0.5 + 0.4 = 1.4 seconds: darken, brighten, rest. The timer first fires
    // after a whole period, hence the direct call above.
    _twinkleTimer =
        TimeHelper::AddTimer(Bind(this, &Self::Twinkle), 2 * TWINKLE_DURING + TWINKLE_STEP, TimeUnit::Second, 0);
}

void RoomComponent::Twinkle() {
    const Ref<SpriteRenderer> renderer = _funitrueDict.at(_currentOPtionFId).renderer;
    KillTweens(renderer);
    Sequence(renderer)
        .Append(TweenColor(renderer, _targetColor, TWINKLE_DURING))
        .Append(TweenColor(renderer, Color(), TWINKLE_DURING));
}

void RoomComponent::ClearTwinkleTween() {
    TimeHelper::CancelTimer(std::exchange(_twinkleTimer, 0));
    // Needs a running preview, as the lookup throws for 0; each caller checks this first. The
    // colour is reset because a killed tween can stop halfway.
    const Ref<SpriteRenderer> renderer = _funitrueDict.at(std::exchange(_currentOPtionFId, 0)).renderer;
    KillTweens(renderer);
    renderer->SetColor(Color());
}

// The long press.

void RoomComponent::OnFrame() {
    if (!_beFurnishModle) return;
    if (Input::PointerWentDown()) {
        _timer = 0;
        _isInLongPressSign = false;
    }
    if (!Input::IsPointerHeld() || _isInLongPressSign) return;
    _timer += Clock::FrameSeconds;
    // Setting the sign makes a press act once at most. The tolerance accepts a sum of frame times
    // that rounding leaves just below 1.5.
    _isInLongPressSign = _timer + Clock::Tolerance >= LONG_PRESS_TIME;
    if (_isInLongPressSign) OnLongPress();
}

void RoomComponent::OnLongPress() {
    const Vec2 pointer = Input::PointerPosition();
    // The touch area itself has to be the topmost widget, so a press on a button or marker above
    // it does not count.
    if (UI::Root::Instance().ObjectAt(UI::ScreenToGlobal(pointer)) != touchArea_) return;
    const Ref<SceneObject> hit = Picking::BodyAt(CameraStack::UICamera(), pointer);
    const int id = hit ? ParseInteger(hit->Name()).value_or(0) : 0;
    const auto piece = RoomFurnitureCfgManager::Instance().GetConfigByID(id);
    // A piece with a single look leaves nothing to choose, so pressing it raises no event.
    const bool hasChoice = piece && piece->resId.size() > 1;
    if (hasChoice && _room->HadPalaceFurniture(id))
        Raise(Event::Furnish_BuildFurnishOptionMediator, id, FurnishOpType::Change);
}

}  // namespace Game

/*
 * Sends a trail or an icon from one point to another along a curve and reports its arrival.
 * `MoveIconWithBezierCurve` places the object and packs all that the later stages need into a
 * shared `Flight`; a timer then calls `StartMove`, whose tween ends in `Arrive`, while a second
 * timer plays the sound of flying. Each of these stages first checks whether the flight was
 * abandoned. The table of targets is separate: callers look up a counter there and pass its
 * position themselves.
 */
#include "core/ui/ResourceEffectManager.h"

#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/time/TimeHelper.h"
#include "core/ui/FairyItemBase.h"
#include "core/ui/LentEffect.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Root.h"
#include "engine/ui/WidgetTweens.h"

namespace Game {
namespace {

constexpr double MoveDelay = 0.05;
constexpr double FlySoundDelay = 0.5;

// The holder is returned even when the effect can't be lent, so the flight still runs, with its
// sounds and callback, but shows no trail.
Ref<UI::Widget> MakeTrail(const char* path, Vec2 scale) {
    const Ref<UI::Graph> holder = UI::Make<UI::Graph>();
    if (const Ref<UI::Wrapper> wrapper = ShowLentEffect(path, holder)) wrapper->SetScale(scale);
    return holder;
}

Ref<UI::Widget> MakeFlyingObject(ResourceType type, Vec2 size, Vec2 scale) {
    if (type == ResourceType::Gold) return MakeTrail(SysPathDefine::UI_GOLD_EFFECT, scale);
    if (type == ResourceType::Yurbel) return MakeTrail(SysPathDefine::UI_TASK_YURBEL_EFFECT, scale);
    const Ref<UI::Loader> icon = UI::Make<UI::Loader>();
    icon->SetSize(size);
    icon->SetAddress(FairyItemBase::GetCommonResIcon(type));
    return icon;
}

}  // namespace

/// One flight, kept by its own timers and its tween.
struct ResourceEffectManager::Flight {
    // After arrival a missing object is no longer a sign of abandonment. A flight of 0.3 s arrives
    // at about 0.35 s and may dispose its object, yet the flying sound due at 0.5 s still plays.
    bool IsAbandoned() const { return !arrived && (!object || !parent); }
    // Joins prefix and moment to the name of the sound: "gold" and "_out" give "gold_out".
    void PlaySound(const char* moment) const { AudioManager::Instance().Effect().Play(soundPrefix + moment); }

    std::string soundPrefix;
    Ref<UI::Widget> object;
    Ref<UI::Component> parent;
    CurvePath path;
    double duration;
    Ease ease;
    bool removeAtEnd;
    Delegate<> callback;
    bool arrived = false;
};

// The match is exact, including case; other text gives no value, which differs from `None`.
std::optional<ResourcesLocationType> ParseResourcesLocationType(std::string_view text) {
    if (text == "None" || text == "0") return ResourcesLocationType::None;
    if (text == "MainViewMediator" || text == "1") return ResourcesLocationType::MainViewMediator;
    return std::nullopt;
}

void ResourceEffectManager::SetObjToResourcesLocationDic(ResourcesLocationType locationType, ResourceType resourceType,
                                                         const Ref<UI::Widget>& component) {
    ResourcesObjDic[locationType][resourceType] = component;
}

Ref<UI::Widget> ResourceEffectManager::GetObjFromResourcesLocationDic(ResourcesLocationType locationType,
                                                                      ResourceType resourceType) const {
    const auto location = ResourcesObjDic.find(locationType);
    if (location == ResourcesObjDic.end()) return {};
    const auto target = location->second.find(resourceType);
    return target == location->second.end() ? nullptr : target->second;
}

void ResourceEffectManager::RemoveResouceDicFromResourceLocationDic(ResourcesLocationType locationType) {
    ResourcesObjDic.erase(locationType);
}

Ref<UI::Widget> ResourceEffectManager::MoveIconWithBezierCurve(ResourceType type, Vec2 size, Vec2 startPos, Vec2 endPos,
                                                               float middle_offset, float outSide_offset,
                                                               const Ref<UI::Component>& parent, double duration,
                                                               Ease easeType, bool destroyOnComplete,
                                                               Delegate<> callback, int sotringoder, Vec2 scale) {
    // Without a parent nothing starts: no sound is played and `callback` does not run.
    if (!parent) return {};
    // Both points are converted before the control point is worked out, so the whole curve is in
    // the root's coordinates.
    const Vec2 start = UI::Root::Instance().GlobalToLocal(startPos);
    const Vec2 end = UI::Root::Instance().GlobalToLocal(endPos);
    const Vec2 control = CaculateBezierControlPoint(start, end, middle_offset, outSide_offset);

    const Ref<UI::Widget> object = MakeFlyingObject(type, size, scale);
    parent->AddChild(object);
    object->SetSortingOrder(sotringoder);
    object->SetPosition(start);

    const auto flight = std::make_shared<Flight>(Flight{
        .soundPrefix = type == ResourceType::Gold ? "gold" : "flower",
        .object = object,
        .parent = parent,
        .path = CurvePath({{start, control}, {end, {}}}),
        .duration = duration,
        .ease = easeType,
        .removeAtEnd = destroyOnComplete,
        .callback = std::move(callback),
    });
    flight->PlaySound("_out");
    // Both delays count from now and each timer fires once. The timers and the tween share the
    // `Flight`, which lives until the last of them lets go of it.
    TimeHelper::AddTimer(Bind(this, &ResourceEffectManager::PlayFlySound, flight), FlySoundDelay, TimeUnit::Second, 1);
    TimeHelper::AddTimer(Bind(this, &ResourceEffectManager::StartMove, flight), MoveDelay, TimeUnit::Second, 1);
    return object;
}

// The object or its parent may have been disposed during the delay, so this is checked before the
// tween is made.
void ResourceEffectManager::StartMove(const FlightState& flight) {
    if (flight->IsAbandoned()) return;
    UI::TweenAlong(flight->object, flight->path, flight->duration)
        .WithEase(flight->ease)
        .OnComplete(Bind(this, &ResourceEffectManager::Arrive, flight));
}

void ResourceEffectManager::PlayFlySound(const FlightState& flight) {
    if (!flight->IsAbandoned()) flight->PlaySound("_fly");
}

void ResourceEffectManager::Arrive(const FlightState& flight) {
    if (flight->IsAbandoned()) return;
    // Set before the object is disposed, or `IsAbandoned` would silence a flying sound that is
    // still due. The callback runs last, when a removable object is already gone.
    flight->arrived = true;
    flight->PlaySound("_in");
    if (flight->removeAtEnd) flight->object->Dispose();
    flight->callback();
}

// From (0, 0) to (100, 0) with offsets 0.5 and 0.2 the way is (100, 0) and the normal (0, -100),
// which points up, so the answer is (50, 0) + (0, -20) = (50, -20).
Vec2 ResourceEffectManager::CaculateBezierControlPoint(Vec2 startPos, Vec2 endPos, float middle_offset,
                                                       float outSide_offset) {
    const Vec2 way = endPos - startPos;
    // Both normals are as long as the way. The one that points up is wanted, and of two level ones the left.
    const Vec2 normal{way.y, -way.x};
    // Makes the bow independent of the direction: the way (-100, 0) has the normal (0, 100), which
    // is negated and points up again. For the vertical way (0, 100) the normal (100, 0) is negated
    // to point left.
    const bool pointsUpOrLeft = normal.y < 0 || (normal.y == 0 && normal.x < 0);
    return startPos + way * middle_offset + (pointsUpOrLeft ? normal : -normal) * outSide_offset;
}

}  // namespace Game

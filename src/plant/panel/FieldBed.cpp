/*
 * Shows the nursery's fields and turns a drag between them into a merge request. The constructor
 * wraps the group's numbered children in views and listens to touches on the whole group. A touch
 * on a crop picks it up, the first move hides it and shows its picture under the finger, and the
 * release either raises Plant_FieldCropCompound or lets go. The proxy decides on the merge, and
 * its answer, heard through OnCompoundResultUpdate, ends the drag.
 */
#include "plant/panel/FieldBed.h"

#include <algorithm>

#include "core/audio/AudioManager.h"
#include "core/defines/SysConfigDefine.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Root.h"
#include "plant/PlantHelper.h"
#include "plant/PlantPackage.h"
#include "plant/PlantProxy.h"

namespace Game {

FieldBed::FieldBed(const Ref<UI::Component>& fieldGroup, Ref<UI::Loader> agent, Delegate<> onMergeAsked)
    : agent_(std::move(agent)), onMergeAsked_(std::move(onMergeAsked)) {
    InitFields(fieldGroup);
    fieldGroup->OnTouchBegin().Set(Bind(this, &FieldBed::OnThisTouchBegin));
    fieldGroup->OnTouchMove().Set(Bind(this, &FieldBed::OnThisTouchMove));
    fieldGroup->OnTouchEnd().Set(Bind(this, &FieldBed::OnThisTouchEnd));
    subscriptions_.Add(GameEventType::Plant_FieldInfoUpdate, Bind(this, &FieldBed::OnFieldInfoUpdate));
    subscriptions_.Add(GameEventType::Plant_UpdateFieldCropCompoundInfo, Bind(this, &FieldBed::OnCompoundResultUpdate));
}

void FieldBed::OnDestroying() {
    subscriptions_.RemoveAll();
    CommonMethods::ClearViewList(_fields);
}

void FieldBed::InitFields(const Ref<UI::Component>& fieldGroup) {
    const Ref<PlantProxy> plants = PlantProxy::Find();
    for (int id = 1; id <= SysConfigDefine::PlantFieldsCount; ++id) {
        const auto component = fieldGroup->Child<UI::Component>("field_" + std::to_string(id));
        if (!component) continue;
        // PlantHelper needs the component before the first touch, because FieldAt looks up the
        // nearest field there.
        PlantHelper::AddFieldCom(id, component);
        const auto& field = _fields.emplace_back(MakeOwn<FieldViewItem>());
        field->SetComponent(component);
        field->SetData(id, plants->FindField(id), plants->PlantLevel);
    }
}

Ref<FieldViewItem> FieldBed::FieldWithId(int id) const {
    const auto field = std::ranges::find_if(_fields, [&](const auto& view) { return view->FieldId() == id; });
    return field == _fields.end() ? nullptr : Ref<FieldViewItem>(*field);
}

// The nearest field counts even where something lies over it; its corners are further away than that reaches.
Ref<FieldViewItem> FieldBed::FieldAt(const UI::TouchContext& touch) const {
    const Vec2 point = UI::Root::Instance().GlobalToLocal(touch.position);
    if (const int nearest = PlantHelper::GetNearestFiledIdByPos(point)) return FieldWithId(nearest);
    const auto field = std::ranges::find_if(_fields, [&](const auto& view) { return view->Holds(touch.hit); });
    return field == _fields.end() ? nullptr : Ref<FieldViewItem>(*field);
}

void FieldBed::OnFieldInfoUpdate(int fieldId, FieldInfoUpdateType type) {
    if (const auto field = FieldWithId(fieldId)) field->FieldShowUpdate(type);
}

void FieldBed::OnThisTouchBegin(const UI::TouchContext& touch) {
    const Ref<FieldViewItem> field = FieldAt(touch);
    // While one crop is held, a second finger cannot pick up another; an empty field has nothing
    // to drag.
    if (_compoundFieldViewItem || !field || field->Level() == 0) return;
    touch.Capture();
    _compoundFieldViewItem = field;
    finger_ = touch.finger;
    _isDragging = false;
}

void FieldBed::OnThisTouchMove(const UI::TouchContext& touch) {
    const Ref<FieldViewItem> source = _compoundFieldViewItem;
    if (!source || touch.finger != finger_) return;
    // True just on the first move, so a tap without movement leaves the picture and the fruit as
    // they are.
    if (!std::exchange(_isDragging, true)) {
        AudioManager::Instance().Effect().Play("ui_click");
        agent_->SetAddress(CropIcon(source->Level()));
        source->SetFruitVisible(false);
    }
    // The loader is placed relative to its parent, so the touch is converted to the parent's space
    // and not its own.
    agent_->SetPosition(agent_->Parent()->GlobalToLocal(touch.position));
    const Ref<FieldViewItem> below = FieldAt(touch);
    HideFieldLightExcept(source, below && below->Level() == source->Level() ? below : nullptr);
}

void FieldBed::OnThisTouchEnd(const UI::TouchContext& touch) {
    if (!_compoundFieldViewItem || touch.finger != finger_) return;
    const Ref<FieldViewItem> source = _compoundFieldViewItem, target = FieldAt(touch);
    // At 0 there is no limit; otherwise a crop from another field can be dragged, but its release
    // asks for no merge.
    const bool isAllowed = _firstCompoundFieldId == 0 || _firstCompoundFieldId == source->FieldId();
    if (!isAllowed || !target || target == source || target->Level() == 0) return LetGo();
    // Levels are not compared here, because the proxy refuses an unequal pair and announces that
    // too. LetGo is left to that answer.
    Raise(GameEventType::Plant_FieldCropCompound, source->FieldId(), target->FieldId());
    onMergeAsked_();
}

// A crop that was not merged stands on its field again.
void FieldBed::LetGo() {
    // The held field is cleared as it is taken, so a second call finds no fruit to show again.
    if (const auto source = std::exchange(_compoundFieldViewItem, nullptr)) source->SetFruitVisible(true);
    agent_->Clear();
    HideFieldLightExcept(nullptr, nullptr);
}

void FieldBed::HideFieldLightExcept(const Ref<FieldViewItem>& source, const Ref<FieldViewItem>& target) const {
    // Given two nulls, no field matches and the lights go out.
    for (const Ref<FieldViewItem> field : _fields) field->SetFieldLight(field == source || field == target);
}

}  // namespace Game

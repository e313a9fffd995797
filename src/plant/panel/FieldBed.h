#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "engine/ui/Loader.h"
#include "plant/panel/FieldViewItem.h"

namespace Game {

/// The fields of the panel, and the drag that asks to merge two of their crops. The panel owns it.
class FieldBed final : public Object {
public:
    /// `agent` is the crop under the finger. `onMergeAsked` follows each request, whatever came of it.
    FieldBed(const Ref<UI::Component>& fieldGroup, Ref<UI::Loader> agent, Delegate<> onMergeAsked);

    /// For the tutorial: only this field's crop is dropped. 0 allows all.
    void AllowOnly(int fieldId) { _firstCompoundFieldId = fieldId; }

private:
    void OnDestroying() override;
    void InitFields(const Ref<UI::Component>& fieldGroup);
    Ref<FieldViewItem> FieldWithId(int id) const;
    Ref<FieldViewItem> FieldAt(const UI::TouchContext& touch) const;
    void OnFieldInfoUpdate(int fieldId, FieldInfoUpdateType type);

    void OnThisTouchBegin(const UI::TouchContext& touch);
    void OnThisTouchMove(const UI::TouchContext& touch);
    void OnThisTouchEnd(const UI::TouchContext& touch);
    void OnCompoundResultUpdate(bool /*merged*/) { LetGo(); }
    void LetGo();
    void HideFieldLightExcept(const Ref<FieldViewItem>& source, const Ref<FieldViewItem>& target) const;

    std::vector<Own<FieldViewItem>> _fields;
    Ref<UI::Loader> agent_;
    Delegate<> onMergeAsked_;
    Ref<FieldViewItem> _compoundFieldViewItem;  ///< whose crop a finger holds
    int finger_ = 0;
    bool _isDragging = false;
    int _firstCompoundFieldId = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game

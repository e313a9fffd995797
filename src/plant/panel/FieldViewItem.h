#pragma once

#include <memory>

#include "core/ui/FairyItemBase.h"
#include "plant/FieldData.h"

namespace Game {

/// The view of one field: its soil, its lock, its crop, and the effects of sowing, merging and harvest. The bed owns
/// it.
class FieldViewItem final : public FairyItemBase {
public:
    /// Without data it keeps its authored look and takes no part.
    void SetData(int id, std::shared_ptr<const FieldData> data, int plantLevel);
    void FieldShowUpdate(FieldInfoUpdateType type);

    int FieldId() const { return id_; }
    /// Of the crop that can be dragged from it; else 0.
    int Level() const { return _data && _data->Unlock ? _data->Level : 0; }
    bool Holds(const Ref<UI::Widget>& widget) const { return widget && widget->IsWithin(*_viewItem); }

    void SetFruitVisible(bool visible);
    void SetFieldLight(bool on);

    void GetUIElement() override;
    void InitComplete() override;

private:
    static bool CheckDarkLand(int id);
    void ShowPlantInfo();
    void ShowHarvest();
    void ShowEffect(const char* name, int childIndex);
    void OnFiledViewItemClick() const;

    int id_ = 0;
    int _plantLevel = 0;
    std::shared_ptr<const FieldData> _data;
};

}  // namespace Game

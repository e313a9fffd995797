#pragma once

#include "core/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graph.h"
#include "userdata/ClotheData.h"

namespace Game {

/// One card of the wardrobe's grid. While a piece that is not owned is chosen, the card says how to get it and offers
/// the way there. The panel keeps one for each row of its list, and hands it piece after piece.
class ClothesItem final : public Object {
public:
    explicit ClothesItem(const Ref<UI::Button>& row);

    void SetData(const ClotheData& data);

private:
    void OnChangeItemState();
    void SetGetWayBtn(bool isOffered);
    void OnClickGetWay() const;

    Ref<UI::Button> row_;
    Ref<UI::Wrapper> effect_;  // goes back when the row is disposed
    ClotheData _data;
};

}  // namespace Game

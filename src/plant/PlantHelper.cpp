/*
 * Maps field ids to their components for the current run and turns them into points of the UI
 * root. AddFieldCom fills the map; the lookups answer null, the origin or 0 when they find no
 * field.
 */
#include "plant/PlantHelper.h"

#include "engine/base/PerRun.h"

namespace Game {

void PlantHelper::AddFieldCom(int id, const Ref<UI::Component>& component) {
    PerRun<State>()._fieldComDict[id] = component;
}

Ref<UI::Component> PlantHelper::FieldComponent(int id) {
    const auto& fields = PerRun<State>()._fieldComDict;
    return fields.contains(id) ? fields.at(id) : nullptr;
}

Vec2 PlantHelper::GetLogicScreenPos(int id) {
    const Ref<UI::Component> field = FieldComponent(id);
    return field ? field->LocalToRoot({}) : Vec2();
}

Vec2 PlantHelper::FieldPos(int id) {
    const Ref<UI::Component> field = FieldComponent(id);
    return field ? field->LocalToRoot(Vec2{FIELD_VIEW_WIDTH, FIELD_VIEW_HEGHT} / 2) : Vec2();
}

int PlantHelper::GetNearestFiledIdByPos(Vec2 point) {
    int nearest = 0;
    float best = FIELD_VIEW_WIDTH / 2;
    for (const auto& [id, field] : PerRun<State>()._fieldComDict) {
        const float distance = (FieldPos(id) - point).Length();
        // With a reach of 72.5, a centre exactly that far away does not count; on a tie the lower
        // id, visited first, stays. An empty reference would be measured from the origin, so it is
        // skipped.
        if (!field || distance >= best) continue;
        nearest = id;
        best = distance;
    }
    return nearest;
}

}  // namespace Game

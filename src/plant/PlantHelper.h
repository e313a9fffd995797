#pragma once

#include <map>

#include "core/Prelude.h"
#include "engine/ui/Component.h"

namespace Game {

/// Where the nursery's fields are on the screen, for its panel and for the tutorial. The panel enters them; they leave
/// with its view. Points are in the space of the UI root, and the origin for a field that is not there.
class PlantHelper {
public:
    static constexpr float FIELD_VIEW_WIDTH = 145, FIELD_VIEW_HEGHT = 145;

    static void AddFieldCom(int id, const Ref<UI::Component>& component);
    static Ref<UI::Component> FieldComponent(int id);

    /// Its top left corner.
    static Vec2 GetLogicScreenPos(int id);
    /// Its centre.
    static Vec2 FieldPos(int id);
    /// The field whose centre is nearest and less than half a field away, the lower id of two; else 0.
    static int GetNearestFiledIdByPos(Vec2 point);

private:
    struct State {
        std::map<int, Ref<UI::Component>> _fieldComDict;
    };
};

}  // namespace Game

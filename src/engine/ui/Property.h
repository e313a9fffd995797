#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace Engine::UI {

class Widget;

/// The value of a property; its kind says which member counts. Flags are the numbers 0 and 1.
struct PropertyValue {
    float number = 0;
    Color color;
    std::string text;
    std::optional<std::string> filled;  ///< what was shown in place of the authored `text`
};

/// Something about an object that a panel file names: as an attribute, on a controller's page or in a transition.
struct Property {
    enum class Kind { Number, Flag, Color, Text, Picture };

    /// `nullptr` when the object has no such property.
    static const Property* Find(const Widget& widget, std::string_view name);

    std::string_view name;
    Kind kind;
    bool (*fits)(const Widget&);
    PropertyValue (*get)(Widget&);
    void (*set)(Widget&, const PropertyValue&);
};

}  // namespace Engine::UI

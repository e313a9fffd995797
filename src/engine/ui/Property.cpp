/*
 * Gives the named properties of UI objects one common form: a kind, a test of the class, a getter
 * and a setter. The templates build these entries at compile time, with class and accessors as
 * template arguments, so that each entry holds nothing but plain function pointers. Find goes
 * through the table by name and by the object's actual class. The getters and setters then cast
 * without another check, so an entry may be used only on an object that it fits.
 */
#include "engine/ui/Property.h"

#include <algorithm>
#include <functional>

#include "engine/ui/BackKey.h"
#include "engine/ui/FinalPress.h"
#include "engine/ui/SkeletonLoader.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Ui.h"

namespace Engine::UI {
namespace {

using Kind = Property::Kind;

// Also true for classes derived from T, so a property listed for Widget is found on every kind of
// object.
template <class T>
bool Is(const Widget& widget) {
    return dynamic_cast<const T*>(&widget) != nullptr;
}

// Flags share `number` with numbers, and pictures share `text`, where their address goes. It
// returns a reference, so the same function serves the getter, which writes the member, and the
// setter, which reads it from a const value.
template <Kind OfKind, class Value>
constexpr auto& MemberFor(Value& value) {
    if constexpr (OfKind == Kind::Number || OfKind == Kind::Flag) {
        return value.number;
    } else if constexpr (OfKind == Kind::Color) {
        return value.color;
    } else {
        return value.text;
    }
}

/// A property of class T from its getter and setter, which may be methods or functions.
template <class T, Kind OfKind, auto Get, auto Set>
constexpr Property Of(std::string_view name) {
    return {name, OfKind, Is<T>,
            [](Widget& widget) {
                PropertyValue value;
                MemberFor<OfKind>(value) = std::invoke(Get, static_cast<T&>(widget));
                return value;
            },
            [](Widget& widget, const PropertyValue& value) {
                std::invoke(Set, static_cast<T&>(widget), MemberFor<OfKind>(value));
            }};
}

/// One axis of the place or size, as authored: without what relations have added since.
template <auto Get, auto Set, auto Added, float Vec2::* Axis>
constexpr Property OfBox(std::string_view name) {
    // If relations have moved an object by 30 and it stands at x = 130, this answers 100. Setting
    // 50 then puts it at 150, so a value read and written back changes nothing.
    constexpr auto get = [](Widget& w) { return (w.*Get)() - (w.GetRelations().*Added)().*Axis; };
    constexpr auto set = [](Widget& w, float value) { (w.*Set)(value + (w.GetRelations().*Added)().*Axis); };
    return Of<Widget, Kind::Number, get, set>(name);
}

template <float Vec2::*... Axes>
constexpr Property OfScale(std::string_view name) {
    // With both axes the larger one is answered: a scale of (1, 2) reads as 2, and writing that
    // back makes it (2, 2). With a single axis the setter leaves the other as it is.
    constexpr auto get = [](Widget& w) { return std::max({w.Scale().*Axes...}); };
    constexpr auto set = [](Widget& w, float value) {
        // Starts from the present scale, since an axis that is not named must survive.
        Vec2 scale = w.Scale();
        ((scale.*Axes = value), ...);
        w.SetScale(scale);
    };
    return Of<Widget, Kind::Number, get, set>(name);
}

/// A page that replaces a text gives back both the authored one and what the game had made of it.
template <class T, auto Authored, auto SetAuthored, auto Shown, auto SetShown>
constexpr Property OfText() {
    return {"text", Kind::Text, Is<T>,
            [](Widget& widget) {
                const T& object = static_cast<T&>(widget);
                return PropertyValue{.text = (object.*Authored)(), .filled = (object.*Shown)()};
            },
            [](Widget& widget, const PropertyValue& value) {
                T& object = static_cast<T&>(widget);
                (object.*SetAuthored)(value.text);
                // Comes after the authored text, so that what was shown has the last word. A value
                // without `filled` sets the authored text alone.
                if (value.filled) (object.*SetShown)(*value.filled);
            }};
}

// No outline reads as a fully transparent colour, which SetOutline turns back into none; the round
// trip is therefore exact.
Color OutlineOf(const Text& text) {
    return text.Style().outline.value_or(Color{0, 0, 0, 0});
}

void SetOutline(Text& text, Color color) {
    TextStyle style = text.Style();
    // Alpha 0 removes the outline instead of keeping an invisible one.
    style.outline = color.a > 0 ? std::optional(color) : std::nullopt;
    text.SetStyle(style);
}

// A label without a title text reads as 0, and SetTitleSize does nothing for it.
float TitleSizeOf(const Label& label) {
    return label.TitleText() ? label.TitleText()->FontSize() : 0;
}

void SetTitleSize(Label& label, float size) {
    if (label.TitleText()) label.TitleText()->SetFontSize(size);
}

// A name may occur several times, once for each class that has such a property. Find takes the
// first entry that fits, so when two classes of the same name are related, the derived one has to
// stand first to be reached.
constexpr Property Properties[] = {
    OfBox<&Widget::X, &Widget::SetX, &Relations::Moved, &Vec2::x>("x"),
    OfBox<&Widget::Y, &Widget::SetY, &Relations::Moved, &Vec2::y>("y"),
    OfBox<&Widget::Width, &Widget::SetWidth, &Relations::Resized, &Vec2::x>("w"),
    OfBox<&Widget::Height, &Widget::SetHeight, &Relations::Resized, &Vec2::y>("h"),
    OfScale<&Vec2::x, &Vec2::y>("scale"),
    OfScale<&Vec2::x>("scaleX"),
    OfScale<&Vec2::y>("scaleY"),
    Of<Widget, Kind::Number, &Widget::Rotation, &Widget::SetRotation>("rotation"),
    Of<Widget, Kind::Number, &Widget::Alpha, &Widget::SetAlpha>("alpha"),
    Of<Widget, Kind::Flag, &Widget::IsVisible, &Widget::SetVisible>("visible"),
    Of<Widget, Kind::Flag, &Widget::IsTouchable, &Widget::SetTouchable>("touchable"),
    Of<Widget, Kind::Flag, &Widget::IsGreyed, &Widget::SetGreyed>("greyed"),
    Of<Widget, Kind::Flag, &Widget::IsEnabled, &Widget::SetEnabled>("enabled"),
    Of<Widget, Kind::Flag, &Widget::IsMirrored, &Widget::SetMirrored>("mirrored"),
    Of<Widget, Kind::Flag, LeadsBack, SetLeadsBack>("back"),
    Of<Widget, Kind::Flag, IsFinal, SetFinal>("final"),

    Of<Graph, Kind::Color, &Graph::GetColor, &Graph::SetColor>("color"),
    Of<Image, Kind::Color, &Image::GetColor, &Image::SetColor>("color"),
    Of<Image, Kind::Picture, &Image::Address, &Image::SetAddress>("src"),
    Of<Loader, Kind::Color, &Loader::GetColor, &Loader::SetColor>("color"),
    Of<Loader, Kind::Picture, &Loader::Address, &Loader::SetAddress>("src"),
    Of<SkeletonLoader, Kind::Color, &SkeletonLoader::GetColor, &SkeletonLoader::SetColor>("color"),

    OfText<Text, &Text::AuthoredText, &Text::SetAuthoredText, &Text::GetText, &Text::SetText>(),
    Of<Text, Kind::Color, &Text::GetColor, &Text::SetColor>("color"),
    Of<Text, Kind::Color, OutlineOf, SetOutline>("outline"),
    Of<Text, Kind::Number, &Text::FontSize, &Text::SetFontSize>("fontSize"),

    OfText<Label, &Label::AuthoredTitle, &Label::SetAuthoredTitle, &Label::Title, &Label::SetTitle>(),
    Of<Label, Kind::Picture, &Label::Icon, &Label::SetIcon>("icon"),
    Of<Label, Kind::Number, TitleSizeOf, SetTitleSize>("fontSize"),
    Of<Button, Kind::Text, &Button::SelectedTitle, &Button::SetSelectedTitle>("selectedText"),
    Of<Button, Kind::Flag, &Button::IsSelected, &Button::SetSelected>("selected"),
    Of<TextInput, Kind::Text, &TextInput::GetText, &TextInput::SetText>("text"),
    Of<TextInput, Kind::Text, &TextInput::Prompt, &TextInput::SetPrompt>("prompt"),

    Of<ProgressBar, Kind::Number, &ProgressBar::Minimum, &ProgressBar::SetMinimum>("min"),
    Of<ProgressBar, Kind::Number, &ProgressBar::Maximum, &ProgressBar::SetMaximum>("max"),
    Of<ProgressBar, Kind::Number, &ProgressBar::Value, &ProgressBar::SetValue>("value"),
};

}  // namespace

// The pointer leads into a constant table and stays valid for the whole run, so callers may keep
// it.
const Property* Property::Find(const Widget& widget, std::string_view name) {
    for (const Property& property : Properties) {
        if (property.name == name && property.fits(widget)) return &property;
    }
    return nullptr;
}

}  // namespace Engine::UI

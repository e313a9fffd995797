/*
 * Reads the controllers and transitions of a component from its elements and hands them to the
 * component, which owns them. A controller is made with its pages first, then the lines under it
 * add what shows or changes on which page, and only then is its starting page applied. A
 * transition collects its steps, each cut into spans between two neighbouring values, one set for
 * each target and property. Both look up their targets while they are read, so those objects must
 * exist by then. A fault is reported with its line and reading goes on with a harmless value, so
 * one run can find several.
 */
#include <algorithm>
#include <cmath>

#include "engine/tween/Tween.h"
#include "engine/ui/format/Builder.h"

namespace Engine::UI {
namespace {

// In seconds. It bounds starts, staggers, durations and lengths alike, since all of them come
// through `ReadSeconds`.
constexpr float LongestTime = 3600;

/// To the millisecond: 0.3 read as a float is a little more, and would end a frame late.
double ReadSeconds(Element& element, std::string_view attribute) {
    const float seconds = element.Read().Number(attribute);
    // The product is a double: 0.3f is about 0.300000012, which becomes 300.000012, rounds to 300
    // and gives 0.3. A NaN would fail both comparisons and be reported below.
    if (seconds >= 0 && seconds <= LongestTime) return std::round(seconds * 1000.0) / 1000;
    element.Where().Problem("\"{}\" must be from 0 to {} seconds", attribute, LongestTime);
    return 0;
}

/// The values that a tween goes through. "~" is the one that the object was authored with, "~+20" a little more.
std::vector<PropertyValue> ReadKeys(Element& element, const Property& property, const PropertyValue& authored) {
    std::vector<PropertyValue> keys;
    for (const std::string_view word : element.Read().Words(property.name)) {
        // Each key starts as a copy of the authored value, so "~" needs nothing more and the other
        // words replace just the one field that their kind uses.
        PropertyValue& key = keys.emplace_back(authored);
        if (word == "~") continue;
        if (property.kind == Property::Kind::Number) {
            const bool relative = word.starts_with('~');
            // `relative` counts as 1 or 0 and so cuts off the "~". With 100 authored, "~+20" gives
            // 120, "~-20" gives 80 and "20" gives 20. An unreadable number counts as 0 after it is
            // reported.
            key.number = (relative ? key.number : 0) + element.Number(property.name, word.substr(relative)).value_or(0);
        } else if (const auto color = ParseColour(word); color && property.kind == Property::Kind::Color) {
            key.color = *color;
        } else {
            element.Where().Problem("\"{}\" cannot be tweened to \"{}\"", property.name, word);
            // Without keys `ReadStep` adds no span, so one bad word drops the whole tween of this
            // property.
            return {};
        }
    }
    if (keys.size() < 2) element.Where().Problem("\"{}\" needs a value to start from and one to go to", property.name);
    return keys;
}

}  // namespace

void Builder::ReadController(Element& element, Component& component) {
    NodeReader& read = element.Read();
    const std::string name = read.RequiredText("name");
    read.Require("pages");
    // The second one is still built, so that the lines under it are checked as well.
    if (component.GetController(name)) element.Where().Problem("there is another controller \"{}\"", name);
    Controller& controller = *component.controllers_.emplace_back(MakeOwn<Controller>(name, read.Words("pages")));
    for (const DataNode& node : element.Children()) {
        Element line(node, element.Where());
        ReadPageLine(line, component, controller);
    }

    const std::string first = read.Text("page", controller.PageName());
    if (controller.IndexOf(first) < 0) element.Where().Problem("there is no page \"{}\"", first);
    // An unknown page falls back to the first one, index 0.
    controller.page_ = std::max(controller.IndexOf(first), 0);
    // The page is set directly above and applied once here, because the lines read before have to
    // be in place to take effect.
    controller.Apply();
}

void Builder::ReadPageLine(Element& element, Component& component, Controller& controller) {
    const bool shows = element.Tag() == "show";
    if (!shows && element.Tag() != "set") return element.Read().UnknownTag();
    // Only "show" must name its objects. A "set" without "what" changes the component itself.
    if (shows) element.Read().Require("what");
    element.Read().Require("page");
    std::vector<int> pages;
    // Unknown names are reported and left out; the line still works for the pages that remain.
    for (const std::string& name : element.Read().Words("page")) {
        if (const int page = controller.IndexOf(name); page >= 0) {
            pages.push_back(page);
        } else {
            element.Where().Problem("there is no page \"{}\"", name);
        }
    }

    for (const Ref<Widget>& target : Targets(element, component)) {
        if (shows) {
            for (const int page : pages) controller.AddShowing(*target, page);
            continue;
        }
        for (const Property* property : element.PropertiesOf(*target)) {
            const auto value = element.Value(*property);
            // A value that could not be read was reported by `Value` and is added to no page.
            for (const int page : value ? pages : std::vector<int>()) {
                controller.AddSetting(*target, *property, page, *value);
            }
        }
    }
}

std::pair<Ref<Controller>, int> Builder::FindPage(Ref<Component> component, std::string_view text, Origin origin) {
    const std::size_t colon = std::min(text.find(':'), text.size());
    // "tabs:gold" splits into "tabs" and "gold". Without a colon, `colon` is the length of the
    // text, and the inner `min` keeps `substr` from throwing; the page is then empty.
    const std::string_view page = text.substr(std::min(colon + 1, text.size()));
    for (; component; component = component->Parent()) {
        const Ref<Controller> controller = component->GetController(text.substr(0, colon));
        // The nearest match wins, but a controller of the right name that lacks the page does not
        // end the search: it goes on in the parents.
        if (controller && controller->IndexOf(page) >= 0) return {controller, controller->IndexOf(page)};
    }
    origin.Problem("\"{}\" names no controller and page, as \"tabs:gold\" would", text);
    // The controller is null and the index 0. As 0 is also a real page, a caller has to test the
    // controller.
    return {};
}

void Builder::ReadTransition(Element& element, Component& component) {
    NodeReader& read = element.Read();
    const std::string name = read.RequiredText("name");
    if (component.GetTransition(name)) element.Where().Problem("there is another transition \"{}\"", name);
    Transition& transition = *component.transitions_.emplace_back(MakeOwn<Transition>(name));
    for (const DataNode& node : element.Children()) {
        Element step(node, element.Where());
        ReadStep(step, component, transition);
    }
    // "length" can only lengthen: over steps that take 1.2 seconds, 2 gives 2 and 1 leaves 1.2. It
    // has to come after the steps.
    transition.length_ = std::max(transition.length_, ReadSeconds(element, "length"));
    if (const int times = read.Choice("auto", {{"once", 1}, {"loop", ForEver}}, 0)) {
        // Playing is put off until the builder runs this list. The transition is held by
        // reference, so the component that owns it must still be there then.
        autoPlays_.push_back([&transition, times] { transition.Play({}, {.times = times}); });
    }
}

void Builder::ReadStep(Element& element, Component& component, Transition& transition) {
    NodeReader& read = element.Read();
    const bool jumps = element.Tag() == "set";
    if (!jumps && element.Tag() != "tween") return read.UnknownTag();
    double start = ReadSeconds(element, "at");
    const double stagger = ReadSeconds(element, "stagger");
    // A "set" happens at one moment and has no duration; only a "tween" must give its "time".
    const double length = !jumps && read.Require("time") ? ReadSeconds(element, "time") : 0;
    const auto easeIndex = jumps ? std::nullopt : read.ChoiceIndex("ease", EaseNames);
    const Ease ease = easeIndex ? static_cast<Ease>(*easeIndex) : DefaultEase;

    for (const Ref<Widget>& target : Targets(element, component)) {
        for (const Property* property : element.PropertiesOf(*target)) {
            const PropertyValue authored = property->get(*target);
            // A jump is a single span of no length from the authored value to the new one. If the
            // new value cannot be read it jumps to the authored value, which changes nothing.
            const auto keys = jumps ? std::vector{authored, element.Value(*property).value_or(authored)}
                                    : ReadKeys(element, *property, authored);
            // Starting at 1 pairs each key with the one before it. Fewer than two keys add
            // nothing, which also keeps the division below from meeting a zero.
            for (std::size_t i = 1; i < keys.size(); ++i) {
                // The time is shared evenly: "0 100 50" over 0.6 seconds makes two spans of 0.3,
                // the second beginning 0.3 after the start.
                const double each = length / static_cast<double>(keys.size() - 1);
                const double begins = start + each * static_cast<double>(i - 1);
                transition.Add(*target, *property, {begins, each, ease, keys[i - 1], keys[i], jumps});
            }
        }
        // It moves on per target, not per property, so all properties of one object start
        // together. With "at" 0.5 and "stagger" 0.1 the targets start at 0.5, 0.6 and 0.7.
        start += stagger;
    }
}

}  // namespace Engine::UI

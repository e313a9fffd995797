#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/ui/Component.h"
#include "engine/ui/format/Element.h"
#include "engine/ui/format/Library.h"

namespace Engine::UI {

class Button;
class TextInput;

/// Makes one component from its panel file and those of its parts, and notes every fault with file and line. The game
/// and the content build's check both run it, so what passes the one works in the other. It lives for one `Build`.
class Builder {
public:
    /// None only when not even the file's first element makes sense.
    Ref<Widget> Build(Found<Package::File> file);
    std::vector<DataReport> FaultyFiles() const;

private:
    /// A word of a `keep` attribute that waits for its target to be built.
    struct PendingKeep {
        Ref<Widget> owner;
        Edge mine, theirs;
        std::string target;
        Origin origin;
    };

    // Builder.cpp: objects.
    Ref<Widget> BuildFile(Found<Package::File> file);
    /// The parent and the group may be missing.
    Ref<Widget> BuildObject(Element& element, Component* parent, Group* group);
    Ref<Widget> Create(Element& element);
    void BuildChildren(Element& element, Component& component);
    void BuildMembers(Element& element, Component& component, Group& group);
    void Override(Element& element, Component& part);
    void ReadKind(Element& element, Widget& widget, bool isNew);
    void ReadButton(Element& element, Button& button);
    static void ReadProperties(Element& element, Widget& widget);
    /// The objects that "what" names, by paths such as "frame/title"; without it the component itself.
    static std::vector<Ref<Widget>> Targets(Element& element, Component& component);

    // BuilderControls.cpp: scrolling, masks, lists, combo boxes and inputs.
    void ReadComponent(Element& element, Component& component, bool isNew);
    void ReadInput(Element& element, TextInput& input, bool isNew);

    // BuilderLayout.cpp: boxes and relations.
    void ReadSize(Element& element, Widget& widget, bool fills);
    static void TakePictureSize(Element& element, Widget& widget);
    static void ReadPlace(Element& element, Widget& widget);
    void ReadKeeps(Element& element, Widget& widget);
    void ResolveKeeps(Component& component);
    /// The object's group, else its parent; `nullptr` without either.
    static Widget* SurroundOf(const Widget& widget);
    static Rect AreaOf(const Widget& widget);

    // BuilderBehaviour.cpp: controllers and transitions.
    static void ReadController(Element& element, Component& component);
    static void ReadPageLine(Element& element, Component& component, Controller& controller);
    void ReadTransition(Element& element, Component& component);
    static void ReadStep(Element& element, Component& component, Transition& transition);
    /// "controller:page", looked for in the component and then in its parents.
    static std::pair<Ref<Controller>, int> FindPage(Ref<Component> component, std::string_view text, Origin origin);

    std::map<std::string, DataReport> reports_;
    std::set<const Package::File*> openFiles_;
    std::vector<PendingKeep> keeps_;
    /// What needs the finished component, with every part in its place.
    std::vector<std::function<void()>> atEnd_;
    std::vector<Ref<Widget>> inSafeArea_;
    std::vector<std::function<void()>> autoPlays_;
    int depth_ = 0;
    int objects_ = 0;
};

}  // namespace Engine::UI

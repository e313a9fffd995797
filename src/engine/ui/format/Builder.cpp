/*
 * Turns the element tree of a UI file into live widgets and collects the problems found on the
 * way. BuildObject makes one object, reads its attributes and descends into its children; a part
 * leads through BuildFile into another file and back into BuildObject. Whatever needs objects that
 * do not exist yet is queued in keeps_, atEnd_, inSafeArea_ or autoPlays_, and Build works the
 * queues off once the tree stands. A fault is reported and the rest is still built.
 */
#include "engine/ui/format/Builder.h"

#include <algorithm>

#include "engine/ui/ComboBox.h"
#include "engine/ui/List.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Ui.h"

namespace Engine::UI {
namespace {

// Far beyond any real panel: a broken file must not use up the stack or the memory.
constexpr int DeepestNesting = 32;
constexpr int MostObjects = 5000;

// Gives all makers one signature, so that the table can hold them as plain function pointers.
template <class T>
Ref<Widget> MakeWidget() {
    return Make<T>();
}

// Searched from the top by Create. The tag "part" is missing because it names a file and not a
// class.
constexpr std::pair<std::string_view, Ref<Widget> (*)()> Tags[] = {
    {"panel", MakeWidget<Component>}, {"component", MakeWidget<Component>},
    {"label", MakeWidget<Label>},     {"button", MakeWidget<Button>},
    {"bar", MakeWidget<ProgressBar>}, {"image", MakeWidget<Image>},
    {"text", MakeWidget<Text>},       {"graph", MakeWidget<Graph>},
    {"loader", MakeWidget<Loader>},   {"skeleton", MakeWidget<SkeletonLoader>},
    {"group", MakeWidget<Group>},     {"list", MakeWidget<List>},
    {"combo", MakeWidget<ComboBox>},  {"input", MakeWidget<TextInput>},
};

// Works for the enums of texts and loaders alike, as long as they have these three names.
template <class Align>
Align ReadAlign(NodeReader& read, Align fallback) {
    return read.Choice("align", {{"left", Align::Left}, {"center", Align::Centre}, {"right", Align::Right}}, fallback);
}

template <class Align>
Align ReadVerticalAlign(NodeReader& read, Align fallback) {
    return read.Choice("valign", {{"top", Align::Top}, {"middle", Align::Middle}, {"bottom", Align::Bottom}}, fallback);
}

// Starts from the style the text already has and uses it as the fallback, so an override changes
// only what it names. The style is set once, at the end.
void ReadText(Element& element, Text& text, bool isNew) {
    NodeReader& read = element.Read();
    TextStyle style = text.Style();
    style.font = read.Text("font", style.font);
    style.size = read.Number("fontSize", style.size);
    if (read.Has("bottomColor")) style.bottomColor = read.Colour("bottomColor");
    if (read.Has("outlineWidth")) style.outlineWidth = std::clamp(read.Number("outlineWidth"), 0.0f, 0.5f);
    style.plump = read.Flag("plump", style.plump);
    style.markup = read.Flag("markup", style.markup);
    style.lineHeight = std::clamp(read.Number("lineHeight", style.lineHeight), 0.0f, 10.0f);
    style.align = ReadAlign(read, style.align);
    style.verticalAlign = ReadVerticalAlign(read, style.verticalAlign);
    style.fit = read.Choice("fit",
                            {{"wrap", TextFit::Wrap},
                             {"shrink", TextFit::Shrink},
                             {"height", TextFit::HeightFollows},
                             {"width", TextFit::WidthFollows}},
                            style.fit);

    // What a new text is not given, it takes from its letters.
    if (isNew && !read.Has("w") && !read.Has("size")) {
        // Without a width the text follows its letters, even if the file names another fit.
        style.fit = TextFit::WidthFollows;
    } else if (isNew && !read.Has("h") && !read.Has("size")) {
        if (style.fit == TextFit::Wrap) style.fit = TextFit::HeightFollows;
        // A first height of one line: size 20 with a line height of 1.5 gives 30. Only a wrapping
        // text goes on to follow its lines; one that shrinks keeps this height.
        text.SetHeight(style.size * style.lineHeight);
    }
    text.SetStyle(style);
}

void ReadLoader(NodeReader& read, Loader& loader) {
    using Fit = Loader::Fit;
    if (read.Has("align")) loader.SetAlign(ReadAlign(read, Loader::Align::Centre));
    if (read.Has("valign")) loader.SetVerticalAlign(ReadVerticalAlign(read, Loader::VerticalAlign::Middle));
    if (!read.Has("fit")) return;
    loader.SetFit(read.Choice("fit",
                              {{"contain", Fit::Contain},
                               {"shrink", Fit::Shrink},
                               {"cover", Fit::Cover},
                               {"stretch", Fit::Stretch},
                               {"none", Fit::None}},
                              Fit::Contain));
}

}  // namespace

// The order matters. The queued steps need the complete tree, the sizes that depend on the window
// come after them, and transitions start last, when everything is in place. A queued step must not
// add to atEnd_, since growing the vector would break the loop over it.
Ref<Widget> Builder::Build(Found<Package::File> file) {
    const Ref<Widget> made = BuildFile(file);
    // ResolveKeeps has had its chance by now, so what is still listed names something that does
    // not exist.
    for (const PendingKeep& keep : keeps_) {
        keep.origin.Problem("keep: there is no {} to keep to",
                            keep.target.empty() ? "parent" : fmt::format("sibling or child \"{}\"", keep.target));
    }
    for (const auto& finish : atEnd_) finish();
    if (made && made->IsFullSize()) made->MakeFullSize();
    for (const Ref<Widget>& widget : inSafeArea_) widget->KeepInSafeArea();
    for (const auto& play : autoPlays_) play();
    return made;
}

std::vector<DataReport> Builder::FaultyFiles() const {
    std::vector<DataReport> faulty;
    for (const auto& [path, report] : reports_) {
        if (!report.problems.empty()) faulty.push_back(report);
    }
    return faulty;
}

// Reports are kept by path, so a part that is used twice writes into the same one. openFiles_
// holds the files being built at this moment: a part inside itself is caught, while using the same
// part twice side by side is fine.
Ref<Widget> Builder::BuildFile(Found<Package::File> file) {
    DataReport& report = reports_[file.item->path];
    report.file = file.item->path;
    Element element(file.item->root, {file.package, &report});
    const std::string name(AssetNameOf(report.file));
    // A missing name falls back to the file's own and passes.
    if (element.Read().Text("name", name) != name) element.Where().Problem("the name must be the file's, \"{}\"", name);

    openFiles_.insert(file.item);
    const Ref<Widget> made = BuildObject(element, nullptr, nullptr);
    openFiles_.erase(file.item);
    if (made) made->SetKindName(name);
    return made;
}

Ref<Widget> Builder::Create(Element& element) {
    if (element.Tag() == "part") {
        const std::string name = element.Read().Text("is");
        const auto file = Library::Instance().SeenFrom(*element.Where().package, &Package::components, name);
        if (!file) {
            element.Where().Problem("there is no part \"{}\" in this package or a shared one", name);
        } else if (openFiles_.contains(file.item)) {
            element.Where().Problem("the part \"{}\" contains itself", name);
        } else {
            // The part's own file builds it completely; the attributes on the part element are
            // applied afterwards by BuildObject.
            return BuildFile(file);
        }
        return nullptr;
    }
    for (const auto& [tag, make] : Tags) {
        if (tag == element.Tag()) return make();
    }
    element.Read().UnknownTag();
    return nullptr;
}

// Both limits count across files. A part counts twice, for its element and for the root of its
// file. Every way out must lower depth_ again, or later siblings would seem nested deeper than
// they are.
Ref<Widget> Builder::BuildObject(Element& element, Component* parent, Group* group) {
    ++depth_;
    Ref<Widget> made;
    if (depth_ <= DeepestNesting && ++objects_ <= MostObjects) {
        made = Create(element);
    } else {
        element.Where().Problem("there are too many objects, or they are nested too deeply");
    }
    if (!made) {
        element.Read().TakeRest();
        --depth_;
        return nullptr;
    }

    Widget& widget = *made;
    const bool isPart = element.Tag() == "part";
    auto* const asGroup = dynamic_cast<Group*>(&widget);
    auto* const asComponent = dynamic_cast<Component*>(&widget);
    if (parent) {
        widget.SetName(element.Read().Text("name"));
        // Looked up before AddChild, otherwise the object would find itself. A second child of the
        // same name is reported but still added.
        if (parent->Child(widget.Name())) element.Where().Problem("there is another child \"{}\"", widget.Name());
        parent->AddChild(made);
        if (group) group->AddMember(widget);
    }

    // For a part isNew is false: its file has already set it up, and defaults for new objects must
    // not overwrite that.
    ReadKind(element, widget, !isPart);
    ReadSize(element, widget, asGroup || widget.IsFullSize());
    ReadKeeps(element, widget);
    // Elements inside a part element are added to the children that its file gave it. OnBuilt is
    // skipped for a part because it ran when the file was built.
    if (asComponent) BuildChildren(element, *asComponent);
    if (asComponent && !isPart) asComponent->OnBuilt();
    // Comes after the children, because a "page" attribute needs the controllers that
    // BuildChildren reads.
    ReadProperties(element, widget);
    if (!isPart) TakePictureSize(element, widget);
    ReadPlace(element, widget);

    // Members become children of the group's component, not of the group. A group at the root of a
    // file has no such component, so elements in it are reported below.
    if (asGroup && parent) {
        BuildMembers(element, *parent, *asGroup);
    } else if (!asComponent && !element.Children().empty()) {
        element.Where().Problem("<{}> cannot hold other elements", element.Tag());
    }
    --depth_;
    return made;
}

// Goes over the elements twice: first all objects, then keeps, overrides and controllers.
void Builder::BuildChildren(Element& element, Component& component) {
    // Controllers and overrides may name children that stand after them in the file.
    const auto isObject = [](const DataNode& node) {
        return node.tag != "controller" && node.tag != "transition" && node.tag != "set";
    };
    for (const DataNode& node : element.Children()) {
        if (!isObject(node)) continue;
        Element child(node, element.Where());
        BuildObject(child, &component, nullptr);
    }
    ResolveKeeps(component);

    for (const DataNode& node : element.Children()) {
        if (node.tag == "transition") {
            // Runs from Build, after this call has returned. It therefore copies the origin, and
            // relies on the node and the component staying alive until then.
            atEnd_.push_back([this, &node, &component, origin = element.Where()] {
                Element transition(node, origin);
                ReadTransition(transition, component);
            });
        } else if (!isObject(node)) {
            Element child(node, element.Where());
            node.tag == "set" ? Override(child, component) : ReadController(child, component);
        }
    }
}

void Builder::BuildMembers(Element& element, Component& component, Group& group) {
    for (const DataNode& node : element.Children()) {
        Element member(node, element.Where());
        BuildObject(member, &component, &group);
    }
}

// Applies one set element to every object it names. The siblings exist already, so keeps can be
// resolved at once.
void Builder::Override(Element& element, Component& part) {
    element.Read().Require("what");
    for (const Ref<Widget>& target : Targets(element, part)) {
        ReadKind(element, *target, false);
        ReadSize(element, *target, false);
        ReadProperties(element, *target);
        ReadPlace(element, *target);
        ReadKeeps(element, *target);
        if (target->parent_) ResolveKeeps(*target->parent_);
    }
}

// The casts are separate tests and not a chain, since an object can be of several of these
// classes. A new object and an override share this path; attributes that are absent leave the
// present value alone.
void Builder::ReadKind(Element& element, Widget& widget, bool isNew) {
    NodeReader& read = element.Read();
    widget.SetPivot(read.Vector2("pivot", widget.Pivot()), read.Flag("anchor", widget.IsPivotAnchor()));
    if (auto* text = dynamic_cast<Text*>(&widget)) ReadText(element, *text, isNew);
    if (auto* loader = dynamic_cast<Loader*>(&widget)) ReadLoader(read, *loader);
    if (auto* graph = dynamic_cast<Graph*>(&widget); graph && read.Has("radius")) {
        graph->SetCornerRadius(read.Number("radius"));
    }
    if (auto* component = dynamic_cast<Component*>(&widget)) ReadComponent(element, *component, isNew);
    if (auto* bar = dynamic_cast<ProgressBar*>(&widget)) {
        if (read.Has("upright")) bar->SetUpright(read.Flag("upright"));
        if (read.Has("shortest")) bar->SetShortest(read.Number("shortest"));
    }
    if (auto* button = dynamic_cast<Button*>(&widget)) ReadButton(element, *button);
}

void Builder::ReadButton(Element& element, Button& button) {
    using Mode = Button::Mode;
    NodeReader& read = element.Read();
    button.SetMode(read.Choice("mode", {{"plain", Mode::Plain}, {"toggle", Mode::Toggle}, {"choice", Mode::Choice}},
                               button.GetMode()));
    if (read.Has("sound")) button.SetClickSound(read.Text("sound"));
    if (read.Has("sinks")) button.SetSinks(read.Flag("sinks"));
    if (!read.Has("chooses")) return;
    // Put off because the controller belongs to the parent, whose controllers are read only after
    // all of its children.
    atEnd_.push_back([&button, page = read.Text("chooses"), origin = element.Where()] {
        const auto [controller, index] = FindPage(button.Parent(), page, origin);
        if (controller) button.TieTo(*controller, index);
    });
}

void Builder::ReadProperties(Element& element, Widget& widget) {
    for (const Property* property : element.PropertiesOf(widget)) {
        if (property->name.size() == 1) continue;  // x, y, w and h can say more here than on a page
        if (const auto value = element.Value(*property)) property->set(widget, *value);
    }
    if (auto* component = dynamic_cast<Component*>(&widget)) {
        // Can name several pages, which are set in the order written; a later one of the same
        // controller wins.
        for (const std::string& page : element.Read().Words("page")) {
            const auto [controller, index] = FindPage(component, page, element.Where());
            if (controller) controller->SetPage(index);
        }
    }
}

// Each word is a path of child names. For "frame/title" the first round takes "frame" up to the
// slash at 5, the next starts at 6 and takes the rest. A step through something that is not a
// component ends the search, and the other paths are still tried.
std::vector<Ref<Widget>> Builder::Targets(Element& element, Component& component) {
    if (!element.Read().Has("what")) return {&component};
    std::vector<Ref<Widget>> targets;
    for (const std::string& path : element.Read().Words("what")) {
        Ref<Widget> target = &component;
        for (std::size_t from = 0; target && from <= path.size();) {
            // Without a further slash, find gives npos, which min turns into the end of the path;
            // from then passes the size and the loop ends.
            const std::size_t to = std::min(path.find('/', from), path.size());
            const Ref<Component> parent = target.As<Component>();
            target = parent ? parent->Child(std::string_view(path).substr(from, to - from)) : nullptr;
            from = to + 1;
        }
        if (target) {
            targets.push_back(target);
        } else {
            element.Where().Problem("there is no child \"{}\"", path);
        }
    }
    if (targets.empty()) element.Read().TakeRest();
    return targets;
}

}  // namespace Engine::UI

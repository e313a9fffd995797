/*
 * Answers what a player could see and touch by asking the tree of widgets under the UI root.
 * FrontScreen and AllScreens name what is open, PathAt and Controls describe what takes touches,
 * and PointOn tests whether a touch would really arrive. CanReach, both forms of Tap and TapRow
 * rest on PointOn, so a widget that is missing, covered or off the screen yields false and no
 * touch.
 */
#include "support/journey/Sight.h"

#include "core/Prelude.h"
#include "engine/app/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "engine/ui/Root.h"
#include "engine/ui/TextInput.h"
#include "support/driver/Play.h"
#include "support/driver/Tutorial.h"

namespace Game::Sight {
namespace {

std::string NameOf(const Ref<UI::Widget>& view) {
    const auto window = view.As<UI::Window>();
    return window && window->Content() ? window->Content()->Name() : view->Name();
}

void CollectControls(const UI::Component& parent, std::vector<Ref<UI::Widget>>& controls) {
    for (const Ref<UI::Widget>& child : parent.Children()) {
        // Skips the whole branch, so a button inside a hidden or untouchable panel is not listed
        // either.
        if (!child->IsTouchable() || !child->IsOnScreen()) continue;
        const bool listens = !child->OnClick().IsEmpty() || !child->OnTouchBegin().IsEmpty();
        if (listens || child.As<UI::Button>() || child.As<UI::TextInput>()) controls.push_back(child);
        if (const auto component = child.As<UI::Component>()) CollectControls(*component, controls);
    }
}

}  // namespace

std::string FrontScreen() {
    const UI::Root& root = UI::Root::Instance();
    // The last child lies on top, so the search runs backwards. The tutorial's finger counts just
    // while it is shown; otherwise the screen beneath it is the answer.
    for (int i = root.ChildCount(); i-- > 0;) {
        const Ref<UI::Widget> view = root.ChildAt(i);
        if (!view.As<UI::Component>() || !view->IsOnScreen() || !view->IsTouchable()) continue;
        const std::string name = NameOf(view);
        const bool letsThrough = name == "MiddleWarnTips" || name == "RoleUIPanel" || name.empty();
        if (name == Finger ? Tutorial::IsShown() : !letsThrough) return name;
    }
    return {};
}

std::string AllScreens() {
    std::string names;
    for (const auto& view : UI::Root::Instance().Children()) {
        if (view->IsOnScreen()) names += (names.empty() ? "" : " ") + NameOf(view);
    }
    return names;
}

std::string PathAt(Vec2 point) {
    Ref<UI::Widget> widget = UI::Root::Instance().ObjectAt(point);
    if (!widget) return "the world";
    std::string path;
    for (; widget->Parent(); widget = widget->Parent()) {
        if (!widget->Name().empty()) path = widget->Name() + (path.empty() ? "" : "/") + path;
    }
    return path.empty() ? "beside a window" : path;
}

std::vector<Ref<UI::Widget>> Controls() {
    std::vector<Ref<UI::Widget>> controls;
    CollectControls(UI::Root::Instance(), controls);
    return controls;
}

std::optional<Vec2> PointOn(const Ref<UI::Widget>& widget) {
    if (!widget || !widget->IsOnScreen()) return {};
    // Tries nine points, the middle first. On a widget of 200 by 100 they begin with (100, 50),
    // (8, 50), (192, 50) and (100, 85). A hit on a child counts as well, since the touch still
    // lands within the widget.
    for (const float y : {0.5f, 0.85f, 0.15f}) {
        for (const float x : {0.5f, 0.04f, 0.96f}) {
            const Vec2 point = widget->LocalToGlobal(widget->Size() * Vec2{x, y});
            if (point.x < 0 || point.y < 0 || point.x >= Screen::Size().x || point.y >= Screen::Size().y) continue;
            const Ref<UI::Widget> hit = UI::Root::Instance().ObjectAt(point);
            if (hit && hit->IsWithin(*widget)) return point;
        }
    }
    return {};
}

bool CanReach(std::string_view path) {
    return PointOn(Play::Find(path)).has_value();
}

bool Tap(const Ref<UI::Widget>& widget) {
    if (PointOn(widget)) Play::AwaitHearing(widget);
    // Asked again, because the widget may have moved or been covered during the wait.
    const std::optional<Vec2> point = PointOn(widget);
    if (point) Play::Tap(*point);
    return point.has_value();
}

bool Tap(std::string_view path) {
    return Tap(Play::Find(path));
}

bool TapRow(std::string_view list, int row, std::string_view child) {
    const auto rows = Play::Find(list).As<UI::List>();
    const Ref<UI::Component> found = rows && row < rows->ItemCount() ? rows->RowOf(row) : nullptr;
    return found && Tap(child.empty() ? Ref<UI::Widget>(found) : found->Child(child));
}

}  // namespace Game::Sight

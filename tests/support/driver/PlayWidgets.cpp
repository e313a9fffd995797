#include <fmt/core.h>

#include <stdexcept>

#include "engine/base/Clock.h"
#include "engine/ui/FinalPress.h"
#include "engine/ui/Root.h"
#include "engine/ui/Text.h"
#include "support/driver/Play.h"

namespace Engine::Play {
namespace {

Ref<UI::Widget> FindBelow(const Ref<UI::Widget>& widget, std::string_view path) {
    const auto parent = widget.As<UI::Component>();
    if (!parent) return nullptr;
    const std::string_view name = path.substr(0, path.find('/'));
    for (int i = parent->ChildCount(); i-- > 0;) {
        const Ref<UI::Widget> child = parent->ChildAt(i);
        if (!child || !child->IsOnScreen()) continue;
        if (child->Name() == name) {
            if (name == path) return child;
            if (auto found = FindBelow(child, path.substr(name.size() + 1))) return found;
        }
        if (auto found = FindBelow(child, path)) return found;
    }
    return nullptr;
}

bool IsHeard(Vec2 press) {
    Ref<UI::Widget> widget = UI::Root::Instance().ObjectAt(press);
    while (widget && UI::HearsPress(*widget)) widget = widget->Parent();
    return !widget;
}

void CollectTexts(const Ref<UI::Widget>& widget, std::vector<std::string>& texts) {
    if (!widget || !widget->IsOnScreen()) return;
    if (const auto text = widget.As<UI::Text>(); text && !text->GetText().empty()) {
        texts.push_back(text->GetText());
    } else if (const auto parent = widget.As<UI::Component>()) {
        for (const auto& child : parent->Children()) CollectTexts(child, texts);
    }
}

}  // namespace

std::vector<std::string> Texts(std::string_view path) {
    std::vector<std::string> texts;
    CollectTexts(path.empty() ? &UI::Root::Instance() : Find(path), texts);
    return texts;
}

Ref<UI::Widget> Find(std::string_view path) {
    return FindBelow(&UI::Root::Instance(), path);
}

Ref<UI::Widget> WaitFor(std::string_view path, double limit) {
    WaitUntil(path, [&] { return static_cast<bool>(Find(path)); }, limit);
    return Find(path);
}

void AwaitHearing(const Ref<UI::Widget>& widget) {
    constexpr double Longest = 2;
    for (auto left = Clock::FramesIn(Longest); widget && left > 0; --left) {
        if (IsHeard(widget->LocalToGlobal(widget->Size() / 2))) return;
        Frames();
    }
}

void Press(std::string_view path) {
    AwaitHearing(Find(path));
    const Ref<UI::Widget> widget = Find(path);
    if (!widget) throw std::runtime_error(fmt::format("Cannot press {}: it is not on screen", path));
    const Vec2 middle = widget->LocalToGlobal(widget->Size() / 2);
    const Ref<UI::Widget> hit = UI::Root::Instance().ObjectAt(middle);
    if (!hit || !hit->IsWithin(*widget)) {
        throw std::runtime_error(
            fmt::format("Cannot press {}: the touch would reach {}", path, hit ? '"' + hit->Name() + '"' : "nothing"));
    }
    Tap(middle);
}

}  // namespace Engine::Play

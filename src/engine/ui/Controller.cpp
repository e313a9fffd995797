#include "engine/ui/Controller.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/ui/Widget.h"

namespace Engine::UI {

Controller::Controller(std::string name, std::vector<std::string> pages)
    : name_(std::move(name)), pages_(std::move(pages)) {
    if (pages_.empty()) pages_.emplace_back();
}

int Controller::IndexOf(std::string_view page) const {
    const auto found = std::ranges::find(pages_, page);
    return found == pages_.end() ? -1 : static_cast<int>(found - pages_.begin());
}

void Controller::SetPage(std::string_view name) {
    const int index = IndexOf(name);
    if (index < 0) return Console::Error("Controller \"{}\" has no page \"{}\"", name_, name);
    SetPage(index);
}

void Controller::SetPage(int index) {
    if (index < 0 || index >= PageCount()) return Console::Error("Controller \"{}\" has no page {}", name_, index);
    if (index == page_) return;
    // Two pages that lead to each other would never end.
    if (applying_) return Console::Error("Controller \"{}\" is turned by one of its own pages", name_);
    page_ = index;
    Apply();
    tiedButtons_.Call();
    if (IsAlive()) changed_.Call();
}

void Controller::AddShowing(Widget& target, int page) {
    auto showing = std::ranges::find(showings_, Ref<Widget>(&target), &Showing::target);
    if (showing == showings_.end()) showing = showings_.insert(showing, {&target, std::vector<bool>(pages_.size())});
    showing->onPage[page] = true;
}

void Controller::AddSetting(Widget& target, const Property& property, int page, PropertyValue value) {
    auto setting = std::ranges::find_if(
        settings_, [&](const Setting& other) { return other.target == &target && other.property == &property; });
    if (setting == settings_.end()) {
        setting = settings_.insert(setting, {&target, &property});
        setting->onPage.resize(pages_.size());
    }
    setting->onPage[page] = std::move(value);
}

void Controller::Apply() {
    applying_ = true;
    Guard([this] { WritePage(); });
    applying_ = false;
}

void Controller::WritePage() {
    for (Showing& showing : showings_) {
        const bool hides = !showing.onPage[page_];
        if (showing.target && std::exchange(showing.hides, hides) != hides) showing.target->HideByPage(hides);
    }
    for (Setting& setting : settings_) {
        Widget* target = setting.target.Get();
        if (!target) continue;
        if (const auto& value = setting.onPage[page_]) {
            if (!setting.replaced) setting.replaced = setting.property->get(*target);
            setting.property->set(*target, *value);
        } else if (const auto replaced = std::exchange(setting.replaced, std::nullopt)) {
            setting.property->set(*target, *replaced);
        }
    }
}

}  // namespace Engine::UI

#include "support/driver/Place.h"

#include <algorithm>
#include <cstring>

#include "engine/ui/Packages.h"

namespace Engine {
namespace {

/// Filled before `main`, and constant from then on.
std::vector<const Place*>& Registered() {
    static std::vector<const Place*> places;
    return places;
}

}  // namespace

Place::Place(std::string name, std::string description, std::function<void()> reach,
             std::vector<std::string_view> excused, std::vector<std::string_view> errors)
    : name(std::move(name)),
      description(std::move(description)),
      reach(std::move(reach)),
      excused(std::move(excused)),
      errors(std::move(errors)) {
    const auto isBefore = [](const Place* a, const Place* b) {
        return strverscmp(a->name.c_str(), b->name.c_str()) < 0;
    };
    Registered().insert(std::ranges::upper_bound(Registered(), this, isBefore), this);
}

void Place::Visit() const {
    UI::Packages::SetBranch(Play::IsEnglish() ? "en" : "tc");
    reach();
}

const std::vector<const Place*>& Place::All() {
    return Registered();
}

const Place* Place::Named(std::string_view name) {
    const auto found = std::ranges::find(All(), name, &Place::name);
    return found == All().end() ? nullptr : *found;
}

}  // namespace Engine

#include "support/driver/Place.h"

#include <algorithm>

#include "engine/ui/Packages.h"

namespace Engine {
namespace {

/// Filled before `main`, and constant from then on.
std::vector<const Place*>& Registered() {
    static std::vector<const Place*> places;
    return places;
}

}  // namespace

Place::Place(std::string_view name, std::string_view description, void (*reach)())
    : name(name), description(description), reach(reach) {
    Registered().insert(std::ranges::upper_bound(Registered(), name, {}, &Place::name), this);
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

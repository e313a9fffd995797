#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "support/driver/Play.h"

namespace Engine {

/// Somewhere in the game, or in the gallery, that `./look` can show and that the tests visit. A file in tests/places/
/// declares one as a constant; its function gets a fresh `Sandbox` run and plays until the place is on screen:
///
///     const Place shop("shop", "the shop's first page", [] {
///         Play::StartGame();
///         Play::Press("shopBtn");
///     });
struct Place {
    /// `excused` names the few objects whose texts need not pass `TextFaults`; `errors` has a part of each error line
    /// that belongs to what the place shows.
    Place(std::string name, std::string description, std::function<void()> reach,
          std::vector<std::string_view> excused = {}, std::vector<std::string_view> errors = {});

    /// Sorted by name, numbers by their value.
    static const std::vector<const Place*>& All();
    static const Place* Named(std::string_view name);

    /// Plays to the place. Panels follow the run's language even where no game is started to choose it.
    void Visit() const;

    std::string name;
    std::string description;
    std::function<void()> reach;
    std::vector<std::string_view> excused, errors;
};

}  // namespace Engine

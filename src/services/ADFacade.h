#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of the rewarded ads. It has no panel and no events of its own.
class ADFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "ADFacade";

    ADFacade() : PlaceholderFacade(NAME) {}
};

}  // namespace Game

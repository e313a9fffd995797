#pragma once

#include "core/module/PlaceholderFacade.h"

namespace Game {

/// The module of a level's data and its screens.
class MatchFacade final : public PlaceholderFacade {
public:
    static constexpr const char* NAME = "MatchFacade";

    MatchFacade() : PlaceholderFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    /// Opens the panel unless it is open.
    template <class Panel>
    Ref<Panel> Open();
    template <class Panel>
    void Close();

    void OnBuildMatchMediator();
    void OnBuildMatchPropMediator(int selectedItemID, Vec2 propItemPosition);

    Subscriptions subscriptions_;
};

}  // namespace Game

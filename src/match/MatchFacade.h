#pragma once

#include "core/events/Subscriptions.h"
#include "core/module/ModuleFacade.h"

namespace Game {

/// The module of a level's data and its screens.
class MatchFacade final : public ModuleFacade {
public:
    static constexpr const char* NAME = "MatchFacade";

    MatchFacade() : ModuleFacade(NAME) {}

    void OnRegister() override;
    void OnRemove() override;

private:
    void OnBuildMatchMediator();
    void OnBuildMatchResultMediator();
    void OnBuildMatchExitMediator();
    void OnBuildMatchBuyStepsMediator();
    void OnBuildMatchInfoMediator(MatchInfoType infoType);
    void OnCloseMatchInfoMediator();
    void OnBuildMatchPropMediator(int selectedItemID, Vec2 propItemPosition);
    void OnADPlayComplete(ADType type, int param);

    /// What the last result offered for an ad.
    float resultFactor_ = 1;
    Subscriptions subscriptions_;
};

}  // namespace Game

#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"

namespace Game {

class FieldBed;
class PlantProxy;
class SeedBag;

/// The nursery's panel: the bed, the seed bag, the golden tree and the diamonds that they bring. It covers whatever
/// has opened it, and locks the camera meanwhile.
class PlantMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "PlantMediator";

    PlantMediator();
    ~PlantMediator() override;

    /// At every opening, also of a panel that is open.
    void SetData();
    /// Then the main view has to come back.
    bool HasClosedMainView() const { return hasClosedMainView_; }

    std::string SetPackageName() const override;
    std::string GetViewComponentName() const override { return NAME; }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void AddEventListener() override;
    void RemoveEventListener() override;
    void OnDestoryView() override;

private:
    void CloseMainViewBelow();
    void OnAppPause(bool isPause);
    void ShowDiamonds();
    void ShowClaimButton();
    void OnTreeClick();
    void OnTreeCounted();
    void OnClaimClick();
    void OnShowUserResourceHandle();
    void OnFieldCropHarvest(int fieldId);
    void FlyDiamond(const Ref<UI::Component>& field);
    void OnDiamondLanded();
    void AdvanceTutorial() const;
    void OnAllTutorialHaveFinished();

    Ref<PlantProxy> _plantProxy;
    Own<FieldBed> bed_;
    Own<SeedBag> bag_;
    int diamondsInFlight_ = 0;
    bool hasClosedMainView_ = false;
    bool isTreeAsked_ = false;  ///< by a press that waits for the answer
    bool _bShowingBeginnerToturila = false;
    Subscriptions subscriptions_;
};

}  // namespace Game

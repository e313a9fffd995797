#pragma once

#include "core/ui/FairyBase.h"

namespace Game {

class AreaUnlockData;

/// The celebration of a new area: the camera flies there, and the blossom fairy cheers between two fans until the
/// player taps. It hides the panels below meanwhile. `AreaUnlockFacade` registers and removes it.
class AreaUnlockMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "AreaUnlockMediator";

    AreaUnlockMediator() : FairyBase(NAME) {}

    /// Begins anew when it is open already.
    void SetData(const AreaUnlockData& area);

    std::string SetPackageName() const override { return "Panel_AreaUnlock"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override { ShowBelowAllComponent(); }

private:
    void ShowMaskGameObjct() const;
    void OnCameraMove2TargetAraePosition();
    void SetClickable(bool clickable);
    void CloseHandle() const;

    Vec3 areaPosition_;
    bool _clickable = false;
    /// Ends with each `SetData`, and silences the flight and the timer of the one before.
    Scope showing_;
};

}  // namespace Game

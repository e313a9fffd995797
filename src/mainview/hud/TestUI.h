#pragma once

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"

namespace Engine::UI {
class ComboBox;
class TextInput;
}  // namespace Engine::UI

namespace Game {

/// A developer's panel over the main view that changes balances, the level and the game's speed. The setting
/// "developer.testpanel" brings it, and it goes with the main view.
class TestUI final : public FairyBase {
public:
    static constexpr const char* NAME = "TestUI";

    TestUI() : FairyBase(NAME) {}

    std::string SetPackageName() const override { return "Panel_TestUI"; }
    std::string GetViewComponentName() const override { return "TestUi"; }
    void GetMediatorData() override { SetDataComplete(); }
    void GetUIElement() override;
    void InitComplete() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }

private:
    void ShowResourceNames();
    void ChangeChosenResource(bool adds);

    Ref<UI::ComboBox> _resTypeCB;
    Ref<UI::TextInput> _setResNum;
    Subscriptions subscriptions_;
};

}  // namespace Game

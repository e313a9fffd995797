#pragma once

#include <string>
#include <vector>

#include "core/defines/SysConfigDefine.h"
#include "core/types/ResourceType.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Engine::UI {
class TextInput;
}

namespace Game {

/// What a naming task names: its first parameter.
enum class NamedType { MainCharacter = 0, CarrierPigeon = 1, Panda = 2 };

/// Lets the player type or draw a name, and stores it for a role. Its opener makes it (`MakeWindow<NamedWindow>()`),
/// gives it one of its two forms, shows it, and ends it with `OnDestory` and `Dispose`.
class NamedWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "NamedWindow";
    static constexpr int RoldId = SysConfigDefine::HOSTESS_ID;
    static constexpr int npcId = 5010004;  ///< who is named when the task names nobody

    NamedWindow();

    /// For a naming task: confirming raises `Task_TaskNamedComplete`, and the window stays until its opener ends it.
    void SetData(int taskId);
    /// For renaming the heroine, which is free whatever the price: confirming hides the window.
    void SetData(ResourceType, int);
    void OnDestory();

private:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

    void TakeKeyboardBack();
    void LoadNames();
    void ShowForm(int page, NamedType type, int roleId);
    void OnRandomClick();
    void OnConfirmClick();
    void ShowTip(const std::string& tip);

    int _taskId = 0;
    int roleOrNpcId = RoldId;
    NamedType _curNamedType = NamedType::MainCharacter;
    std::vector<std::string> _firstNames, _secondNames, _thirdNames, _petNames;
    Ref<UI::TextInput> input_;
};

}  // namespace Game

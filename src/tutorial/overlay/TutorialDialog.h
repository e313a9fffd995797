#pragma once

#include <memory>
#include <string>

#include "core/Prelude.h"
#include "engine/ui/Component.h"

namespace Engine {
class Skeleton;
}

namespace Game {

struct GuideConfig;

/// The part of the overlay in which Puff or the fairy speaks. Only the speaker's pictures are loaded, until the
/// overlay, which owns this, goes.
class TutorialDialog final : public Object {
public:
    explicit TutorialDialog(Ref<UI::Component> view) : view_(std::move(view)) {}

    /// Nothing shows unless the step has both a portrait and a text.
    void Show(const GuideConfig& step);
    void Hide();

private:
    enum class DialogPositionType { None = 0, Middle = 1, Down = 2, Auto = 3 };

    void OnDestroying() override { ReleasePortrait(); }
    static DialogPositionType GetDialogPositionType(int contentPos);
    void ShowPortrait(const std::string& avatar);
    void ReleasePortrait();

    Ref<UI::Component> view_;
    std::string _dialogAvatarName;
    std::shared_ptr<Skeleton> portrait_;
};

}  // namespace Game

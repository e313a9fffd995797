#pragma once

#include <optional>
#include <vector>

#include "engine/ui/Graph.h"
#include "engine/ui/Window.h"

namespace Engine::UI {

/// The component on which all panels and windows stand. It fills the window, is scaled as a whole and is never smaller
/// than the design size. It lasts for the run.
class Root final : public Component {
public:
    static constexpr Vec2 DesignSize{1920, 1080};

    static Root& Instance();

    /// Window pixels for each UI pixel.
    float ContentScale() const { return contentScale_; }

    /// What no notch or system bar covers, in the root's space.
    Rect SafeArea() const;

    /// Black at 70 % unless set. The layer is no child of the root: it is drawn and touched at its place.
    void SetModalColor(Color color) { modalColor_ = color; }
    /// The window right above the modal layer; none when there is no layer.
    Ref<Window> TopModalWindow() const;

    /// The topmost visible and touchable object under a global point, the modal layer included.
    Ref<Widget> ObjectAt(Vec2 global);

private:
    friend class Toolkit;
    friend class TouchRouter;
    friend class Window;

    Root();
    void DrawAll(Batch& batch) const;
    /// Hides the popups above the one that was touched, or all.
    void HidePopupsAbove(const Ref<Widget>& touched);

    float contentScale_ = 1;
    Color modalColor_{0, 0, 0, 0.7f};
    Ref<Graph> modalLayer_;
    std::vector<Ref<Window>> popups_;
};

/// Screen points count from the bottom left of the window, global ones from the top left.
Vec2 ScreenToGlobal(Vec2 screen);
Vec2 GlobalToScreen(Vec2 global);
/// Where the main camera shows a point of the world; none without a main camera.
std::optional<Vec2> WorldToRoot(Vec3 world);

/// UI pixels that a press may stray from its place before it drags something: no hand rests quite still.
constexpr float DragDistance = 24;

/// Whether the finger's touch began on the UI; for a finger that is not down, whether the UI lies under the pointer.
bool IsPointerOverUI(int finger = 0);

/// Plays the sounds that panel files name; without a player the toolkit is silent. `tapSound` answers a click that
/// something other than a button handles, such as the dimmed screen round a window.
void SetSoundPlayer(Delegate<std::string> player, std::string tapSound = {});
void SetSoundsOn(bool on);

}  // namespace Engine::UI

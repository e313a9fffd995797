#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/Root.h"
#include "engine/ui/TouchRouter.h"

namespace Engine::UI {

class TextInput;

/// The toolkit's state for one run: it owns the UI objects and drives touches and transitions. For the toolkit itself
/// and the frame loop; the game has no need of it.
class Toolkit {
public:
    static Toolkit& Instance();
    void OnRunEnding();

    /// Step 1 of a frame: typing, touches, the wheel.
    static void RouteTouches();
    /// Step 5, after the tweens: scrolling, transitions, then timers.
    static void Step();
    /// Step 7, after the components: what has asked for a layout gets it.
    static void LayOut();
    /// All objects with their state, for the state dump.
    static void Dump(std::string& out);
    static int WidgetCount();

    Root& GetRoot();
    TouchRouter& Touches() { return touches_; }
    void Adopt(Own<Widget> widget);
    void Release(const Widget& widget);
    /// The number of the last object that was made.
    std::int64_t LastSerial() const { return lastSerial_; }
    /// Answers the number of the play.
    std::int64_t Schedule(Transition& transition);
    void AddScroller(Scroller& scroller);
    void AwaitLayout(Component& component) { awaitingLayout_.emplace_back(&component); }
    void PlaySound(const std::string& sound) const;

    Delegate<Window&> beforeShow, beforeHide;
    Delegate<std::string> soundPlayer;
    std::string tapSound;
    bool soundsOn = true;
    Ref<TextInput> focused;

private:
    struct Playing {
        Ref<Transition> transition;
        std::int64_t play;

        bool IsOver() const { return !transition || !transition->playing_ || transition->play_ != play; }
    };

    void FitToScreen();
    void StepScrollers();
    void StepTransitions();
    static void Describe(const Widget& widget, int depth, std::string& out);

    std::map<std::int64_t, Own<Widget>> widgets_;
    std::int64_t lastSerial_ = 0, lastPlay_ = 0;
    Ref<Root> root_;
    TouchRouter touches_;
    std::vector<Playing> playing_;
    std::vector<Ref<Component>> awaitingLayout_;
    std::vector<Ref<Scroller>> scrollers_;
    Scope scope_;
};

// The part of the timers that is not for the game.
namespace Timers {
void Step();
void Dump(std::string& out);
}  // namespace Timers

}  // namespace Engine::UI

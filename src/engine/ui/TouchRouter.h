#pragma once

#include <utility>
#include <vector>

#include "engine/ui/Widget.h"

namespace Engine {
struct Touch;
}

namespace Engine::UI {

class List;
class Root;
class Scroller;
class Window;

/// Turns the touches of a frame into the begin, move, end and click calls of UI objects, and tells objects when they
/// are pressed or pointed at. It hands drags and the wheel to what scrolls. Part of the toolkit.
class TouchRouter {
public:
    /// UI pixels. Presses that are nearer to one another than this are at one place.
    static constexpr float FingerWidth = 50;
    /// How far an unsteady hand strays between the two presses of a double click.
    static constexpr float HandWidth = 150;

    void Route(Root& root);
    bool IsOverUI(Root& root, int finger) const;
    /// Whether a panel or window has come up since the last click.
    bool IsNew(const Ref<Widget>& panel) const;
    void Capture(int finger, const Ref<Widget>& widget);
    void CancelClick(int finger);
    void EndDoubleClick(const Ref<Widget>& clicked, bool wouldTakeBack);
    static void ClickFromCode(Widget& widget);
    /// As a touch would, with the sound.
    static void ClickByKey(Widget& widget);
    /// As a touch beside it would; only a popup goes.
    static void LeavePopup(Window& window);

private:
    /// An object and its parents, from the inside out.
    using Chain = std::vector<Ref<Widget>>;

    struct Finger {
        int id = 0;
        bool beganOnUI = false;
        bool lifted = false;
        bool clicks = true;
        bool hasHidden = false;  ///< a popup, by going down beside it
        Vec2 start;
        Chain began;
        Chain inside;  ///< the part of `began` that the finger is still on
        Chain captors;
        Ref<Scroller> drags;
    };

    struct LastClick {
        double time = -1;
        Vec2 position;
        bool wasOnUI = false;
        Ref<Widget> widget;  ///< the innermost that answered, or else its panel; none beside a popup
        Ref<Widget> undoes;  ///< would only take back what this click has done
        Chain panels;        ///< all that lay on the root
        Ref<List> list;      ///< the one whose row that was, or lay in
        int item = -1;
        std::int64_t newest = 0;  ///< the last UI object that had been made by then
    };

    /// People click twice everywhere. The second press is meant for what the first one hit; when something else lies
    /// there by then, nobody hears of the press.
    bool IsStray(Root& root, const TouchContext& press) const;
    /// Whether the press hits a panel, or would close a popup, that has come up since the last click.
    bool IsOnNews(const Root& root, const Chain& pressed) const;
    /// What lies on the root itself.
    static Ref<Widget> PanelIn(const Chain& chain);
    /// The innermost list, and its row.
    static std::pair<Ref<List>, Ref<Widget>> RowIn(const Chain& chain);
    void Remember(const Finger& finger, const Chain& clicked, Vec2 position);
    void Begin(Root& root, TouchContext context);
    void Continue(Root& root, const Touch& touch, TouchContext context);
    void ShowPresses();
    Finger* FingerWith(int id);
    /// Gives the finger to the innermost object that scrolls its way, once it has gone far enough.
    static void ChooseScroller(Finger& finger, Vec2 position);
    static void Scroll(Finger& finger, Vec2 position);
    static void TurnWheel(const Chain& chain, float notches);
    static Scroller* ScrollerOf(const Ref<Widget>& widget);

    static Chain ChainOf(Root& root, const Ref<Widget>& hit);
    static void Call(const Chain& chain, TouchHandlers Widget::* handlers, TouchContext context);
    static void Click(const Chain& chain, TouchContext context);
    static bool TakesTouches(const Ref<Widget>& widget);
    /// Tells those that have left the set and those that have joined it.
    static void Replace(Chain& set, Chain now, void (Widget::*tell)(bool));

    std::vector<Finger> fingers_;
    LastClick lastClick_;
    Chain pressed_, hovered_;
};

}  // namespace Engine::UI

#include "engine/ui/FinalPress.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/ui/Root.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

/// How long it takes to see what has come up, and to stop clicking.
constexpr double SeeSeconds = 0.8, StopSeconds = 2;
/// Presses at one place, each as soon as this after the last one's end, are a series.
constexpr double SeriesGap = 0.8;
/// What comes up as soon as this after a click that was answered is the answer.
constexpr double AnswerSeconds = 0.4;

struct Mark {
    Ref<Widget> widget;
    std::optional<double> since;  ///< when it came up; none while it is out of reach
    bool isAskedFor = false;
    std::optional<Vec2> opener;  ///< the single click that has opened its window
};

struct Presses {
    std::vector<Mark> marks;
    double seriesStart = 0, last = -SeriesGap, lastAnswer = -AnswerSeconds;
    Vec2 place;
    bool isSingle = true;  ///< the last one

    std::vector<Mark>::iterator Find(const Widget& widget) {
        return std::ranges::find_if(marks, [&](const Mark& mark) { return mark.widget == &widget; });
    }
    bool GoOn() const { return Clock::GameTime() - last < SeriesGap; }
};

/// UI pixels from a global point to the object's box.
float Distance(const Widget& widget, Vec2 point) {
    const Vec2 place = widget.GlobalToLocal(point);
    const Vec2 nearest{std::clamp(place.x, 0.0f, widget.Width()), std::clamp(place.y, 0.0f, widget.Height())};
    return (widget.LocalToGlobal(place) - widget.LocalToGlobal(nearest)).Length() / Root::Instance().ContentScale();
}

/// The panel or window on which something on screen lies.
Ref<Widget> PanelOf(Ref<Widget> widget) {
    while (widget->Parent() != &Root::Instance()) widget = widget->Parent();
    return widget;
}

bool IsInReach(const Ref<Widget>& widget) {
    const Root& root = Root::Instance();
    return widget->IsOnScreen() && root.ChildIndex(PanelOf(widget)) >= root.ChildIndex(root.TopModalWindow());
}

/// As it is in this frame.
Mark Followed(Mark mark) {
    if (!IsInReach(mark.widget)) {
        mark.since.reset();
    } else if (!mark.since) {
        const auto& presses = PerRun<Presses>();
        mark.since = Clock::GameTime();
        mark.isAskedFor = *mark.since - presses.lastAnswer < AnswerSeconds;
        mark.opener.reset();
        const bool isAnswerToClick = mark.isAskedFor && presses.GoOn();  // and not to a key
        if (isAnswerToClick && presses.isSingle && Toolkit::Instance().Touches().IsNew(PanelOf(mark.widget))) {
            mark.opener = presses.place;
        }
    }
    return mark;
}

/// How long it is deaf from when it came up.
double WaitOf(const Mark& mark) {
    if (mark.opener) return Distance(*mark.widget, *mark.opener) < DragDistance ? SeeSeconds : 0;
    const auto& presses = PerRun<Presses>();
    const bool isMeantForAnother = presses.GoOn() && presses.seriesStart < *mark.since &&
                                   Distance(*mark.widget, presses.place) < TouchRouter::FingerWidth;
    return isMeantForAnother ? StopSeconds : mark.isAskedFor ? 0 : SeeSeconds;
}

bool Hears(const Mark& mark) {
    return mark.since && Clock::GameTime() - *mark.since >= WaitOf(mark);
}

}  // namespace

bool IsFinal(const Widget& widget) {
    auto& presses = PerRun<Presses>();
    return presses.Find(widget) != presses.marks.end();
}

void SetFinal(Widget& widget, bool isFinal) {
    auto& presses = PerRun<Presses>();
    const auto mark = presses.Find(widget);
    if (isFinal && mark == presses.marks.end()) presses.marks.push_back({&widget});
    if (!isFinal && mark != presses.marks.end()) presses.marks.erase(mark);
}

bool HearsPress(const Widget& widget) {
    auto& presses = PerRun<Presses>();
    const auto mark = presses.Find(widget);
    return mark == presses.marks.end() || Hears(*mark);
}

bool IsDeafYet(const Widget& widget) {
    auto& presses = PerRun<Presses>();
    const auto found = presses.Find(widget);
    if (found == presses.marks.end()) return false;
    const Mark mark = Followed(*found);  // it may have come up since the frame's touches
    return mark.since && !Hears(mark);
}

void FinalPress::Follow() {
    auto& marks = PerRun<Presses>().marks;
    std::erase_if(marks, [](const Mark& mark) { return !mark.widget; });
    for (Mark& mark : marks) mark = Followed(mark);
}

void FinalPress::NotePress(Vec2 point, bool isHeard) {
    auto& presses = PerRun<Presses>();
    const float distance = (point - presses.place).Length() / Root::Instance().ContentScale();
    presses.isSingle = !presses.GoOn() || distance >= (isHeard ? TouchRouter::FingerWidth : TouchRouter::HandWidth);
    if (presses.isSingle) presses.seriesStart = Clock::GameTime();
    presses.last = Clock::GameTime();
    presses.place = point;
}

void FinalPress::NoteRelease() {
    PerRun<Presses>().last = Clock::GameTime();
}

void FinalPress::NoteAnswer() {
    PerRun<Presses>().lastAnswer = Clock::GameTime();
}

}  // namespace Engine::UI

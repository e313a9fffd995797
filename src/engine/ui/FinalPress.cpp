#include "engine/ui/FinalPress.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/ui/Root.h"
#include "engine/ui/TouchRouter.h"

namespace Engine::UI {
namespace {

/// How long it takes to see what has come up, and to stop clicking.
constexpr double SeeSeconds = 0.8, StopSeconds = 2;
/// Presses at one place, each as soon as this after the last one's end, are a series.
constexpr double SeriesGap = 0.75;
/// What comes up as soon as this after a click that was answered is the answer.
constexpr double AnswerSeconds = 0.4;

struct Mark {
    Ref<Widget> widget;
    std::optional<double> since;  ///< when it came up; none while it is out of reach
    bool isAskedFor = false;
};

struct Presses {
    std::vector<Mark> marks;
    double seriesStart = 0, last = -SeriesGap, lastAnswer = -AnswerSeconds;
    Vec2 place;

    std::vector<Mark>::iterator Find(const Widget& widget) {
        return std::ranges::find_if(marks, [&](const Mark& mark) { return mark.widget == &widget; });
    }
    bool IsGoneOnWith(Vec2 point) const {
        const float distance = (point - place).Length() / Root::Instance().ContentScale();
        return Clock::GameTime() - last < SeriesGap && distance < TouchRouter::FingerWidth;
    }
};

bool IsInReach(Ref<Widget> widget) {
    if (!widget->IsOnScreen()) return false;
    const Root& root = Root::Instance();
    while (widget->Parent() != &root) widget = widget->Parent();
    return root.ChildIndex(widget) >= root.ChildIndex(root.TopModalWindow());
}

/// As it is in this frame.
Mark Followed(Mark mark) {
    if (!IsInReach(mark.widget)) {
        mark.since.reset();
    } else if (!mark.since) {
        mark.since = Clock::GameTime();
        mark.isAskedFor = *mark.since - PerRun<Presses>().lastAnswer < AnswerSeconds;
    }
    return mark;
}

bool Hears(const Mark& mark, Vec2 point) {
    const auto& presses = PerRun<Presses>();
    if (!mark.since) return false;
    const bool isMeantForAnother = presses.IsGoneOnWith(point) && presses.seriesStart < *mark.since;
    const double wait = isMeantForAnother ? StopSeconds : mark.isAskedFor ? 0 : SeeSeconds;
    return Clock::GameTime() - *mark.since >= wait;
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

bool HearsPress(const Widget& widget, Vec2 point) {
    auto& presses = PerRun<Presses>();
    const auto mark = presses.Find(widget);
    return mark == presses.marks.end() || Hears(*mark, point);
}

bool IsDeafYet(const Widget& widget) {
    auto& presses = PerRun<Presses>();
    const auto found = presses.Find(widget);
    if (found == presses.marks.end()) return false;
    const Mark mark = Followed(*found);  // it may have come up since the frame's touches
    // Where it is nearest to the last press, it is the last to hear.
    const Vec2 place = widget.GlobalToLocal(presses.place);
    const Vec2 nearest{std::clamp(place.x, 0.0f, widget.Width()), std::clamp(place.y, 0.0f, widget.Height())};
    return mark.since && !Hears(mark, widget.LocalToGlobal(nearest));
}

void FinalPress::Follow() {
    auto& marks = PerRun<Presses>().marks;
    std::erase_if(marks, [](const Mark& mark) { return !mark.widget; });
    for (Mark& mark : marks) mark = Followed(mark);
}

void FinalPress::NotePress(Vec2 point) {
    auto& presses = PerRun<Presses>();
    if (!presses.IsGoneOnWith(point)) presses.seriesStart = Clock::GameTime();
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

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
/// Presses at one place that follow one another as soon as this are a series.
constexpr double SeriesGap = 0.75;

struct Mark {
    Ref<Widget> widget;
    std::optional<double> since;  ///< when it came up; none while it is out of reach
};

struct Presses {
    std::vector<Mark> marks;
    double seriesStart = 0, last = -SeriesGap;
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
    if (mark == presses.marks.end()) return true;
    if (!mark->since) return false;
    const bool isMeantForAnother = presses.IsGoneOnWith(point) && presses.seriesStart < *mark->since;
    return Clock::GameTime() - *mark->since >= (isMeantForAnother ? StopSeconds : SeeSeconds);
}

void FinalPress::Follow() {
    auto& marks = PerRun<Presses>().marks;
    std::erase_if(marks, [](const Mark& mark) { return !mark.widget; });
    for (Mark& mark : marks) {
        if (!IsInReach(mark.widget)) {
            mark.since.reset();
        } else if (!mark.since) {
            mark.since = Clock::GameTime();
        }
    }
}

void FinalPress::Note(Vec2 point) {
    auto& presses = PerRun<Presses>();
    if (!presses.IsGoneOnWith(point)) presses.seriesStart = Clock::GameTime();
    presses.last = Clock::GameTime();
    presses.place = point;
}

}  // namespace Engine::UI

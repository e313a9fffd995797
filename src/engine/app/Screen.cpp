#include "engine/app/Screen.h"

#include <algorithm>

#include "engine/base/PerRun.h"

namespace Engine::Screen {
namespace {

struct State {
    Vec2 size = DesignSize;
    Rect safeArea{0, 0, DesignSize.x, DesignSize.y};
    HandlerList<> onResize;
};

}  // namespace

Vec2 Size() {
    return PerRun<State>().size;
}

Rect SafeArea() {
    return PerRun<State>().safeArea;
}

float DesignScale() {
    return std::min(Size().x / DesignSize.x, Size().y / DesignSize.y);
}

Vec2 FlipY(Vec2 point) {
    return {point.x, Size().y - point.y};
}

HandlerList<>& OnResize() {
    return PerRun<State>().onResize;
}

void SetSize(Vec2 size) {
    SetSize(size, {0, 0, size.x, size.y});
}

void SetSize(Vec2 size, const Rect& safeArea) {
    State& state = PerRun<State>();
    if (size.x < 1 || size.y < 1 || (size == state.size && safeArea == state.safeArea)) return;
    state.size = size;
    state.safeArea = safeArea;
    state.onResize.Call();
}

}  // namespace Engine::Screen

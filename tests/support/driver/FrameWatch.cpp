#include "support/driver/FrameWatch.h"

#include <chrono>
#include <vector>

#include "engine/app/Frame.h"

namespace Engine {
namespace {

std::vector<FrameWatch*> watches;

}  // namespace

FrameWatch::FrameWatch(std::function<void(double)> hear) : hear_(std::move(hear)) {
    watches.push_back(this);
}

FrameWatch::~FrameWatch() {
    std::erase(watches, this);
}

void FrameWatch::RunFrame() {
    if (watches.empty()) return Frame::Run();
    const auto begin = std::chrono::steady_clock::now();
    Frame::Run();
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - begin;
    for (std::size_t i = 0; i < watches.size(); ++i) watches[i]->hear_(took.count());
}

}  // namespace Engine

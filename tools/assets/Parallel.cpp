#include "assets/Parallel.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <future>
#include <thread>
#include <vector>

namespace ContentBuild {

void ForEachInParallel(std::string_view what, std::size_t count, const std::function<void(std::size_t)>& work) {
    std::atomic<std::size_t> next = 0, done = 0;
    std::vector<std::future<void>> workers(
        std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency())));
    for (auto& worker : workers) {
        worker = std::async(std::launch::async, [&] {
            for (std::size_t index = next++; index < count; index = next++, ++done) work(index);
        });
    }
    for (auto& worker : workers) {
        while (worker.wait_for(std::chrono::seconds(1)) == std::future_status::timeout) {
            fmt::print(stderr, "[{}/{}] {}\n", done.load(), count, what);
        }
    }
    for (auto& worker : workers) worker.get();
}

}  // namespace ContentBuild

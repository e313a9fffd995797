#pragma once

#include <sys/mman.h>

#include <memory>

namespace Engine {

/// A value that a test shares with the processes that it forks.
template <class T>
class SharedMemory {
public:
    SharedMemory()
        : value_(std::construct_at(
              static_cast<T*>(mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)))) {}
    SharedMemory(const SharedMemory&) = delete;
    ~SharedMemory() { munmap(value_, sizeof(T)); }

    T& operator*() const { return *value_; }
    T* operator->() const { return value_; }

private:
    T* value_;
};

}  // namespace Engine

#pragma once

#include <utility>

namespace Engine {

/// A shared flag that says whether something still lasts. Copies watch the same flag and may outlive what they watch;
/// `Ref`s and delegates are built on it. Main thread only: the count is not atomic.
class Lifetime {
public:
    /// Watches nothing, and so does not last.
    Lifetime() = default;
    Lifetime(const Lifetime& other) : flag_(other.flag_) {
        if (flag_) ++flag_->watchers;
    }
    Lifetime(Lifetime&& other) noexcept : flag_(std::exchange(other.flag_, nullptr)) {}
    Lifetime& operator=(Lifetime other) noexcept {
        std::swap(flag_, other.flag_);
        return *this;
    }
    ~Lifetime() {
        if (flag_ && --flag_->watchers == 0) delete flag_;
    }

    static Lifetime Begin() {
        Lifetime lifetime;
        lifetime.flag_ = new Flag;
        return lifetime;
    }
    void End() {
        if (flag_) flag_->lasts = false;
    }

    bool Lasts() const { return flag_ && flag_->lasts; }
    bool HasEnded() const { return flag_ && !flag_->lasts; }
    bool operator==(const Lifetime&) const = default;

private:
    struct Flag {
        int watchers = 1;
        bool lasts = true;
    };
    Flag* flag_ = nullptr;
};

}  // namespace Engine

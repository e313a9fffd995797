#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/base/Ref.h"

namespace Game {

/// Objects owned under their names: the table behind modules, proxies and mediators.
template <class T>
class Registry {
public:
    /// An object that had the name is destroyed.
    Ref<T> Put(std::string name, Own<T> object) {
        const Ref<T> known = object;
        std::swap(objects_[std::move(name)], object);
        return known;
    }
    Ref<T> Find(std::string_view name) const {
        const auto found = objects_.find(name);
        return found == objects_.end() ? nullptr : found->second.Get();
    }
    Own<T> Take(std::string_view name) {
        const auto found = objects_.find(name);
        if (found == objects_.end()) return nullptr;
        return std::move(objects_.extract(found).mapped());
    }
    void Clear() { std::exchange(objects_, {}); }

private:
    std::map<std::string, Own<T>, std::less<>> objects_;
};

}  // namespace Game

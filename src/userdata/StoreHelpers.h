#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <memory>
#include <unordered_set>
#include <vector>

/// What the stores do with their lists and counts over and over.
namespace Game::StoreHelpers {

/// The result of 64-bit arithmetic on a count, stopped at the limits of 32 bits instead of wrapping round.
constexpr int Saturate(int64_t value, int lowest = std::numeric_limits<int>::min()) {
    return static_cast<int>(std::clamp<int64_t>(value, lowest, std::numeric_limits<int>::max()));
}

template <class T>
bool Contains(const std::vector<T>& list, const T& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

template <class T>
void AddOnce(std::vector<T>& list, const T& value) {
    if (!Contains(list, value)) list.push_back(value);
}

/// Each value once, where it first stood.
template <class T>
std::vector<T> Distinct(std::vector<T> list) {
    std::unordered_set<T> seen;
    std::erase_if(list, [&](const T& value) { return !seen.insert(value).second; });
    return list;
}

/// The first record whose `key` is `id`, or nullptr.
template <class T>
T* FindBy(std::vector<T>& list, int T::* key, int id) {
    const auto found = std::ranges::find(list, id, key);
    return found == list.end() ? nullptr : &*found;
}

template <class T>
T* FindBy(const std::vector<std::shared_ptr<T>>& list, int T::* key, int id) {
    const auto found = std::ranges::find(list, id, key);
    return found == list.end() ? nullptr : found->get();
}

/// Removes the first record whose `key` is `id`; false when there is none.
template <class List, class T>
bool RemoveFirstBy(List& list, int T::* key, int id) {
    const auto found = std::ranges::find(list, id, key);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

}  // namespace Game::StoreHelpers

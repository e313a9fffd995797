/*
 * Keeps the entries in a linked list, which gives the order, and beside it a hash index from key
 * to list position, which gives the quick lookup. New entries come in through `try_emplace`, which
 * the copying constructors, `emplace`, `insert_or_assign` and `operator[]` share. Whatever adds or
 * removes an entry has to change both containers, since the index holds iterators into the list.
 * The const lookups borrow the mutable ones by a cast, which is sound because those only read.
 */
#pragma once

#include <cstddef>
#include <initializer_list>
#include <list>
#include <stdexcept>
#include <tuple>
#include <unordered_map>
#include <utility>

namespace Engine {

/// A map that is walked in the order of insertion, with the interface of the standard maps. Assigning to a key keeps
/// its place. Finding, adding and erasing take constant time, and entries never move: references and iterators stay
/// valid until their own entry is erased.
template <class Key, class Value, class Hash = std::hash<Key>>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<const Key, Value>;
    using iterator = typename std::list<value_type>::iterator;
    using const_iterator = typename std::list<value_type>::const_iterator;

    OrderedMap() = default;
    // A repeated key keeps its first place and takes its last value: {a, 1}, {b, 2}, {a, 3} is
    // walked as a = 3, b = 2.
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries) insert_or_assign(key, value);
    }
    // Adds the entries anew, because a copied index would still point into the other map's list.
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) try_emplace(key, value);
    }
    OrderedMap(OrderedMap&&) noexcept = default;
    // The copy is complete before anything here changes, so one that throws leaves this map as it
    // was.
    OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }
    OrderedMap& operator=(OrderedMap&&) noexcept = default;

    iterator begin() { return entries_.begin(); }
    iterator end() { return entries_.end(); }
    const_iterator begin() const { return entries_.begin(); }
    const_iterator end() const { return entries_.end(); }
    auto rbegin() { return entries_.rbegin(); }
    auto rend() { return entries_.rend(); }
    auto rbegin() const { return entries_.rbegin(); }
    auto rend() const { return entries_.rend(); }
    size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }

    bool contains(const Key& key) const { return index_.contains(key); }
    iterator find(const Key& key) {
        auto found = index_.find(key);
        return found == index_.end() ? end() : found->second;
    }
    const_iterator find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }

    /// The value of a key, or nullptr.
    Value* TryGet(const Key& key) {
        auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }
    const Value* TryGet(const Key& key) const { return const_cast<OrderedMap*>(this)->TryGet(key); }

    Value& at(const Key& key) {
        if (Value* value = TryGet(key)) return *value;
        throw std::out_of_range("OrderedMap: no such key");
    }
    const Value& at(const Key& key) const { return const_cast<OrderedMap*>(this)->at(key); }
    // A missing key is added at the end with a value-initialized value, so even reading grows the
    // map.
    Value& operator[](const Key& key) { return try_emplace(key).first->second; }

    template <class... Args>
    std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args) {
        // The arguments stay untouched when the key is known, so nothing has been moved out of
        // them.
        if (auto found = find(key); found != end()) return {found, false};
        auto entry = entries_.emplace(end(), std::piecewise_construct, std::forward_as_tuple(key),
                                      std::forward_as_tuple(std::forward<Args>(args)...));
        index_.emplace(entry->first, entry);
        return {entry, true};
    }
    std::pair<iterator, bool> emplace(const Key& key, Value value) { return try_emplace(key, std::move(value)); }
    std::pair<iterator, bool> insert_or_assign(const Key& key, Value value) {
        auto found = find(key);
        if (found == end()) return try_emplace(key, std::move(value));
        found->second = std::move(value);
        return {found, false};
    }

    iterator erase(const_iterator entry) {
        // The index goes first, as the key is read from the entry that the next line frees.
        index_.erase(entry->first);
        return entries_.erase(entry);
    }
    size_t erase(const Key& key) {
        auto found = find(key);
        if (found == end()) return 0;
        erase(const_iterator(found));
        return 1;
    }
    void clear() {
        index_.clear();
        entries_.clear();
    }

    /// Equal entries in equal order.
    bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

private:
    std::list<value_type> entries_;
    // Has one iterator for each list entry, and its own copy of the key.
    std::unordered_map<Key, iterator, Hash> index_;
};

}  // namespace Engine

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <unordered_map>
#include <utility>

#include "engine/json/Value.h"

namespace Engine::Json {
namespace {

/// Walks a text for the library's parser and lets us see how far that has come, which its events do not tell.
struct Cursor {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char& operator*() const { return **place; }
    Cursor& operator++() { return ++*place, *this; }
    bool operator==(const Cursor& other) const { return *place == *other.place; }

    const char** place;
};

/// Builds a Value from the library's parser events, whose names it therefore carries.
class Builder {
public:
    explicit Builder(std::string_view text) : read_(text.data()), end_(read_ + text.size()), counted_(read_) {}

    Result<Value> Build() {
        nlohmann::json::sax_parse(Cursor{&read_}, Cursor{&end_}, this);
        return std::move(result_);
    }

    bool null() { return Add(Value()); }
    bool boolean(bool flag) { return Add(Value(flag)); }
    bool number_integer(int64_t integer) { return Add(Value(integer)); }
    bool number_unsigned(uint64_t integer) {
        return Add(std::in_range<int64_t>(integer) ? Value(static_cast<int64_t>(integer))
                                                   : Value(static_cast<double>(integer)));
    }
    bool number_float(double number, const std::string&) { return Add(Value(number)); }
    bool string(std::string& text) { return Add(Value(text)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool start_object(size_t) { return Open(true); }
    bool start_array(size_t) { return Open(false); }
    bool end_object() { return Close(); }
    bool end_array() { return Close(); }
    bool key(std::string& key) {
        open_.back().key = key;
        return true;
    }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception&) {
        return Fail(fmt::format("broken text in line {}", Line()));
    }

private:
    struct Container {
        bool isObject = false;
        int line = 1;
        Value::Array items;
        Value::Object members;
        std::string key;
        std::unordered_map<std::string, size_t> places;

        // Searching is faster for the few keys of a record; the index keeps a huge object from taking square time.
        size_t PlaceOfKey() {
            constexpr size_t Few = 32;
            if (members.size() < Few) return std::ranges::find(members, key, &Value::Member::key) - members.begin();
            for (size_t i = places.size(); i < members.size(); ++i) places.emplace(members[i].key, i);
            return places.try_emplace(key, members.size()).first->second;
        }
    };

    /// Of the token just read. The last character does not count: after a number it is the next one already.
    int Line() {
        for (; counted_ + 1 < read_; ++counted_) line_ += *counted_ == '\n';
        return line_;
    }

    bool Add(Value value) { return Add(std::move(value), Line()); }
    bool Add(Value value, int line) {
        value.SetLine(line);
        if (open_.empty()) {
            result_.value = std::move(value);
        } else if (Container& into = open_.back(); !into.isObject) {
            into.items.push_back(std::move(value));
        } else if (const size_t place = into.PlaceOfKey(); place < into.members.size()) {
            into.members[place].value = std::move(value);
        } else {
            into.members.push_back({into.key, std::move(value)});
        }
        return true;
    }

    bool Open(bool isObject) {
        if (open_.size() == MaxDepth) return Fail(fmt::format("more than {} levels", MaxDepth));
        open_.push_back({.isObject = isObject, .line = Line()});
        return true;
    }

    bool Close() {
        Container& done = open_.back();
        Value value = done.isObject ? Value(std::move(done.members)) : Value(std::move(done.items));
        const int line = done.line;
        open_.pop_back();
        return Add(std::move(value), line);
    }

    bool Fail(const std::string& reason) {
        std::string path;
        for (const Container& level : open_) {
            if (!level.isObject) {
                path += fmt::format("[{}]", level.items.size());
            } else if (!level.key.empty()) {
                path += (path.empty() ? "" : ".") + level.key;
            }
        }
        result_ = {std::nullopt, path.empty() ? reason : path + ": " + reason, Line()};
        return false;
    }

    const char *read_, *end_, *counted_;
    int line_ = 1;
    std::vector<Container> open_;
    Result<Value> result_;
};

}  // namespace

Result<Value> Parse(std::string_view text) {
    // The library takes a zero byte for the end of the text, and zeros are what a crash leaves in a file.
    if (text.find('\0') != std::string_view::npos) return {std::nullopt, "broken text: it holds a zero byte"};
    return Builder(text).Build();
}

}  // namespace Engine::Json

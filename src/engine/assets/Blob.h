#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Bytes that never change, shared without copying. A part keeps the whole alive, so it may outlast its bundle.
class Blob {
public:
    Blob() = default;
    explicit Blob(std::string bytes);
    /// Maps a file into memory: only what is touched is read. None when it cannot be opened.
    static std::optional<Blob> OfFile(const std::string& path);

    std::string_view View() const { return view_; }
    /// `part` must lie inside `View()`.
    Blob Part(std::string_view part) const { return {owner_, part}; }

private:
    Blob(std::shared_ptr<const void> owner, std::string_view view) : owner_(std::move(owner)), view_(view) {}

    std::shared_ptr<const void> owner_;
    std::string_view view_;
};

/// Thrown by whatever decodes broken or cut-off bytes. The bundle makes one console line of it.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Writes the compact form that all built content uses: numbers of variable length, texts with their length first.
class ByteWriter {
public:
    void Number(std::uint64_t value);
    void Float(float value);
    void Text(std::string_view text);
    void Texts(const std::vector<std::string>& texts);
    void Raw(std::string_view bytes) { bytes_ += bytes; }

    std::string Take() { return std::move(bytes_); }

private:
    std::string bytes_;
};

/// Reads what a `ByteWriter` wrote. Every call checks against the end and throws `FormatError`.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : rest_(bytes) {}

    std::uint64_t Number();
    /// A number of at most `limit`.
    int Int(int limit);
    /// How many items follow, each of at least `itemSize` bytes: safe to allocate for.
    std::size_t Count(std::size_t itemSize = 1);
    /// Always finite.
    float Float();
    std::string_view Text() { return Raw(Count()); }
    std::vector<std::string> Texts();
    std::string_view Raw(std::size_t size);

    std::string_view Rest() const { return rest_; }
    void ExpectEnd() const;

private:
    std::string_view rest_;
};

}  // namespace Engine
